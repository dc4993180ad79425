#pragma once

#include "Core/Economy/VSLStoreOfferView.h"
#include "Engine/Animation/Animator.h"
#include "Features/Builder/BuilderModel.h"

namespace Vostrel {

// The card of something to build, with what it costs.
class ItemView : public Component {
 public:
  void UpdateView(const ItemData& item, const Ref<Sprite>& icon);
  const ItemData& Item() const { return _item; }
  // Ticks the card off and hides it.
  Routine PlayItemCompletedAnimation();

  Callback<const ItemData&> OnClick;
  static void Describe(Description<ItemView>& d);

 private:
  void Click();

  Ref<Animator> _animator;
  Ref<Text> _header;
  Ref<Image> _icon;
  Ref<VSLOfferPriceView> _price;
  Ref<Node> _free;
  ItemData _item;
};

}  // namespace Vostrel
