/*
 * Shows a banner with its pictures, offer, rewards and timer in a popup, and passes presses on to
 * the banners service. Init connects it to the service and calls Refresh, which looks the banner
 * up by id and fills the views; each new list does so again. _banner is the shared state: when it
 * is null there is nothing to show, the countdown stops and presses do nothing. The service may
 * also ask for closing, with a callback to run afterwards.
 */
#include "Features/Banners/VSLBannerPopup.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<VSLBannerPopup> registered;

std::string Amount(std::int64_t chips) { return TextHelper::CurrencyString(chips, false, ""); }

// Switches the image off when there is no sprite, so that an optional header or badge leaves no
// blank picture.
void ShowPicture(Image& image, const Ref<Sprite>& sprite) {
  image.sprite = sprite;
  image.SetEnabled(static_cast<bool>(sprite));
}

// Shows a text; without one its place goes too.
void ShowText(Text& text, Node& place, const std::string& value) {
  text.text = value;
  place.SetActive(!value.empty());
}

}  // namespace

void VSLBannerPopup::Describe(Description<VSLBannerPopup>& d) {
  using T = VSLBannerPopup;
  d.Base<VSLBasePopupOf>().Injected<&T::_bannersService>().Methods<&T::OnActionClick>();
  d.Fields<&T::bgImage, &T::headerImage, &T::actionButtonImage, &T::closeButtonImage, &T::badgeBg, &T::actionButton, &T::infoRoot,
           &T::badgeRoot, &T::offerRoot, &T::wasAmountRoot, &T::wasPriceRoot, &T::tooltip, &T::badgeNum, &T::badgeLiner, &T::timerText,
           &T::amountText, &T::amountCrossedText, &T::priceText, &T::crossedPriceText, &T::claimCountText, &T::rewards>();
}

void VSLBannerPopup::Init(std::shared_ptr<VSLBasePopupData> popupData) {
  VSLBasePopupOf::Init(std::move(popupData));
  _bannersService->OnBannersUpdateRecieved.AddOnce(this, &VSLBannerPopup::Refresh);
  _bannersService->CloseBannerRequest.AddOnce(this, &VSLBannerPopup::OnCloseRequest);
  Refresh();
  // Refresh leaves _banner null when it has given up, and then there is nothing to count.
  if (_banner) StartRoutine(Count());
}

// ---- What it shows

void VSLBannerPopup::Refresh() {
  _banner = _bannersService->GetBannerInfo(Data().bannerId);
  const auto pictures = _bannersService->GetBannerAssetsInfoById(Data().bannerId);
  // The banner must be tested first, because HasAllPictures dereferences it.
  if (!_banner || !HasAllPictures(pictures.get())) {
    VSLLogger::LogError(Format("Banner {0} has nothing to show", Data().bannerId));
    _banner = nullptr;
    // ClosePopup returns at once while the popup isn't initialized, so a failure during Init
    // reports the closing directly.
    return IsInitialized ? ClosePopup() : OnPopupClosed();
  }
  ShowPictures(*pictures);
  closeButton->GetNode().SetActive(_banner->closable > 0);
  const auto info = _banner->extra ? std::string(Trimmed(_banner->extra->info)) : "";
  infoRoot->SetActive(!info.empty());
  if (!info.empty()) tooltip->Init({.Texts = {info}});
  ShowOffer();
  const bool hasRewards = _banner->banner_type == VSLBannerType::Reward && !_banner->prizes.empty();
  rewards->GetNode().SetActive(hasRewards);
  if (hasRewards) rewards->Init(_banner->prizes);
  const bool countsClaims = _banner->claimable && _banner->show_claims;
  // With 5 claims at most and 2 made, it reads "3/5 Available".
  claimCountText->text = countsClaims ? Format("{0}/{1} Available", _banner->max_claims - _banner->claim_count, _banner->max_claims) : "";
}

// A purchase also needs a first offer with a currency, since ShowOffer takes the front of that
// list unchecked. The header and the badge aren't demanded.
bool VSLBannerPopup::HasAllPictures(const VSLBannerAssetsInfo* pictures) const {
  const auto* offer = _banner->FirstOffer();
  return pictures && pictures->bg_sprite && pictures->cta_sprite && pictures->close_sprite &&
         (_banner->banner_type != VSLBannerType::Purchase || (offer && !offer->currencies.empty()));
}

