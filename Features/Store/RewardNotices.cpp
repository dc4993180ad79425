/*
 * Two dialogs that hand chips to the player. The coupon's coins are only animated, as the balance
 * isn't touched here; the inbox reward is asked of the server first, and the dialog counts up what
 * was granted. A lobby step looks for such a reward among the inbox messages, opens the dialog and
 * holds the lobby's sequence until it is gone.
 */
#include "Features/Store/RewardNotices.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/Loading.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Features/Inbox/InboxManager.h"

namespace Vostrel {
namespace {

const Registered<ClaimCouponDialog, CollectRewardDialog> rewardNoticesRegistered;

constexpr float kCounting = 3;
constexpr double kAfterCounting = 1.5, kLongestForClaim = 20;

std::string LongMoney(std::int64_t amount) { return TextHelper::CurrencyString(amount, false); }

}  // namespace

// ---- Coupon

void ClaimCouponDialog::Describe(Description<ClaimCouponDialog>& d) { d.Base<VSLBaseDialog>().Fields<&ClaimCouponDialog::rewardText>(); }

void ClaimCouponDialog::Show(const ClaimCouponData& coupon) { rewardText->text = LongMoney(coupon.coins); }

void ClaimCouponDialog::OnCloseClick() {
  // Empty once OnDisabled has cleared it; then the dialog closes without coins flying.
  if (const auto* coupon = Data.As<ClaimCouponData>()) {
    Hud().RewardCurrency(VSLCurrency::chips, coupon->coins, {.updateCurrencyModel = false});
  }
  CloseNow();
}

// However it closed, the balance shows the coins from now on.
void ClaimCouponDialog::OnDisabled() {
  VSLDialogOf::OnDisabled();
  Data = {};
}

// ---- Inbox

FIELDS_OF(VSLBaseDialog, CollectRewardDialog, &T::collectButton, &T::rewardText, &T::balanceText, &T::balance, &T::_pulse)

void CollectRewardDialog::Show(const CollectRewardData& data) {
  _id = data.id;
  // An answer from an earlier showing would otherwise end the next wait at once.
  _claimed.reset();
  collectButton->interactable = true;
  collectButton->GetNode().SetActive(true);
  balance->SetActive(false);
  rewardText->text = LongMoney(data.reward);
}

void CollectRewardDialog::OnCloseClick() {
  // The button doubles as a lock: while a claim is under way, neither a second click nor the back
  // action starts another or closes the dialog.
  if (!collectButton->interactable) return;
  collectButton->interactable = false;
  StartRoutine(Collect());
}

Routine CollectRewardDialog::Collect() {
  {
    // Loading and the subscription both end with this block, before an error or the counting is
    // shown.
    const Loading loading;
    // Subscribed before the claim is sent, so even an immediate answer is caught.
    const auto listening = AppManager::Instance()->onClaimedInboxReward.Subscribe(this, &CollectRewardDialog::OnClaimed);
    InboxManager::Instance()->ClaimInboxData({_id});
    // Looks once a frame, for 20 seconds at the longest.
    for (const double end = Clock::RealTime() + kLongestForClaim; !_claimed && Clock::RealTime() < end;) {
      co_await NextFrame();
    }
  }
  // Zero covers both a refusal and silence; `_claimed` still tells them apart for the message.
  const auto claimed = _claimed.value_or(0);
  if (claimed == 0) {
    ShowError({_claimed ? "Your chips couldn’t be collected. They wait for you in the lobby."
                        : "No answer came. Your balance will catch up as soon as the connection is back."});
    co_return CloseNow();
  }
  // Read before the reward is added, so 5,000 with 200 granted counts from 5,000 to 5,200.
  const auto before = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  Hud().RewardCurrency(VSLCurrency::chips, claimed, {.duration = kCounting, .particles = false});
  collectButton->GetNode().SetActive(false);
  balance->SetActive(true);
  _pulse->SetBool("IsOn", true);
  co_await TextHelper::AnimateNumberCountCo(balanceText, before, before + claimed, kCounting, TextHelper::currencySign);
  _pulse->SetBool("IsOn", false);
  co_await Seconds(kAfterCounting);
  CloseNow();
}

namespace {

Routine CollectInboxReward() {
  const auto& messages = InboxManager::Instance()->Messages();
  // Searched from the back, so of several rewards the last in the list is offered.
  const auto last =
      std::find_if(messages.rbegin(), messages.rend(), [](const InboxData& item) { return item.type == "reward" && item.reward > 0; });
  if (last == messages.rend()) co_return;
  const auto dialogs = DialogsManager::Instance();
  // The message is copied into the dialog's data before the first wait, after which the list may
  // change.
  if (!dialogs->ShowDialog(VSLDialogsEnum::reward_collect, CollectRewardData{last->reward, last->id})) co_return;
  while (dialogs->IsShowing(VSLDialogsEnum::reward_collect)) co_await NextFrame();
}

const LobbyStep inboxReward{LobbyStart::FriendsRewards, &CollectInboxReward};

}  // namespace
}  // namespace Vostrel
