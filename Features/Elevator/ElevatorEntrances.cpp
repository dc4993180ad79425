// Where the rest of the game meets the elevator.

#include "App/Session/LoginPart.h"
#include "App/TopBar/VSLTopBarPopups.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Banners/BannerAction.h"
#include "Features/Elevator/VSLElevatorService.h"

namespace Vostrel {
namespace {

// The cast gives null when the service found is of another kind, or is null itself. Each entrance
// below tests for that and then does nothing.
VSLElevatorService* Elevator() { return dynamic_cast<VSLElevatorService*>(FindService<IVSLElevatroService>().Get()); }

void OnProgress(const VSLElevatorTableProgressResponse& news) {
  if (auto* elevator = Elevator()) elevator->OnGotElevatorTableProgressResponse(news);
}
// Nothing here calls OnProgress by name; this constant ties it to the push, as those below do for
// the login, the banner and the top bar.
const ServerPushes pushes{{"elevator_bar_progress", WirePush<OnProgress>}};

void OnLogin(const VSLElevatorLoginData& login) {
  if (auto* elevator = Elevator()) elevator->OnLogin(login);
}
const LoginPart<VSLElevatorLoginData> part{"elevator", OnLogin};

void OpenFromBanner(const VSLBannerInfo&) {
  if (auto* elevator = Elevator()) elevator->ShowElevatorPopupFromBanner();
}
const BannerAction fromBanner{VSLBannerActions::OPEN_ELEVATOR, &OpenFromBanner};

// The type of top bar makes no difference to the dialog.
void TellOfTokens(VSLTopBarType) {
  if (auto* elevator = Elevator()) elevator->ShowTokensInfoDialog();
}
const TopBarPopup tokensInfo{"tokens_info", &TellOfTokens};

}  // namespace
}  // namespace Vostrel
