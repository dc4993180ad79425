/*
 * Fills the texts around the table from the HudState that each Draw brings: the table's name and
 * blinds, the wait message, and a footer on how the player stands. FooterOf picks the footer. An
 * empty text stands for no footer, so Draw takes the footer's visibility from its text.
 */
#include "Features/Table/Hud/PromptsPanel.h"

#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {
namespace {

const Registered<PromptsPanel> registered;

std::string FooterOf(const HudState& state) {
  if (state.player.playerAction == GameEnum::GAME_ACTION_WAIT) {
    // A player who is alone has waitingPanel instead, if the table has a wait message.
    return state.game.players.size() > 1 ? "You join with the next hand" : "";
  }
  // Until the deal the footer stays empty, whatever the mode.
  if (state.game.hand < GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS) return "";
  switch (state.mode) {
    case HandMode::Folded: return "You folded";
    case HandMode::AllIn: return state.isOver ? "" : "ALL IN";
    case HandMode::Won: return "You win!";
    case HandMode::PaidBack: {
      const auto* seat = state.game.GetPlayerOnTable(state.player.playerIndex);
      return seat ? "You get back " + TextHelper::CurrencyString(seat->potwin) : "";
    }
    case HandMode::Playing: break;
  }
  return "";
}

}  // namespace

void PromptsPanel::Describe(Description<PromptsPanel>& d) {
  using C = PromptsPanel;
  d.Base<HudPanel>()
      .Fields<&C::waitingPanel, &C::reconnection, &C::funText, &C::footer, &C::footerLabel, &C::tableLabel, &C::tableFormat,
              &C::maintenance>();
}

void PromptsPanel::Draw(const HudState& state) {
  const auto& table = *state.game.tableData;
  tableLabel->text = Format(tableFormat, table.tablename, TextHelper::CurrencyString(table.sb), TextHelper::CurrencyString(table.bb));
  footerLabel->text = FooterOf(state);
  footer->SetActive(!footerLabel->text.empty());
  const bool isAlone = state.game.players.size() == 1;
  waitingPanel->SetActive(isAlone && !table.wait_message.empty());
  funText->text = table.wait_message;
}

// The table's name and blinds stay in tableLabel; the next Draw sets the rest again.
void PromptsPanel::Hide() {
  footerLabel->text.clear();
  footer->SetActive(false);
  waitingPanel->SetActive(false);
}

}  // namespace Vostrel
