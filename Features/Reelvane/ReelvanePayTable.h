#pragma once

#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Reelvane/SlotConfiguration.h"

namespace Vostrel {

// A hand that pays.
class PayTableItemObject : public Component {
 public:
  static void Describe(Description<PayTableItemObject>& d);
  void Init(const PaytableItem& item);

 private:
  Ref<Text> _suitNameLabel, _multiplierLabel;
  Ref<Image> _suitSprite;
  std::vector<Ref<Sprite>> _handSprites;  // named as the hands
};

class ReelvanePayTable : public Component {
 public:
  static void Describe(Description<ReelvanePayTable>& d);
  void Init();

 private:
  Ref<Node> _itemsContainer;
  Ref<PayTableItemObject> _item;  // the template of a row
  Ref<Text> tableStakesText;
  std::vector<Ref<PayTableItemObject>> _items;
};

}  // namespace Vostrel
