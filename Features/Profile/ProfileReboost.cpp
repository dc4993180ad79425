/*
 * Shows how many reboosts the player has, lets him use one by hand or leave it to the automatic
 * toggle, and plays out the answer. Show reads the shared lobby and player data and decides which
 * parts are visible; Refresh then fills in count, animation and button. A click goes to
 * Reboosts::Use, and the answer comes back through OnReboost, which whoever receives the response
 * has to call. waitingForReboostResponse links the two and keeps a second click from getting
 * through.
 */
#include "Features/Profile/ProfileReboost.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Features/Table/Reboosts.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<ProfileReboost> registered;

const std::string reboost_ftue = "Use the Reboost to boost<br>your wallet between hands";
constexpr std::string_view reboost_button_activation = "reboost_button_activation", reboost_button_active = "reboost_button_active",
                           reboost_button_none = "reboost_button_none";
constexpr std::int32_t kNoChips = 61;
constexpr float kHint = 5, kNotice = 3;  // seconds

}  // namespace

void ProfileReboost::Describe(Description<ProfileReboost>& d) {
  using T = ProfileReboost;
  d.Base<Component>()
      .Fields<&T::reboostHolder, &T::autoReboostHolder, &T::reboostCount, &T::reboostInfiniteImg, &T::reboostButton, &T::reboostTooltip,
              &T::reboostCountTextNumber, &T::reboostAnimator, &T::autoReboostToggle>();
  d.Methods<&T::OnReboostClick, &T::OnAutoReboostToggle>();
}

void ProfileReboost::Show() {
  const auto& lobby = Models().lobbyData;
  const auto& player = Models().playerModel;
  waitingForReboostResponse = false;
  // The holder is active only if there is lobby data, so the return below also guards the later
  // uses of lobby.
  reboostHolder->SetActive(lobby && lobby->isReboostEnabled);
  const bool hasToggle =
      lobby && player && lobby->reboostData.isAutoUseEnabled && player->playerLevel >= lobby->reboostData.minReboostLevel;
  autoReboostHolder->SetActive(hasToggle);
  if (!reboostHolder->IsActive()) return;
  // Set without notifying, because this only shows the stored state; OnAutoReboostToggle would
  // send it to the server again.
  autoReboostToggle->SetOnWithoutNotify(lobby->reboostData.playerAutoUseState);
  Refresh();
  if (!Table().CanShowReboostFtue()) return;
  ShowTooltip(reboost_ftue, kHint);
  VSLFtueStateManager::RequestFTUEStateUpdate("reboost", 1);
}

void ProfileReboost::Hide() {
  reboostHolder->SetActive(false);
  autoReboostHolder->SetActive(false);
  reboostTooltip->GetNode().SetActive(false);
}

// Without stopping the activation, the game screen would be updated and Used called for a card
// that is no longer shown.
void ProfileReboost::OnDisabled() {
  _activation.Kill();
  waitingForReboostResponse = false;
}

// The toggle keeps its last state while its holder is hidden, so it counts only when the holder is
// active.
bool ProfileReboost::IsAutomatic() const { return autoReboostHolder->IsActive() && autoReboostToggle->IsOn(); }

void ProfileReboost::Refresh() {
  // A negative count stands for no limit: -1 shows the infinite picture without a number, 5 shows
  // the number, and 0 hides the whole counter.
  const auto count = VSLCurrenciesService::Instance()->Balance(VSLCurrency::reboosts);
  const auto& player = Models().playerModel;
  reboostAnimator->CrossFade(player && player->reboostActive ? reboost_button_active : reboost_button_none);
  reboostCount->SetActive(count != 0);
  reboostInfiniteImg->SetActive(count < 0);
  reboostCountTextNumber->GetNode().SetActive(count > 0);
  reboostCountTextNumber->SetValue(count);
  reboostButton->interactable = !IsAutomatic();
}

void ProfileReboost::ShowTooltip(const std::string& text, float seconds) {
  reboostTooltip->Hide(false);
  reboostTooltip->SetText(text);
  // Hide() switches the node off, so it has to be switched on again before the tooltip can show.
  reboostTooltip->GetNode().SetActive(true);
  reboostTooltip->Show(true, seconds);
}

void ProfileReboost::OnReboostClick() {
  // The first click sets the flag and later ones end here. It is released after kNotice seconds
  // even if no answer comes, so the button can't stay dead. After a refusal by Use this also spans
  // the time its reason is shown.
  if (std::exchange(waitingForReboostResponse, true)) return;
  _patience.Kill();
  _patience = Tween::Call(kNotice, [this] { waitingForReboostResponse = false; }).Target(*this);
  if (const auto reason = Reboosts::Use()) return ShowTooltip(*reason, kNotice);
  reboostTooltip->Hide(true);
}

void ProfileReboost::OnReboost(const ReboostResponse& response) {
  if (!response.IsError()) {
    reboostTooltip->Hide(true);
    // Refresh starts the active or none animation itself, so the activation clip has to come after
    // it.
    Refresh();
    reboostAnimator->CrossFade(reboost_button_activation);
    _activation.Kill();
    // The response is copied because it is needed only when the clip has ended, long after this
    // call has returned.
    _activation = Tween::Call(reboostAnimator->ClipLength(reboost_button_activation), [this, response] {
                    Hud().UpdateScreen(VSLScreensEnum::GAME, response);
                    Used.SafeInvoke();
                  }).Target(*this);
    return;
  }
  waitingForReboostResponse = false;
  if (response.error->code != kNoChips) return ShowTooltip(response.error->message, kNotice);
  // With automatic use on, running out of chips opens no dialog, since the player didn't press
  // anything.
  if (!IsAutomatic()) OfferChips();
}

void ProfileReboost::OfferChips() {
  const auto* table = Models().GetCurrentTableData();
  DialogsManager::Instance()->ShowNoChipsDialog(table ? *table : VSLTableData{}, VSLDialogPurchaseType::MID_GAME_PURCHASE,
                                                VSLPurchaseTrigger::reboost);
}

void ProfileReboost::OnAutoReboostToggle() {
  const auto& lobby = Models().lobbyData;
  if (!lobby) return;
  // Stored in the shared lobby data first, since Show reads the toggle's state back from there.
  lobby->reboostData.playerAutoUseState = autoReboostToggle->IsOn();
  Refresh();
  AppManager::Instance()->Send(VSLNetworkEnum::SET_AUTO_REBOOST);
}

}  // namespace Vostrel
