/*
 * Fills a card with an item's name, picture and price, and reports clicks on it. UpdateView comes
 * first, as it stores the item that Click hands to the listeners of OnClick.
 */
#include "Features/Builder/ItemView.h"

#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLCurrenciesAssetsProvider.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<ItemView> registered;

constexpr const char* kNoPicture = "currency/gift_box";  // while the chapter's bundle isn't there

}  // namespace

void ItemView::UpdateView(const ItemData& item, const Ref<Sprite>& icon) {
  _item = item;
  _header->text = item.name;
  _icon->sprite = icon ? icon : Ref(Assets::Load<Sprite>(kNoPicture));
  // Price and free label are switched both ways, so a card that is used again after a free item
  // shows its price. For a free item the price view keeps its old contents, hidden.
  const bool isFree = item.price.type == VSLCurrency::none;
  _free->SetActive(isFree);
  _price->GetNode().SetActive(!isFree);
  if (isFree) return;
  const auto settings = std::make_shared<OfferPriceViewSettings>();
  settings->Amount = item.price.GetString();
  settings->WasAmount = item.price.GetWasString();
  const auto icons = VSLCurrenciesAssetsProvider::Instance();
  icons->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::general, item.price.type, settings->Icon);
  _price->Initialize(settings);
}

void ItemView::Click() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  _animator->Play("Click", 0);
  OnClick.SafeInvoke(_item);
}

// The card is hidden only when the animation is over. UpdateView doesn't show it again; whoever
// reuses the card has to.
Routine ItemView::PlayItemCompletedAnimation() {
  co_await PlayState(_animator, "Complete", 0);
  GetNode().SetActive(false);
}

void ItemView::Describe(Description<ItemView>& d) {
  using T = ItemView;
  d.Base<Component>().Fields<&T::_animator, &T::_header, &T::_icon, &T::_price, &T::_free>().Methods<&T::Click>();
}

}  // namespace Vostrel
