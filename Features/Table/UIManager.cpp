/*
 * Keeps the state of the hand that the models don't hold: its mode, whose turn it is, whether it
 * is over and the winning cards. The methods change that state and then redraw the panels with it,
 * except BeginHand, which resets it and tells the panels so. BeginHand must come before the next
 * hand, since a winner's mode would otherwise stay.
 */
#include "Features/Table/UIManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Features/Table/Hud/MovesPanel.h"
#include "Features/Table/Hud/PotPanel.h"
#include "Features/Table/Hud/PromptsPanel.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<UIManager> registered;

}  // namespace

void UIManager::Describe(Description<UIManager>& d) {
  d.Base<Component>().Fields<&UIManager::movesPanel, &UIManager::potPanel, &UIManager::promptsPanel>();
}

void UIManager::OnCreated() {
  // Inactive panels are included, or those hidden at this moment would never be drawn.
  for (auto* panel : GetNode().GetAllInChildren<HudPanel>(Inactive::Included)) _panels.emplace_back(panel);
}

void UIManager::UpdateData() {
  const auto game = Table().gameData;
  const auto player = Models().playerModel;
  // Until there is a game, its table data and a player, nothing is drawn; the stored state waits
  // for the next call.
  if (!game || !game->tableData || !player) return;
  const HudState state{*game, *player, Table().GameType(), _mode, _isOwnTurn, _isOver, _winningCards};
  for (const auto& panel : _panels) panel->Draw(state);
}

void UIManager::BeginHand() {
  _mode = HandMode::Playing;
  _isOwnTurn = _isOver = false;
  _winningCards.clear();
  for (const auto& panel : _panels) panel->BeginHand();
}

void UIManager::EndRound() { movesPanel->ClearEarlyChoice(); }

void UIManager::EndHand() {
  _isOver = true;
  _isOwnTurn = false;
  movesPanel->ClearEarlyChoice();
  UpdateData();
}

void UIManager::Hide() {
  // Resets the state first, so nothing of the old hand returns when the panels are shown again.
  BeginHand();
  for (const auto& panel : _panels) panel->Hide();
}

void UIManager::ShowTurn(bool isMine) {
  // True just when the turn passes to the player. A second update within the same turn finds
  // _isOwnTurn already set, so the sound and vibration don't repeat.
  const bool isNew = isMine && !std::exchange(_isOwnTurn, isMine);
  _isOwnTurn = isMine;
  if (!isNew || _mode != HandMode::Playing) return UpdateData();
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::MY_TURN);
  if (Models().settingsData.vibrationEnabled) Engine::Kits::Phone().Vibrate();
  DialogsManager::Instance()->CloseAllDialogsBesides(OpenInTurn::All());
  GetService<IVSLPopupService>()->OnTablePlayerTurn();
  // A move chosen in advance is played at once. The turn then counts as over before the redraw.
  if (movesPanel->PlayEarlyChoice()) _isOwnTurn = false;
  UpdateData();
}

void UIManager::SetMode(HandMode mode) {
  // Relies on the order of HandMode: from Won on, a mode is final until BeginHand. SetWinnerMode
  // skips this check.
  if (_mode >= HandMode::Won) return;
  _mode = mode;
  UpdateData();
}

void UIManager::SetWinnerMode(HandMode mode, const std::string& winningCards) {
  _mode = mode;
  _winningCards = winningCards;
  UpdateData();
}

}  // namespace Vostrel