void VSLBannerPopup::ShowPictures(const VSLBannerAssetsInfo& pictures) {
  ShowPicture(*bgImage, pictures.bg_sprite);
  ShowPicture(*headerImage, pictures.header_sprite);
  ShowPicture(*actionButtonImage, pictures.cta_sprite);
  ShowPicture(*closeButtonImage, pictures.close_sprite);
  ShowPicture(*badgeBg, pictures.badge_sprite);
}

void VSLBannerPopup::ShowOffer() {
  // For types other than Purchase the offer is null, and the lines below then hide the offer, the
  // badge and the old price.
  const auto* offer = _banner->banner_type == VSLBannerType::Purchase ? _banner->FirstOffer() : nullptr;
  offerRoot->SetActive(offer != nullptr);
  const auto badge = offer && _banner->extra ? _banner->extra->po_badge : VSLPOBadgeData();
  ShowText(*badgeNum, *badgeRoot, std::string(Trimmed(badge.num)));
  badgeLiner->text = badge.liner;
  priceText->text = offer ? offer->price.GetString() : "";
  ShowText(*crossedPriceText, *wasPriceRoot, offer ? offer->price.GetWasString() : "");
  if (!offer) return;
  const auto& chips = offer->currencies.front();
  amountText->text = Amount(chips.value);
  // The old amount is crossed out only if it tells something: 800 before and 1000 now shows 800,
  // while 0 or an equal amount hides it.
  const bool wasLess = chips.was_value > 0 && chips.was_value != chips.value;
  ShowText(*amountCrossedText, *wasAmountRoot, wasLess ? Amount(chips.was_value) : "");
}

Routine VSLBannerPopup::Count() {
  // Shows the time at once and waits only between turns. _banner is read anew on each turn, as
  // Refresh may have replaced or cleared it meanwhile.
  for (Seconds second(1); _banner; co_await second) {
    const auto left = std::max<std::int64_t>(0, _banner->expire);
    timerText->GetNode().Parent()->SetActive(_banner->show_timer);
    timerText->text = Format("Time Left {0:00}:{1:00}:{2:00}", left / 3600, left % 3600 / 60, left % 60);
    // Time may run out before the popup is initialized, when ClosePopup would do nothing.
    if (left < 1) co_return CloseOnceOpen();
  }
}

// ---- What is pressed

void VSLBannerPopup::OnActionButtonClick(const std::string& clickSource) {
  // The button's interactable flag doubles as the lock: BlockButton clears it for a second, so a
  // quick second press, also by the back key, isn't sent twice.
  if (!_banner || IsClosing || !actionButton->interactable) return;
  StartRoutine(BlockButton());
  _bannersService->ActionButtonClick(_banner, clickSource);
}

Routine VSLBannerPopup::BlockButton() {
  actionButton->interactable = false;
  co_await Seconds(1);
  actionButton->interactable = true;
}

// A banner that may not be closed wants a decision, also of the back key.
void VSLBannerPopup::OnBackPressed() {
  // With closable at 0 the back key does what the button does, with "close" as the source. Above
  // 0, or without a banner, it closes as in other popups.
  if (_banner && _banner->closable < 1) OnActionButtonClick("close");
  else VSLBasePopupOf::OnBackPressed();
}

void VSLBannerPopup::InvokeCloseClickImpressionEvent() {
  if (_banner) _bannersService->SendBannerClickedAnalytics(_banner, "close");
}

// ---- Closing

void VSLBannerPopup::OnCloseRequest(std::int32_t id, const Callback<>& closed) {
  // The request reaches each open banner popup, so those with another id must ignore it.
  if (id != Data().bannerId) return;
  // Added before the closing starts, so that it can't miss the end.
  Data().CloseActions.Add(closed);
  CloseOnceOpen();
}

void VSLBannerPopup::ClosePopup() {
  if (!IsInitialized || IsClosing) return;
  // Stops listening first, so that a list that comes while the popup closes can't fill it again.
  _bannersService->OnBannersUpdateRecieved.Remove(this, &VSLBannerPopup::Refresh);
  _bannersService->CloseBannerRequest.Remove(this, &VSLBannerPopup::OnCloseRequest);
  tooltip->ForceHide();
  VSLBasePopupOf::ClosePopup();
}

}  // namespace Vostrel
