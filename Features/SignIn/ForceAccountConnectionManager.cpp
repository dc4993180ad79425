/*
 * Makes a player link an account when the server's settings demand it. ConnectIfForced reads the
 * settings, waits for the bundle that holds the dialog, shows it and then sleeps until the dialog
 * calls done. The dialog starts the link through AuthenticationService and stays open until a link
 * succeeds or the player skips. Settings that can't be used, or a dialog that can't be shown, let
 * the player go on with no reply.
 */
#include "Features/SignIn/ForceAccountConnectionManager.h"

#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLLogger.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/FacebookManager.h"
#include "Features/SignIn/LinkCallbackHandler.h"

namespace Vostrel {
namespace {

const Registered<ForceAccountConnectionDialog> registered;

constexpr double kLongestForDialog = 15;

// Types are bit flags, so one value can ask for several accounts, such as Facebook and Phone
// together.
bool Has(VSLAuthenticaionType types, VSLAuthenticaionType type) { return static_cast<int>(types) & static_cast<int>(type); }

// Whether there is anything that the player can be asked for.
bool IsUsable(const ForceConnectFeatureSettings& settings) {
  using enum VSLAuthenticaionType;
  if (!settings.enabled) {
    VSLLogger::Log("Shouldn't force user to connect, recieved enabled=false from server");
    return false;
  }
  const auto types = settings.required_types;
  if (!Has(types, Facebook) && !Has(types, Phone) && !Has(types, Google)) {
    VSLLogger::LogException("There is no account that the player can connect: " + std::to_string(static_cast<int>(types)));
    return false;
  }
  // The dialog comes out of this bundle, so without a name there is nothing to show.
  if (!Trimmed(settings.bundle.name).empty()) return true;
  VSLLogger::LogException("Can't force user to connect, recieved bundle settings are invalid!");
  return false;
}

}  // namespace

FIELDS(ForceConnectFeatureSettings::BundleSettings, &T::name, &T::version)
FIELDS(ForceConnectFeatureSettings, &T::enabled, &T::skipable, &T::id, &T::required_types, &T::bundle)

Task<std::optional<AuthenticationResponse>> ForceAccountConnectionManager::ConnectIfForced(Json data) {
  ForceConnectFeatureSettings settings;
  // The order matters: IsUsable may only judge settings that were read successfully.
  if (!data.is_object() || !Guarded([&] { FieldNameJson().ReadJson(data, settings); }) || !IsUsable(settings)) {
    co_return std::nullopt;
  }
  // FetchDialog gets just a type and a parent, so the bundle's name is left for it here.
  _bundleName = settings.bundle.name;
  {
    // The inner block ends the loader before the dialog appears.
    const Loading loader;
    // Nobody is kept out because a dialog is missing.
    if (!co_await DownloadManager::Instance()->WaitForAssetBundle(_bundleName, kLongestForDialog)) co_return std::nullopt;
  }
  const TaskSource<std::optional<AuthenticationResponse>> done;
  const auto onDone = [done](const std::optional<AuthenticationResponse>& reply) { done.Complete(reply); };
  const ForceAccountConnectionInput input{settings, onDone};
  // Without a dialog nobody would complete the task, and waiting for it would never end.
  if (!DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::force_account_connection, input)) co_return std::nullopt;
  co_return co_await done.Get();
}

Node* ForceAccountConnectionManager::FetchDialog(VSLDialogsEnum type, Node& parent) {
  // Relies on ConnectIfForced having waited for the bundle before it shows the dialog.
  return DownloadManager::Instance()->CopyFromBundle(EnumName(type), _bundleName, &parent).Get();
}

// ---- The dialog

void ForceAccountConnectionDialog::Describe(Description<ForceAccountConnectionDialog>& d) {
  using T = ForceAccountConnectionDialog;
  d.Base<VSLBaseDialog>().Fields<&T::_facebookButton, &T::_googleButton, &T::_phoneButton, &T::_skipButton>();
  d.Methods<&T::OnAuthButtonClicked, &T::OnSkip>();
}

void ForceAccountConnectionDialog::Show(const ForceAccountConnectionInput& input) {
  _input = input;
  _isLinking = false;
  const auto types = _input.settings.required_types;
  _facebookButton->GetNode().SetActive(Has(types, VSLAuthenticaionType::Facebook));
  _googleButton->GetNode().SetActive(Has(types, VSLAuthenticaionType::Google));
  _phoneButton->GetNode().SetActive(Has(types, VSLAuthenticaionType::Phone));
  _skipButton->SetActive(_input.settings.skipable);
  Animate(true);
}

void ForceAccountConnectionDialog::OnAuthButtonClicked(VSLAuthenticaionType type) {
  // Further presses are ignored while a link is under way; OnLinked clears the flag.
  if (std::exchange(_isLinking, true)) return;
  _lastLinkType = type;
  AuthenticationCallback linked;
  linked.Add(this, &ForceAccountConnectionDialog::OnLinked);
  // The settings' id goes along with the link, and the source tells AuthenticatorPhone not to
  // raise its phone event.
  AuthenticationService::TryLink(type, linked, AUTHENTICATION_SOURCE_FORCE_CONNECT, _input.settings.id);
}

void ForceAccountConnectionDialog::OnLinked(const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
  _isLinking = false;
  if (result.IsSuccess()) return GoOn(reply ? std::optional(*reply) : std::nullopt);
  // A cancelled or skipped link leaves the dialog open without a message, so the player can choose
  // again.
  if (result.Result != AuthenticationServiceResult::Failed) return;
  if (_lastLinkType == VSLAuthenticaionType::Facebook) FacebookManager::Instance()->LogOut();  // he may take another account
  const auto message = LinkCallbackHandler::ErrorText(_lastLinkType, result);
  if (!message.empty()) ShowError({message, "Link Error"});
}

void ForceAccountConnectionDialog::OnSkip() {
  // The back action ends up here too, so hiding the skip button alone wouldn't hold the player.
  // Skipping also waits for a running link to end.
  if (_input.settings.skipable && !_isLinking) GoOn();
}

void ForceAccountConnectionDialog::GoOn(const std::optional<AuthenticationResponse>& reply) {
  // Taken out before closing, so the waiting task is answered once and the callback doesn't depend
  // on the dialog any more.
  const auto done = std::exchange(_input.done, {});
  OnCloseClick();
  done(reply);
}

void ForceAccountConnectionDialog::OnCloseClick() {
  Callback<> closed;
  // The dialog is removed only when its closing animation ends. GoOn doesn't wait for that.
  closed.Add(this, [this] { CloseNow(); });
  Animate(false, closed);
}

namespace {
const DialogSource forcedDialogs{{VSLDialogsEnum::force_account_connection, ForceAccountConnectionManager::FetchDialog}};
}  // namespace

}  // namespace Vostrel
