/*
 * Runs the landing page as one module of the sign-in flow. StartBehaviour shows the dialog and
 * passes it a callback; the player's choice comes back to OnUserSelection, which logs it and hands
 * it to the module's caller as output. Both events carry the temporary id from the input.
 */
#include "Features/SignIn/LandingPageController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

void TellAnalytics(VSLEventNames event, const std::string& action, const std::string& temporaryId) {
  AnalyticsManager::LogTexts(event, {{VSLDataKey::action, action},
                                     {VSLDataKey::appsflyer_id, Kits::Attribution().InstallId()},
                                     {VSLDataKey::type, "landing"},
                                     {VSLDataKey::temp_id, temporaryId}});
}

}  // namespace

void LandingPageController::StartBehaviour(LandingPageInput input, Callback<const LandingPageOutput&> onModuleFinished) {
  // The base class must take the input first, since _parameters is read below.
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  const Callback<UserSelection> selected(this, &LandingPageController::OnUserSelection);
  if (!DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::landing, selected)) {
    // Returning here keeps a "show" event from being logged for a dialog that never appeared.
    return Fail("Failed to load landing dialog!");
  }
  TellAnalytics(VSLEventNames::login_scene_page, "show", _parameters.TempId);
}

void LandingPageController::OnUserSelection(UserSelection selection) {
  TellAnalytics(VSLEventNames::login_scene_page_button, selection == UserSelection::NewUser ? "lets_start" : "already_have_an_account",
                _parameters.TempId);
  LandingPageOutput output;
  output.UserSelection = selection;
  RunCallback(output);
}

}  // namespace Vostrel
