/*
 * Shows the pot, the total and the type of win, and lets the player show his cards. The total
 * comes from Draw, while the pot and the win type are set by separate calls; each setter looks at
 * what the others left, so their order doesn't matter. ShowCardsPanel offers its button when the
 * server allows it and sends one request.
 */
#include "Features/Table/Hud/PotPanel.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<PotPanel, ShowCardsPanel> registered;

}  // namespace

void PotPanel::Describe(Description<PotPanel>& d) {
  using C = PotPanel;
  d.Base<HudPanel>()
      .Fields<&C::pot, &C::total, &C::winType, &C::whichPot, &C::potLabel, &C::totalLabel, &C::winTypeLabel, &C::whichPotLabel>();
}

void PotPanel::Draw(const HudState& state) {
  const auto chips = state.game.tableData->winpot;
  const bool isBetting = state.game.hand >= GameEnum::GAME_HAND_FIRST_BETS && !state.isOver;
  // An empty text stands for no total: before the first bets, after the end of the hand, or with
  // no chips in it.
  _total = isBetting && chips > 0 ? TextHelper::CurrencyString(chips) : "";
  ShowTotal();
}

void PotPanel::ShowTotal() {
  const bool hasPot = pot->IsActive();
  // A total equal to the pot would say the same thing twice. The texts are compared, so both must
  // be formatted alike. With a total of 500, a pot of 300 gives "Total 500", a pot of 500 hides
  // it, and no pot gives "Pot 500".
  total->SetActive(!_total.empty() && (!hasPot || _total != potLabel->text));
  totalLabel->text = (hasPot ? "Total " : "Pot ") + _total;
}

void PotPanel::UpdatePotAmount(const std::string& amount) {
  pot->SetActive(!amount.empty());
  potLabel->text = amount;
  ShowTotal();
  // The win type gives way while a pot is shown, and comes back with its last text once the amount
  // is empty.
  winType->SetActive(amount.empty() && !winTypeLabel->text.empty());
}

void PotPanel::UpdateWinType(const std::string& name, const std::string& which) {
  winTypeLabel->text = name;
  whichPotLabel->text = which;
  whichPot->SetActive(!which.empty());
  winType->SetActive(!name.empty() && !pot->IsActive());
}

// ---- Showing cards

void ShowCardsPanel::Describe(Description<ShowCardsPanel>& d) {
  d.Base<HudPanel>().Fields<&ShowCardsPanel::showCardsButton>().Methods<&ShowCardsPanel::OnShowCardsButtonClicked>();
}

void ShowCardsPanel::Draw(const HudState& state) {
  const auto* seat = state.game.GetPlayerOnTable(state.player.playerIndex);
  // _isAsked keeps the button hidden after the click, even if the next states still allow showing.
  // With one player left there is nobody to show the cards to.
  showCardsButton->SetActive(!_isAsked && seat && seat->canShowCards && state.game.players.size() > 1);
}

void ShowCardsPanel::OnShowCardsButtonClicked() {
  // The flag is set before anything is sent, so a quick second click sends no second request.
  if (std::exchange(_isAsked, true)) return;
  showCardsButton->SetActive(false);
  // A refusal is only logged; the button stays hidden.
  const auto failed = [](const VSLServerMessageError& error) {
    VSLLogger::LogException(
        DRKException(Format("Received showCards Response error:\nCode - {0}\nMessage - {1}", error.ErrorCode, error.Message)));
  };
  const auto message =
      std::make_shared<VSLServerMessage<VSLBaseResponse>>("show_cards", Callback<const VSLBaseResponse&>{}, failed, FieldNameJson());
  message->AddParameter("cid", Boxed(Models().PlayerId()));
  message->AddParameter("gameId", Boxed(std::to_string(Models().curGameId)));
  ServerCommunicationService::Instance()->SendMessage(message, false);
  const auto& table = Table().gameData;
  // The click is reported without waiting for the answer. If the game is gone by now, its number
  // is given as 0.
  Impression("show_cards", "show_cards", "click",
             {{VSLDataKey::game_id, Models().curGameId}, {VSLDataKey::game_no, table ? table->gameNo : 0}});
}

}  // namespace Vostrel
