/*
 * Offers a reboost to a player who is low on chips and shows the chips that reboosts brought to
 * the seats. Draw decides on the offer once for each new game number and keeps it in _isOffered.
 * ShowWhetherActive then turns that, _isDrawn and the state of Reboosts into what is visible, so
 * whatever changes one of these calls it afterwards. The hint lives no longer than the button it
 * points to.
 */
#include "Features/Table/Hud/ReboostPanel.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Features/Table/Places.h"
#include "Features/Table/Reboosts.h"

namespace Vostrel {
namespace {

const Registered<ReboostPanel, ReboostSign> registered;

constexpr double kLow = 0.7;  // of the table's limit
constexpr float kHintDuration = 8;
constexpr std::int32_t kTutorialStep = 1;

ReboostPanel::Purse OwnPurse() {
  ReboostPanel::Purse purse;
  const auto currencies = VSLCurrenciesService::Instance();
  purse.reboosts = currencies->Balance(VSLCurrency::reboosts);
  purse.chips = currencies->Balance(VSLCurrency::chips);
  // Without table data the limit stays 0. No stack is below 0.7 * 0, so nothing is offered then.
  if (const auto* table = Models().GetCurrentTableData()) purse.limit = table->tablelimit;
  return purse;
}

}  // namespace

void ReboostSign::Describe(Description<ReboostSign>& d) { d.Base<Component>().Fields<&ReboostSign::amount>(); }

void ReboostSign::Show(std::int64_t chips) {
  amount->text = "+" + TextHelper::CurrencyString(chips);
  GetNode().SetActive(false);  // so that it begins anew
  GetNode().SetActive(true);
}

void ReboostPanel::Describe(Description<ReboostPanel>& d) {
  using C = ReboostPanel;
  d.Base<HudPanel>().Fields<&C::offer, &C::active, &C::hint, &C::signs, &C::coins>();
  d.Methods<&C::OnReboostPressed, &C::HideHint>();
}

bool ReboostPanel::IsOffered(std::int64_t chipsOnTable, const Purse& purse) {
  // With a limit of 1000, a stack of 699 is low and one of 700 is not.
  const bool isLow = static_cast<double>(chipsOnTable) < kLow * static_cast<double>(purse.limit);
  return isLow && chipsOnTable > 0 && purse.reboosts > 0 && purse.chips > 0;
}

void ReboostPanel::Draw(const HudState& state) {
  const auto& [game, player, type, mode, isOwnTurn, isOver, winningCards] = state;
  const auto& lobby = Models().lobbyData;
  if (!lobby || !lobby->isReboostEnabled || game.players.size() < 2) return Hide();
  // The exchange stores the new number and compares the old one, so this runs at the first Draw of
  // a hand that gets past the check above. The player's bet is added to his stack, as blinds may
  // already have been taken from it.
  if (std::exchange(_gameNo, game.gameNo) != game.gameNo) {
    _isOffered = IsOffered(player.potOnTable + player.lbet, OwnPurse());
    if (!VSLFtueStateManager::HasFlag("reboost", kTutorialStep)) AppManager::Instance()->Send(VSLNetworkEnum::IS_REBOOST_AVAILABLE);
  }
  _isDrawn = true;
  ShowWhetherActive();
  if (isOwnTurn) HideHint();
}

void ReboostPanel::ShowWhetherActive() {
  // The button and the sign exclude each other, and both need _isDrawn, so Hide can clear that
  // flag and leave the rest to this method.
  const bool isActive = _isDrawn && Reboosts::IsUnderWay();
  offer->SetActive(_isDrawn && _isOffered && !isActive);
  active->SetActive(isActive);
  if (!offer->IsActive()) HideHint();
}

void ReboostPanel::Hide() {
  _isDrawn = false;
  ShowWhetherActive();
}

void ReboostPanel::OnReboostPressed() {
  if (Reboosts::Use()) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  if (!VSLFtueStateManager::HasFlag("reboost", kTutorialStep)) VSLFtueStateManager::RequestFTUEStateUpdate("reboost", kTutorialStep);
  ShowWhetherActive();
}

void ReboostPanel::ShowReboosts(const ReboostNoticeResponse& notice) {
  for (const auto& entry : notice.reboostData) {
    if (entry.id == Models().PlayerId() && entry.reboost > 0) _isOffered = false;  // his stack is full again
    for (std::size_t place = 0; place < signs.size(); ++place) {
      const auto* player = PlayerAtPlace(place);
      if (!player || player->id != entry.id || entry.reboost < 1) continue;
      signs[place]->Show(entry.reboost);
      const auto target = signs[place]->GetNode().Position();
      coins->ShowCoinEffect({target.x, target.y}, 1, 14, 3);
    }
  }
  ShowWhetherActive();
}

// ---- The hint

void ReboostPanel::ShowReboostFTUE() {
  if (!offer->IsActive() || DialogsManager::Instance()->IsShowing(VSLDialogsEnum::profile)) return;
  // Once for each game. This comes after the check of the button, so that a call while the button
  // is hidden doesn't use up the game's hint.
  if (std::exchange(_hintedAt, Models().curGameId) == Models().curGameId) return;
  hint->SetActive(true);
  _hiding.Kill();
  _hiding = Tween::Call(kHintDuration, this, &ReboostPanel::HideHint);
}

void ReboostPanel::HideHint() {
  // A countdown left running would cut short a hint shown later.
  _hiding.Kill();
  hint->SetActive(false);
}

}  // namespace Vostrel
