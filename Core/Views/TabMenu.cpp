/*
 * Keeps the chosen tab of a row bright and the others dimmed. At creation the menu gives its tabs
 * their index and a callback to itself, so a press and a call by index take the same path: the
 * tab's event runs, all tabs become pressable, then the chosen one is made current. No tab is made
 * current until one of these happens.
 */
#include "Core/Views/TabMenu.h"

#include "Core/Helpers/Collections.h"

namespace Vostrel {
namespace {

const Registered<TabItem, TabMenu> registered;
constexpr float kDimmed = 0.25f;

}  // namespace

FIELDS(TabMenuData, &T::Item, &T::OnClickEvent)

void TabItem::EnableButton() {
  if (std::exchange(_selected, true)) return;
  SetCaptionButtonColor(false);
  if (activeSprite) activeSprite->GetNode().SetActive(false);
}

void TabItem::DisableButton() {
  // A tab starts with _selected false, so this does nothing until EnableButton has run once.
  if (!std::exchange(_selected, false)) return;
  SetCaptionButtonColor(true);
  if (activeSprite) activeSprite->GetNode().SetActive(true);
}

void TabItem::SetCaptionButtonColor(bool clicked) {
  if (nameText) nameText->SetAlpha(clicked ? 1 : kDimmed);
}

void TabItem::Describe(Description<TabItem>& d) {
  d.Base<Component>().Optional<&TabItem::nameText, &TabItem::activeSprite>().Methods<&TabItem::OnButtonClick>();
}

void TabMenu::OnCreated() {
  for (std::size_t i = 0; i < ItemsDataList.size(); ++i) {
    TabItem& item = *ItemsDataList[i].Item;
    item.OnClickAction = {this, &TabMenu::OnClickAction};
    item.index = static_cast<std::int32_t>(i);
  }
}

void TabMenu::OnClickAction(TabItem& tabItem) {
  // Looping over a copy keeps the iteration valid if a click handler changes the list.
  for (const auto& data : std::vector(ItemsDataList)) {
    if (data.Item != &tabItem) continue;
    data.OnClickEvent();
    // Must come before DisableButton: it releases the former tab and sets the flag that
    // DisableButton needs to take effect.
    EnableAllButtons();
    tabItem.DisableButton();
  }
}

void TabMenu::EnableAllButtons() {
  for (const auto& data : ItemsDataList) data.Item->EnableButton();
}

void TabMenu::ActivateTabItemByIndex(std::int32_t index) {
  if (!VSLCollectionsExtensions::IsOutOfBounds(ItemsDataList, index)) OnClickAction(*ItemsDataList[index].Item);
}

void TabMenu::Describe(Description<TabMenu>& d) {
  d.Base<Component>().Fields<&TabMenu::ItemsDataList>().Methods<&TabMenu::ActivateTabItemByIndex>();
}

}  // namespace Vostrel
