#include "Features/SignIn/ForceAccountConnectionManager.h"

#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLLogger.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/LinkCallbackHandler.h"

namespace Vostrel {
namespace {

const Registered<ForceAccountConnectionDialog> registered;

constexpr const char* AUTHENTICATION_SOURCE_FORCE_CONNECT = "force_connection";
constexpr double kDownloadPause = 2;

bool Has(VSLAuthenticaionType types, VSLAuthenticaionType type) {
  return static_cast<int>(types) & static_cast<int>(type);
}

// Whether there is anything that the player can be asked for.
bool IsUsable(const ForceConnectFeatureSettings& settings) {
  using enum VSLAuthenticaionType;
  if (!settings.enabled) {
    VSLLogger::Log("Shouldn't force user to connect, recieved enabled=false from server");
    return false;
  }
  const auto types = settings.required_types;
  if (!Has(types, Facebook) && !Has(types, Phone) && !Has(types, Google)) {
    VSLLogger::LogException("There is no account that the player can connect: " +
                            std::to_string(static_cast<int>(types)));
    return false;
  }
  if (!Trimmed(settings.bundle.name).empty()) return true;
  VSLLogger::LogException("Can't force user to connect, recieved bundle settings are invalid!");
  return false;
}

}  // namespace

void ForceConnectFeatureSettings::BundleSettings::Describe(Description<BundleSettings>& d) {
  d.Fields<&BundleSettings::name, &BundleSettings::version>();
}
void ForceConnectFeatureSettings::Describe(Description<ForceConnectFeatureSettings>& d) {
  using T = ForceConnectFeatureSettings;
  d.Fields<&T::enabled, &T::skipable, &T::id, &T::required_types, &T::bundle>();
}

Task<> ForceAccountConnectionManager::ConnectIfForced(Json data) {
  ForceConnectFeatureSettings settings;
  if (!data.is_object() || !Guarded([&] { FieldNameJson().ReadJson(data, settings); }) || !IsUsable(settings)) co_return;
  Hud().ShowLoader();
  _bundleName = settings.bundle.name;
  for (;;) {
    const auto loading = DownloadManager::Instance()->RequestAssetBundle(_bundleName, settings.bundle.version);
    const auto bundle = co_await loading;
    if (bundle) break;
    VSLLogger::LogException("Failed to download bundle!");
    co_await Seconds(kDownloadPause);
  }
  Hud().ClearLoader();
  const TaskSource<> done;
  const Callback<> onDone([done] { done.Complete(); });
  const ForceAccountConnectionDialog::Input input{settings, onDone};
  // Nobody is kept out because a dialog is missing.
  if (!DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::force_account_connection, input)) co_return;
  const auto connecting = done.Get();
  co_await connecting;
}

Node* ForceAccountConnectionManager::FetchDialog(VSLDialogsEnum type, Node& parent) {
  return DownloadManager::Instance()->CopyFromBundle(EnumName(type), _bundleName, &parent).Get();
}

// ---- The dialog

void ForceAccountConnectionDialog::Describe(Description<ForceAccountConnectionDialog>& d) {
  using T = ForceAccountConnectionDialog;
  d.Base<VSLBaseDialog>().Fields<&T::_facebookButton, &T::_googleButton, &T::_phoneButton, &T::_skipButton>();
  d.Methods<&T::OnAuthButtonClicked, &T::OnSkip>();
}

void ForceAccountConnectionDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  const auto* input = data.As<Input>();
  if (!input) {
    VSLLogger::LogException("Recieved data was null or incorrect type!");
    return OnCloseClick();
  }
  _input = *input;
  _isLinking = false;
  const auto types = _input.settings.required_types;
  _facebookButton->GetNode().SetActive(Has(types, VSLAuthenticaionType::Facebook));
  _googleButton->GetNode().SetActive(Has(types, VSLAuthenticaionType::Google));
  _phoneButton->GetNode().SetActive(Has(types, VSLAuthenticaionType::Phone));
  _skipButton->SetActive(_input.settings.skipable);
  Animate(true);
}

void ForceAccountConnectionDialog::OnAuthButtonClicked(VSLAuthenticaionType type) {
  if (std::exchange(_isLinking, true)) return;
  _lastLinkType = type;
  AuthenticationCallback linked;
  linked.Add(this, [this](const VSLAuthenticationResult& result, const AuthenticationResponse*) { OnLinked(result); });
  AuthenticationService::TryLink(type, linked, AUTHENTICATION_SOURCE_FORCE_CONNECT, _input.settings.id);
}

void ForceAccountConnectionDialog::OnLinked(const VSLAuthenticationResult& result) {
  _isLinking = false;
  Hud().ClearLoader();
  if (result.IsSuccess()) return GoOn();
  if (result.Result != AuthenticationServiceResult::Failed) return;
  const auto message = LinkCallbackHandler::ErrorText(_lastLinkType, result);
  if (!message.empty()) AuthenticationService::ShowAuthenticationErrorDialog("Link Error", message);
}

void ForceAccountConnectionDialog::OnSkip() {
  if (_input.settings.skipable && !_isLinking) GoOn();
}

void ForceAccountConnectionDialog::GoOn() {
  const auto done = std::exchange(_input.done, {});
  OnCloseClick();
  done();
}

void ForceAccountConnectionDialog::OnCloseClick() {
  Callback<> closed;
  closed.Add(this, [this] { CloseNow(); });
  Animate(false, closed);
}

namespace {
const DialogSource forcedDialogs{{VSLDialogsEnum::force_account_connection, ForceAccountConnectionManager::FetchDialog}};
}  // namespace

}  // namespace Vostrel
