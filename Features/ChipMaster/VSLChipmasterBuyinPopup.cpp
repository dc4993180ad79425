/*
 * Shows how near the player is to joining the ranking, and leads him to a table. Init prepares the
 * bar and then calls ShowState, which runs again whenever the service has a new status. The
 * button, an event and the callbacks from the table all close the popup through CloseOnceOpen.
 */
#include "Features/ChipMaster/VSLChipmasterBuyinPopup.h"

#include "App/Screens/HUDManager.h"
#include "Core/Helpers/Numbers.h"

namespace Vostrel {
namespace {

const Registered<VSLChipmasterBuyinPopup> registered;

}  // namespace

void VSLChipmasterBuyinPopup::Describe(Description<VSLChipmasterBuyinPopup>& d) {
  using T = VSLChipmasterBuyinPopup;
  d.Base<VSLBasePopup>().Injected<&T::_chipmasterService>().Methods<&T::OnCtaButtonClicked>();
  d.Fields<&T::ctaButton, &T::ctaButtonLabel, &T::contentTextLabel, &T::earnedCoinsLabel, &T::reward, &T::earned, &T::_timer>();
}

void VSLChipmasterBuyinPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  EventsService->AddEventListener<VSLChipmasterClosePopupsEvent>(this, &VSLChipmasterBuyinPopup::CloseOnceOpen);
  const auto* status = _chipmasterService->Status();
  // Without a status there is nothing to show, and the lines below would read from null.
  if (!status) return CloseOnceOpen();
  // The bar gets its full length here, before ShowState fills it for the first time. Later calls
  // move only the amount.
  earned->Init({.CurrentAmount = VSLReactiveObject(0.f), .MaxAmount = static_cast<float>(status->offer_data.buy_in)});
  _chipmasterService->ResponseReceivedAction.Add(this, &VSLChipmasterBuyinPopup::ShowState);
  ShowState();
}

void VSLChipmasterBuyinPopup::ShowState() {
  const auto* status = _chipmasterService->Status();
  const auto settings = _chipmasterService->LocalSettings();
  // The texts come with the event's content. Until both are there, the popup stays as it is.
  if (!status || !settings) return;
  const auto& [wanted, rewards] = std::tie(status->offer_data.buy_in, status->offer_data.Rewards);
  ctaButtonLabel->text = Hud().IsInsideGame() ? settings->BuyInButtonOkText : settings->BuyInButtonJoinGameText;
  contentTextLabel->text = Format(settings->BuyInContentText, VSLGeneralUtils::RoundAndAddSuffix(wanted));
  earnedCoinsLabel->text = Format(settings->EarnedCoinsText, VSLGeneralUtils::RoundAndAddSuffix(status->items));
  // The bar stops at its end, while the label tells the real sum: with 1500 won of 1000 wanted it
  // fills to 1000.
  earned->FillTo(static_cast<float>(std::min(status->items, wanted)));
  reward->GetNode().SetActive(!rewards.empty());
  if (!rewards.empty()) reward->Init(rewards.front());
  _timer->Init(VSLTimerComponentData{.TimeToEndUtc = _chipmasterService->EndTimeUtc(), .TimerEndedText = settings->TimerFinishedText});
}

void VSLChipmasterBuyinPopup::OnCtaButtonClicked() {
  // Off at once, so that a second tap before the popup closes doesn't choose a table again.
  ctaButton->interactable = false;
  if (!Hud().IsInsideGame()) EventsService->InvokeVSLEvent(VSLOnChooseTableFromDialogEvent("s", true));
  CloseOnceOpen();
}

}  // namespace Vostrel
