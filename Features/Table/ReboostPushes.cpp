// Reboosts fill up the chips before the player from his balance.

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/LobbyResponses.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Server/ServerPush.h"
#include "Features/Table/Hud/ReboostPanel.h"
#include "Features/Table/TableModel.h"
#include "Features/Table/TableNotices.h"

namespace Vostrel {
namespace {

void SetReboosts(std::int64_t amount) {
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::reboosts, amount);
}

// The profile shows the player's reboosts when it is open, else the table does.
void TellProfileOrTable(const Boxed& data) {
  // Exactly one of the two gets the data, so an open profile keeps it from the game screen.
  const auto dialogs = DialogsManager::Instance();
  if (dialogs->IsShowing(VSLDialogsEnum::profile))
    return dialogs->UpdateDialog(VSLDialogsEnum::profile, data);
  Hud().UpdateScreen(VSLScreensEnum::GAME, data);
}

// If there is no reboost panel, the request goes as a plain string to the profile or the game
// screen.
void ShowReboostTutorial() {
  if (!Table().CanShowReboostFtue()) return;
  if (const auto reboosts = ReboostPanel::Instance()) reboosts->ShowReboostFTUE();
  else TellProfileOrTable("show_reboost_ftue");
}

// An error changes neither the count nor the active flag, but the response is passed on all the
// same.
void OnGotReboost(const ReboostResponse& response) {
  if (!response.IsError()) {
    SetReboosts(response.reboostAmount);
    Models().UpdateReboostActive(true);
  }
  TellProfileOrTable(response);
}

void OnGotReboostAmount(const ReboostResponse& response) {
  if (response.IsError()) return;
  SetReboosts(response.reboostAmount);
  ShowReboostTutorial();
}

void OnGotReboostAvailable(const ReboostAvailableResponse& response) {
  if (!response.is_available) return;
  ShowReboostTutorial();
  const auto& lobby = Models().lobbyData;
  // Automatic use needs both switches, the general one and the player's own. The tutorial above
  // does not depend on them.
  if (!lobby || !lobby->reboostData.isAutoUseEnabled || !lobby->reboostData.playerAutoUseState) return;
  AppManager::Instance()->Send(VSLNetworkEnum::REBOOST);
}

// Anybody's at the table.
void OnReboosts(const TableNoticeReboostResponse& notice) {
  const auto& response = notice.notice_data.response;
  for (const auto& entry : response.reboostData) {
    // The notice can list several players. Just the player's own entry changes his count, ends his
    // active reboost and updates his profile, while the panel below gets the whole list.
    if (entry.id == Models().PlayerId()) {
      VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::reboosts, entry.reboostAmount);
      Models().UpdateReboostActive(false);
      DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::profile, response);
    }
  }
  if (const auto reboosts = ReboostPanel::Instance()) reboosts->ShowReboosts(response);
}

const ServerPushes reboostPushes{
    {"reboost", Push<OnGotReboost>},
    {"reboost_amount", Push<OnGotReboostAmount>},
    {"is_reboost_available", Push<OnGotReboostAvailable>},
};
// Table notices are registered apart from pushes, so "reboost" stands in both lists: there it is
// the answer for this player, here news about players at the table.
const TableNotices reboostNotices{{"reboost", Push<OnReboosts>}};

}  // namespace
}  // namespace Vostrel
