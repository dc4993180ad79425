/*
 * Turns a press of the quick join button into a request for a table, unless several fingers are
 * down or the tour is in the way.
 */
#include "Features/Lobby/QuickJoinButtonView.h"

#include "App/Analytics/AnalyticsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Input/Input.h"
#include "Features/Lobby/FtueModuleController.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<QuickJoinButtonView> registered;

}  // namespace

void QuickJoinButtonView::OnQuickJoinButtonClicked() {
  if (Input::TouchCount() > 1) {
    return VSLLogger::LogWarning("Quick Join button not responding: multitouch detected");
  }
  if (FtueModuleController::IsInTheWay(LobbyFtueState::QuickJoin)) return;
  // The last of the checks, because only a press that TryQuickJoinTable accepts is reported as a
  // click.
  if (!JoinTableManager::Instance()->TryQuickJoinTable()) return;
  Impression("carousel", "join_table", "click");
}

void QuickJoinButtonView::Describe(Description<QuickJoinButtonView>& d) {
  using T = QuickJoinButtonView;
  d.Base<Component>().Fields<&T::_button>().Methods<&T::OnQuickJoinButtonClicked>();
}

}  // namespace Vostrel
