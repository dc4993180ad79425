/*
 * Shows the seconds left for the player's move while a dialog covers the table.
 */
#include "Features/Table/Hud/TurnClock.h"

#include "App/Dialogs/DialogsManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<TurnClock> registered;

}  // namespace

void TurnClock::Describe(Description<TurnClock>& d) { d.Base<Component>().Fields<&TurnClock::clock, &TurnClock::secondsLabel>(); }

void TurnClock::OnUpdate() {
  const bool isAwaited = Table().isPlayerTurn() && !TableConnection::Instance()->IsAnswered(Table().gameData->turn);
  // Zero stands for no move awaited as well as for time run out, and hides the clock. The label
  // rounds, so 4.6 seconds read as 5.
  const double left = isAwaited ? Table().gameData->turn.SecondsLeft() : 0;
  clock->SetActive(left > 0 && DialogsManager::Instance()->IsScreenCovered());
  if (clock->IsActive()) secondsLabel->text = std::to_string(std::lround(left));
}

}  // namespace Vostrel
