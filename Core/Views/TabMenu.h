#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Event.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// One tab of a row. The current one is the disabled one: bright, with its sprite shown.
class TabItem : public Component {
 public:
  Callback<TabItem&> OnClickAction;
  std::int32_t index = 0;

  void OnButtonClick() { OnClickAction.SafeInvoke(*this); }
  void EnableButton();
  void DisableButton();
  void SetCaptionButtonColor(bool clicked);
  static void Describe(Description<TabItem>& d);

 private:
  Ref<Text> nameText;
  Ref<Image> activeSprite;
  bool _selected = false;  // true while the tab can be pressed, so not for the current one
};

struct TabMenuData {
  Ref<TabItem> Item;
  Event<> OnClickEvent;
  static void Describe(Description<TabMenuData>& d);
};

// A row of tabs, one of them current.
class TabMenu : public Component {
 public:
  void OnClickAction(TabItem& tabItem);
  void EnableAllButtons();
  void ActivateTabItemByIndex(std::int32_t index);

  void OnCreated() override;
  static void Describe(Description<TabMenu>& d);

 private:
  std::vector<TabMenuData> ItemsDataList;
};

}  // namespace Vostrel
