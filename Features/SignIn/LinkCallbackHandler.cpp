/*
 * Builds the callbacks that run once an attempt to link another account has ended. They share
 * OnLinked, which clears the friends dialog's loader, then either reports the failure or copies
 * the new ids into the player model and has the screens redraw. The public functions differ in
 * what they add to this: a refresh of the banners, the Facebook bonus, or nothing.
 */
#include "Features/SignIn/LinkCallbackHandler.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/FacebookManager.h"

namespace Vostrel {
namespace {

using enum VSLAuthenticaionType;

void TakeOver(VSLAuthenticaionType type, const AuthenticationResponse& reply) {
  const auto& player = Models().playerModel;
  if (!player) return;
  const auto ids = reply.registration_data.value_or(AuthenticationCredentials());
  switch (type) {
    case Facebook: player->facebookId = ids.facebookId; break;
    case Google: player->googleId = ids.googleId; break;
    case Apple: player->appleId = ids.appleId; break;
    case Phone: player->playerPhone = ids.phoneId; return;  // a phone link brings no name
    case Guest: return;
  }
  // Both levels are optional. If either is missing, the player keeps the display name he had.
  if (reply.login_data && reply.login_data->login_data) {
    player->playerDisplay = reply.login_data->login_data->playerDisplay;
  }
}

void ShowTheNewFace(VSLAuthenticaionType type) {
  if (type == Phone) return;
  Hud().UpdateScreen(VSLScreensEnum::LOBBY, "refresh_profile_image");
  if (type != Facebook) return;
  // At a table there is no lobby that asks for his Facebook friends.
  if (Hud().IsInsideGame()) FacebookManager::Instance()->GetFriends();
  else Hud().UpdateScreen(VSLScreensEnum::LOBBY, "update_facebook_friends");
}

// A banner that offers this link has done its duty.
void RefreshBannerOf(VSLAuthenticaionType type) {
  if (type != Facebook && type != Phone) return;
  // The refresh is sent only while a banner offering this very link is on show, so other links
  // cost no request.
  const auto banners = FindService<IVSLBannersService>();
  const auto action = type == Facebook ? VSLBannerActions::ADD_FACEBOOK : VSLBannerActions::ADD_PHONE;
  if (banners && banners->HasActionBannerOfType(action)) AppManager::Instance()->Send(VSLNetworkEnum::BANNERS_REFRESH);
}

void OnLinked(VSLAuthenticaionType type, const Callback<>& refused, const VSLAuthenticationResult& result,
              const AuthenticationResponse* reply) {
  const auto dialogs = DialogsManager::Instance();
  // Comes before the branches, so the loader goes away whatever the outcome was.
  dialogs->UpdateDialog(VSLDialogsEnum::friends, "clear_loader");
  if (result.Result == AuthenticationServiceResult::Failed) {
    // Ends the Facebook session that was opened for the link, as the player's account has not
    // taken it over.
    if (type == Facebook) FacebookManager::Instance()->LogOut();
    return ShowError({LinkCallbackHandler::ErrorText(type, result), "Link Error", refused});
  }
  // An outcome that is neither Failed nor a success ends here without a notice, and so does a
  // success without a reply.
  if (!result.IsSuccess() || !reply) return;
  // The model is changed first, so that what is redrawn next finds the new ids and name.
  TakeOver(type, *reply);
  ShowTheNewFace(type);
  dialogs->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA);
}

}  // namespace

AuthenticationCallback LinkCallbackHandler::For(VSLAuthenticaionType type, Callback<> refused) {
  // Both values are captured by copy or move, as the callback runs after For has returned. The
  // banner refresh depends on the result alone, so it also comes for a success without a reply.
  return [type, refused = std::move(refused)](const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
    OnLinked(type, refused, result, reply);
    if (result.IsSuccess()) RefreshBannerOf(type);
  };
}

AuthenticationCallback LinkCallbackHandler::ForBanner(VSLAuthenticaionType type, Callback<> refused) {
  return [type, refused = std::move(refused)](const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
    OnLinked(type, refused, result, reply);
  };
}

AuthenticationCallback LinkCallbackHandler::ForFacebookBonus() {
  auto callback = For(Facebook);
  // Added beside the usual handling, so a refused link still shows its error but credits nothing.
  callback.Add([](const VSLAuthenticationResult& result, const AuthenticationResponse*) {
    if (result.IsSuccess()) Hud().CheckAndSetReward(Models().configData.facebookBonus);
  });
  return callback;
}

std::string LinkCallbackHandler::ErrorText(VSLAuthenticaionType type, const VSLAuthenticationResult& result) {
  if (result.Code != VSLAuthenticationErrorCodes::AlreadyLinked) return "";
  // For Google this gives "Google account is already linked to another account". Phone leaves out
  // the word "account".
  const auto name = type == Phone ? "Phone" : EnumName(type) + " account";
  return name + " is already linked to another account";
}

}  // namespace Vostrel
