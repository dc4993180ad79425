/*
 * Decides when a reboost may be asked for, sends the request and takes in what the server reports
 * about reboosts. Use is the gate for requests, and UseByItself adds the conditions for the
 * automatic one before calling it. The time of the last request is kept here, while the active
 * flag lives in the player's model; together they tell whether a reboost is under way. EndWithHand
 * clears that flag between hands and asks for the new count.
 */
#include "Features/Table/Reboosts.h"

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

// ---- Asking

namespace {

constexpr double kAnswerTime = 5;

// With until at 0 no answer is awaited. The field handByItself holds the number of the last hand
// with an automatic try, and -1 stands for none yet.
struct Asked {
  double until = 0;  // how long the server's answer is waited for
  std::int32_t handByItself = -1;
};
Asked asked;

}  // namespace

// The time covers the gap between request and answer, and the flag what follows. A request at 100
// s blocks others until 105 s; if no answer has come by then, the player may ask again.
bool Reboosts::IsUnderWay() {
  const auto& player = Models().playerModel;
  return Clock::RealTime() < asked.until || (player && player->reboostActive);
}

std::optional<std::string> Reboosts::Use() {
  const auto& player = Models().playerModel;
  const auto* table = Models().GetCurrentTableData();
  if (!player || IsUnderWay()) return "Reboost is already active";
  // Chips already bet count too: 900 before the player and 100 bet reach a limit of 1000, so
  // nothing is sent. Without table data this check is skipped.
  if (table && player->potOnTable + player->lbet >= table->tablelimit) return "You have all the chips that you can bring here";
  asked.until = Clock::RealTime() + kAnswerTime;
  AppManager::Instance()->Send(VSLNetworkEnum::REBOOST);
  return {};
}

void Reboosts::UseByItself() {
  const auto& lobby = Models().lobbyData;
  const auto& player = Models().playerModel;
  const auto* table = Models().GetCurrentTableData();
  if (!lobby || !player || !table || asked.handByItself == Models().currentGameNo) return;
  if (!lobby->reboostData.isAutoUseEnabled || !lobby->reboostData.playerAutoUseState) return;
  const auto balances = VSLCurrenciesService::Instance();
  // His balance and the chips at the table count together, and they must reach the table's lower
  // limit.
  const auto chips = balances->Balance(VSLCurrency::chips) + player->potOnTable;
  if (!balances->HasCurrency(VSLCurrency::reboosts) || !Table().IsShortOfChips(*table) || chips < table->tablelow) return;
  // The hand is marked before Use and whatever Use returns, so a refused try is not repeated in
  // the same hand.
  asked.handByItself = Models().currentGameNo;
  Use();
}

void Reboosts::EndWithHand() {
  const auto& player = Models().playerModel;
  if (!player || !player->reboostActive) return;
  // The flag goes first, so that the panel below shows the reboost as over.
  Models().UpdateReboostActive(false);
  if (const auto panel = ReboostPanel::Instance()) panel->ShowWhetherActive();
  RequestReboostAmount();
}

void Reboosts::RequestReboostAmount() {
  const auto& lobby = Models().lobbyData;
  if (lobby && lobby->isReboostEnabled) AppManager::Instance()->Send(VSLNetworkEnum::REBOOST_AMOUNT);
}

// ---- From the server

namespace {

void SetReboosts(std::int64_t amount) { VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::reboosts, amount); }

// The profile shows the player's reboosts when it is open, else the table does.
void TellProfileOrTable(const Boxed& data) {
  const auto dialogs = DialogsManager::Instance();
  if (dialogs->IsShowing(VSLDialogsEnum::profile)) return dialogs->UpdateDialog(VSLDialogsEnum::profile, data);
  Hud().UpdateScreen(VSLScreensEnum::GAME, data);
}

void ShowReboostTutorial() {
  if (!Table().CanShowReboostFtue()) return;
  if (const auto reboosts = ReboostPanel::Instance()) reboosts->ShowReboostFTUE();
  else TellProfileOrTable("show_reboost_ftue");
}

void OnGotReboost(const ReboostResponse& response) {
  // The wait ends on an error too, so the player can ask again at once. After a success the active
  // flag blocks further requests instead.
  asked.until = 0;
  if (!response.IsError()) {
    SetReboosts(response.reboostAmount);
    Models().UpdateReboostActive(true);
  }
  if (const auto panel = ReboostPanel::Instance()) panel->ShowWhetherActive();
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
  // UseByItself checks the switches, the chips and the hand, so repeated pushes do no harm.
  Reboosts::UseByItself();
}

// The reboosts that players at this table got after the hand.
void OnReboosts(const TableNoticeReboostResponse& notice) {
  const auto& response = notice.notice_data.response;
  for (const auto& entry : response.reboostData) {
    if (entry.id == Models().PlayerId()) {
      VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::reboosts, entry.reboostAmount);
      // The player's own entry means that his reboost has been settled, which lets IsUnderWay turn
      // false again.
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
const TableNotices reboostNotices{{"reboost", Push<OnReboosts>}};

}  // namespace
}  // namespace Vostrel
