#include "Features/Table/Hud/PotPanel.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {
namespace {

const Registered<PotPanel, ShowCardsPanel> registered;

}  // namespace

void PotPanel::Describe(Description<PotPanel>& d) {
  using C = PotPanel;
  d.Base<HudPanel>().Fields<&C::pot, &C::total, &C::winType, &C::potLabel, &C::totalLabel, &C::winTypeLabel>();
}

void PotPanel::Draw(const HudState& state) {
  const auto chips = state.game.tableData->winpot;
  const bool isFirstRound = state.game.hand == GameEnum::GAME_HAND_FIRST_BETS;
  total->SetActive(isFirstRound && !state.isOver && !pot->IsActive() && chips > 0);
  totalLabel->text = "Pot " + TextHelper::CurrencyString(chips);
}

void PotPanel::UpdatePotAmount(const std::string& amount) {
  pot->SetActive(!amount.empty());
  if (!amount.empty()) total->SetActive(false);
  potLabel->text = amount;
  winType->SetActive(amount.empty() && !winTypeLabel->text.empty());
}

void PotPanel::UpdateWinType(const std::string& name) {
  winTypeLabel->text = name;
  winType->SetActive(!name.empty() && !pot->IsActive());
}

// ---- Showing cards

void ShowCardsPanel::Describe(Description<ShowCardsPanel>& d) {
  d.Base<HudPanel>().Fields<&ShowCardsPanel::showCardsButton>().Methods<&ShowCardsPanel::OnShowCardsButtonClicked>();
}

void ShowCardsPanel::Draw(const HudState& state) {
  const auto* seat = state.game.GetPlayerOnTable(state.player.playerIndex);
  showCardsButton->SetActive(!_isAsked && seat && seat->canShowCards && state.game.players.size() > 1);
}

void ShowCardsPanel::OnShowCardsButtonClicked() {
  if (std::exchange(_isAsked, true)) return;
  showCardsButton->SetActive(false);
  const auto failed = [](const VSLServerMessageError& error) {
    VSLLogger::LogException(DRKException(
        Format("Received showCards Response error:\nCode - {0}\nMessage - {1}", error.ErrorCode, error.Message)));
  };
  const auto message =
      std::make_shared<VSLServerMessage<VSLBaseResponse>>("show_cards", Callback<const VSLBaseResponse&>{}, failed, FieldNameJson());
  message->AddParameter("cid", Boxed(Models().PlayerId()));
  message->AddParameter("gameId", Boxed(std::to_string(Models().curGameId)));
  ServerCommunicationService::Instance()->SendMessage(message, true);
}

}  // namespace Vostrel
