/*
 * Draws one banner's icon with its countdown and indicator, and removes it when the banner ends.
 * It keeps only the banner's id and asks the service for the rest each time, so a new list takes
 * effect without further wiring. Init connects it to the service's callbacks, and OnEnabled starts
 * the countdown and the opening. A missing banner, a missing picture, a timer at zero and a close
 * request all end in Close.
 */
#include "Features/Banners/VSLBannerIcon.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Events/EventIcons.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<VSLBannerIcon> registered;

constexpr float kBetweenIcons = 0.16f, kClosing = 0.5f;

// Reports 0 for a cashier or step that is missing, as when all offers of the chain are taken.
void TellRollingOfferClicked(const VSLBannerInfo& banner) {
  const auto* cashier = banner.FirstCashier();
  const auto* step = banner.OfferAt(banner.current_step);
  Impression("banners", "rolling_offer_icon", "click",
             {{VSLDataKey::cashier_id, cashier ? cashier->id : 0},
              {VSLDataKey::offer_id, step ? step->id : 0},
              {VSLDataKey::banner_id, banner.id}});
}

}  // namespace

void VSLBannerIcon::Describe(Description<VSLBannerIcon>& d) {
  using T = VSLBannerIcon;
  d.Base<VSLBaseMonoOf>().Injected<&T::_bannersService>().Methods<&T::OnClick>();
  d.Fields<&T::icon, &T::timerText, &T::timerHolder, &T::animator>().Optional<&T::indicator>();
}

void VSLBannerIcon::Init(VSLBannerIconData data) {
  VSLBaseMonoOf::Init(data);
  _bannersService->OnBannersUpdateRecieved.AddOnce(this, &VSLBannerIcon::Refresh);
  _bannersService->SetIconIndicatorRequest.AddOnce(this, &VSLBannerIcon::SetIndicator);
  // Must be a reference, so that the listener joins the service's own callback. The elevator's
  // icon listens to the table's.
  auto& closing =
      data.Location == VSLBannerIconLocation::lobby ? _bannersService->CloseLobbyIconRequest : _bannersService->CloseTableIconRequest;
  closing.AddOnce(this, &VSLBannerIcon::OnCloseRequest);
  Refresh();
  // OnEnabled returns early while there is no service, so an icon that is already active is
  // started from here. If Refresh has just closed it, OnEnabled does nothing.
  if (GetNode().IsActiveInHierarchy()) OnEnabled();
}

void VSLBannerIcon::Refresh() {
  const auto banner = _bannersService->GetBannerInfo(InjectedData.BannerId);
  const auto pictures = _bannersService->GetBannerAssetsInfoById(InjectedData.BannerId);
  if (!banner || !pictures || !pictures->small_icon_sprite) return Close();
  icon->sprite = pictures->small_icon_sprite;
  timerHolder->SetActive(banner->show_timer);
  // Only a rolling offer lights the indicator by itself, when the offer whose turn it is costs
  // nothing.
  const auto* step = banner->banner_type == VSLBannerType::RollingOffer ? banner->OfferAt(banner->current_step) : nullptr;
  SetIndicator(banner->id, step && step->isFree);
}

void VSLBannerIcon::SetIndicator(std::int32_t id, bool shown) {
  if (id == InjectedData.BannerId && indicator) indicator->SetActive(shown);
}

void VSLBannerIcon::OnEnabled() {
  if (!_bannersService || _closing) return;
  // Without this, enabling the icon again could leave two countdowns running.
  StopAllRoutines();
  StartRoutine(Count());
  // The first opening is staggered: index 0 waits 0.16 seconds, index 2 waits 0.48.
  if (_isOpen) animator->SetTrigger("opened");
  else StartRoutine(Open(kBetweenIcons * (InjectedData.IconIndex + 1)));
}

Routine VSLBannerIcon::Open(float delay) {
  co_await Seconds(delay);
  animator->SetTrigger("open");
  // Set only after the wait, so an icon disabled before that starts its opening afresh.
  _isOpen = true;
}

Routine VSLBannerIcon::Count() {
  for (Seconds second(1);;) {
    const auto banner = _bannersService->GetBannerInfo(InjectedData.BannerId);
    // A banner that is gone counts as 0 seconds, which closes the icon. With 3725 seconds left the
    // text is 01:02:05.
    const auto left = banner ? std::max<std::int64_t>(0, banner->expire) : 0;
    timerText->text = Format("{0:00}:{1:00}:{2:00}", left / 3600, left % 3600 / 60, left % 60);
    if (left < 1) co_return Close();
    co_await second;
  }
}

void VSLBannerIcon::OnClick() {
  const auto banner = _bannersService->GetBannerInfo(InjectedData.BannerId);
  if (!banner || _closing) return;
  _bannersService->OnIconButtonClick(banner);
  if (banner->banner_type == VSLBannerType::RollingOffer) TellRollingOfferClicked(*banner);
}

void VSLBannerIcon::OnCloseRequest(std::int32_t id) {
  if (id == InjectedData.BannerId) Close();
}

void VSLBannerIcon::Close() {
  // Several causes may ask for closing; only the first one gets past here.
  if (std::exchange(_closing, true)) return;
  GetNode().name = "closing";  // another one may take its place
  animator->SetTrigger("close");
  // Holds the node by Ref, as it may be destroyed within the half second.
  Tween::Call(kClosing, [node = Ref(&GetNode())] {
    if (node) RemoveEventIcon(*node);
  });
}

}  // namespace Vostrel
