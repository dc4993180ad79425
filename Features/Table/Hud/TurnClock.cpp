#include "Features/Table/Hud/TurnClock.h"

#include "App/Dialogs/DialogsManager.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<TurnClock> registered;

bool IsTableCovered() {
  const auto popups = FindService<IVSLPopupService>();
  return DialogsManager::Instance()->IsAnyDialogShowing(false) || (popups && popups->IsShowingPopups());
}

}  // namespace

void TurnClock::Describe(Description<TurnClock>& d) {
  d.Base<Component>().Fields<&TurnClock::clock, &TurnClock::secondsLabel>();
}

void TurnClock::OnUpdate() {
  const bool isAwaited = Table().isPlayerTurn() && !TableConnection::Instance()->IsAnswered(Table().gameData->turn);
  const double left = isAwaited ? Table().gameData->turn.SecondsLeft() : 0;
  clock->SetActive(left > 0 && IsTableCovered());
  if (clock->IsActive()) secondsLabel->text = std::to_string(std::lround(left));
}

}  // namespace Vostrel
