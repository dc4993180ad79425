/*
 * Takes the player from the opening of the sign-in screen to the game in one coroutine, SignIn. It
 * loads the bundle, gets a temporary id, tries the saved credentials, and otherwise shows the
 * choice pages until someone is signed in; then it settles the name, may offer to link a phone,
 * and completes the login. The steps share _lastAuthOutput, which SignedIn fills and whose
 * presence ends the choosing. Callbacks of modules and services are turned into tasks, so that the
 * steps can wait for them in order.
 */
#include "Features/SignIn/AuthenticationSequencer.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Render/Texture.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/AuthenticatorBase.h"
#include "Features/SignIn/FacebookManager.h"
#include "Features/SignIn/LoginCompletion.h"
#include "Features/SignIn/RegistrationVideo.h"

namespace Vostrel {
namespace {

const Registered<AuthenticationSequencer> registered;

using Errors = VSLAuthenticationErrorCodes;

// In seconds: for this long after a press on the retry notice, the notice isn't shown again.
constexpr double RETRY_LOGIN_TRESHOLD = 15;
constexpr int kIdTries = 3;
constexpr std::int32_t AUTHENTICATION_TEST_A = 1, AUTHENTICATION_TEST_B = 2;
const std::string kLoginError = "Login Error", kTryAgain = VSLServerMessageError::kTryAgain;

const std::string& BundleName() {
  static const std::string name = RegistrationFlowReferences::REGISTRATION_FLOW_BUNDLE_NAME;
  return name;
}

// These codes end the repeated login with saved credentials; other codes in a reply lead to
// another try.
bool IsAccountGone(std::int32_t code) {
  return code == Errors::UnknownUser || code == Errors::BadCredentials || code == Errors::InDeletionProcess;
}

// A flow number not listed here gives no type, and the failed login is then reported instead of
// being turned into a registration.
std::optional<VSLAuthenticaionType> TypeOfFlow(std::int32_t flow) {
  switch (flow) {
    case AUTHENTICATION_GUEST_FLOW_NUMBER: return VSLAuthenticaionType::Guest;
    case AUTHENTICATION_PHONE_FLOW_NUMBER: return VSLAuthenticaionType::Phone;
    case AUTHENTICATION_FACEBOOK_FLOW_NUMBER: return VSLAuthenticaionType::Facebook;
    case AUTHENTICATION_GOOGLE_FLOW_NUMBER: return VSLAuthenticaionType::Google;
    default: return std::nullopt;
  }
}

}  // namespace

void AuthenticationSequencer::Describe(Description<AuthenticationSequencer>& d) { d.Base<BaseScreen>(); }

// The asset is looked up by the enum's name, so renaming a dialog's enum value means renaming its
// asset in the bundle as well.
Node* AuthenticationSequencer::FetchDialog(VSLDialogsEnum type, Node& parent) {
  return DownloadManager::Instance()->CopyFromBundle(EnumName(type), BundleName(), &parent).Get();
}

// ---- The screen

void AuthenticationSequencer::OnCreated() {
  _modules.AddModule<LandingPageController>();
  _modules.AddModule<AuthenticationController>();
  _modules.AddModule<NameSubmissionController>();
  _modules.AddModule<RegistrationVideoSequenceController>();
}

void AuthenticationSequencer::OnStart() { Hud().SetScreen(*this); }

void AuthenticationSequencer::Initialize(const Boxed& data) {
  // A second call must not start a second SignIn beside the first, as both would write
  // _lastAuthOutput.
  if (isInit) return;
  AppManager::Instance()->CloseAllPopupsAndDialogs();
  BaseScreen::Initialize(data);
  OnReady();
  StartRoutine(SignIn());
}

void AuthenticationSequencer::UpdateData(const Boxed& data) {
  BaseScreen::UpdateData(data);
  if (const auto* text = data.As<std::string>(); text && *text == "reconnected") Hud().ClearLoader();
}

// ---- The way through the screen

Routine AuthenticationSequencer::SignIn() {
  // _loading shows the loader while it holds a value: emplace brings it up and reset takes it
  // down.
  _loading.emplace();
  co_await LoadReferences();
  StartVideo();
  AuthenticationService::Initialize();
  co_await IdentifyPhone();
  if (AuthenticationDataService::HasSavedCredentials()) co_await LoginWithSavedCredentials();
  // A refused, cancelled or failed attempt leaves _lastAuthOutput empty, so the player comes back
  // to the first page. The loader goes once that page has been prepared.
  while (!_lastAuthOutput) {
    co_await PrepareFirstPage();
    _loading.reset();
    co_await ChooseHowToPlay();
  }
  // A name of nothing but spaces counts as missing. A successful Facebook link sets
  // _isNameSettled, which ends the loop even if no name came with it.
  while (!_isNameSettled && Trimmed(DisplayName()).empty()) {
    _loading.reset();
    co_await RunNameSubmission();
  }
  co_await OfferPhoneAfterFacebook();
  Finish();
}

// The sign-in screen can't be shown without its bundle, so this waits without a limit.
Routine AuthenticationSequencer::LoadReferences() {
  const auto downloads = DownloadManager::Instance();
  co_await downloads->WaitForAssetBundle(BundleName());
  RegistrationFlowReferences::Current = downloads->GetAssetFromBundle<RegistrationFlowReferences>("RegistrationReferences", BundleName());
}

// The film starts beside the sign-in, which doesn't wait for it.
void AuthenticationSequencer::StartVideo() {
  const auto& references = RegistrationFlowReferences::Current;
  // The film is optional: if one of these is missing, the sign-in goes on without it.
  if (!references || !references->VideoModulePrefab || !references->RegistrationVideoClip) return;
  _modules.RunModule<RegistrationVideoSequenceController>(
      {references->VideoModulePrefab, references->RegistrationVideoClip, references->RegistrationRenderTexture}, {});
}

// Asks for a fresh temporary id. Failing that, the stored one will do, and after some tries the player goes on without any.
Routine AuthenticationSequencer::IdentifyPhone() {
  for (int i = 0; i < kIdTries; ++i) {
    const auto answer = co_await TemporaryIdHandler::LoadTemporaryIdAsync(i == 0);
    // The first answer alone decides, and a missing one means that guests are offered. If the
    // first try fails and the second brings an id with another flow, guests are still offered.
    if (i == 0) _offersGuests = !answer.id || answer.id->registration_flow_type == AUTHENTICATION_TEST_B;
    // A stored id ends the tries without an error message, though the request itself failed.
    if (answer.id || TemporaryIdHandler::TryFetchTempId()) co_return;
    VSLLogger::Log(Format("Failed fetching temp ID: code {0} message {1}", answer.error.ErrorCode, answer.error.Message));
    co_await ShowError("ERROR", kTryAgain);
  }
}

// The server knows the player who was to be registered. A phone number is confirmed by a new code.
Routine AuthenticationSequencer::LoginInstead(Credentials tried) {
  // The test of tried comes first, as it may be empty. An empty one, another type, or a phone with
  // a password goes to the repeated login; a phone without a password gets a single try.
  const bool isPhone = tried && AuthenticationService::GetAuthenticationType(*tried) == VSLAuthenticaionType::Phone;
  if (!isPhone || !Trimmed(tried->password).empty()) co_return co_await LoginWithSavedCredentials(tried);
  const auto answer = co_await TryLogin(VSLAuthenticaionType::Guest, tried);
  if (answer.IsSuccess()) co_return SignedIn(AuthenticationSuccessType::Login, *answer.reply);
  // A cancel shows no message. Nobody is signed in then, and the caller's loop offers the choice
  // again.
  if (answer.result.Result == AuthenticationServiceResult::Failed) co_await ShowError(kLoginError, answer.result.Message);
}

// Repeats the login until the server says that the account is gone: registering anew would overwrite the saved credentials.
Routine AuthenticationSequencer::LoginWithSavedCredentials(Credentials credentials) {
  int cuts = 0;
  double timeout = SERVER_COMMUNICATION_SERVICE_DEFAULT_TIMEOUT_TIME;
  // Each further try doubles the timeout up to 60 seconds: a start of 10 would give 10, 20, 40,
  // 60, 60.
  for (GrowingPause pause;; timeout = std::min(2 * timeout, 60.0)) {  // a server that is slow for all is given longer
    ShowLoader();
    const auto answer = co_await TryLogin(VSLAuthenticaionType::Guest, credentials, true, timeout);
    if (answer.IsSuccess()) co_return SignedIn(AuthenticationSuccessType::Login, *answer.reply);
    const auto code = answer.result.Code;
    VSLLogger::Log(Format("Error code {0} message: {1}", code, answer.result.Message));
    const bool isGivenUp = !answer.reply && code == 0;  // by the player, at the provider
    // Returning without SignedIn leaves _lastAuthOutput as it was, so a start with saved
    // credentials goes on to the first page.
    if (isGivenUp || (answer.reply && IsAccountGone(code))) co_return;
    // A lost connection has a notice of its own. Reconnecting clears the loader, so it is shown again.
    const bool isCut = !VSLSocketIOHandler::IsSocketConnected;
    co_await Connected();
    // The first cut passes without a notice: cuts becomes 1. A second one makes it 2 and shows the
    // notice, while a failure with the connection up shows it at once and doesn't count.
    if (!isCut || ++cuts > 1) ShowRetryNotice();
    ShowLoader();
    // The wait ends when the pause is over or when the button is pressed, which changes
    // _lastRetryPress from the value captured here. The login is thus repeated even while the
    // notice stays open.
    const auto isPressed = [this, before = _lastRetryPress, end = Clock::RealTime() + pause.Next()] {
      return Clock::RealTime() >= end || _lastRetryPress != before;
    };
    co_await Until(isPressed);
  }
}

// The loader stays down while the retry notice is open, so that the two don't show together.
void AuthenticationSequencer::ShowLoader() {
  if (!_isRetryNoticeOpen) _loading.emplace();
}

void AuthenticationSequencer::ShowRetryNotice() {
  // After a press at second 100 the notice is held back up to and including second 115.
  if (_isRetryNoticeOpen || (_lastRetryPress && Clock::RealTime() - *_lastRetryPress <= RETRY_LOGIN_TRESHOLD)) return;
  _isRetryNoticeOpen = true;
  _loading.reset();
  Callback<> pressed;
  pressed.Add(this, [this] {
    _isRetryNoticeOpen = false;
    _lastRetryPress = Clock::RealTime();
    // A try may have succeeded behind the open notice; bringing the loader up then would cover the
    // steps that follow.
    if (!_lastAuthOutput) _loading.emplace();
  });
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnAlertEvent({"Notice", "Dravik has encountered an unexpected problem", "Try Again"},
                                                                  VSLAlertPopupType::Error, {}, pressed, true));
}

// What the player chooses from is read before it is shown, so that it comes with all its pictures.
Routine AuthenticationSequencer::PrepareFirstPage() {
  const auto type = _offersGuests ? VSLDialogsEnum::landing : VSLDialogsEnum::authentication;
  // The returned node isn't needed: reading the asset starts its textures, and the loop below
  // waits for them.
  DownloadManager::Instance()->GetAssetFromBundle<Node>(EnumName(type), BundleName());
  while (TexturesAreComing()) co_await NextFrame();
}

Routine AuthenticationSequencer::ChooseHowToPlay() {
  auto selection = UserSelection::Existing;
  if (_offersGuests) {
    const auto chosen = co_await RunModule<LandingPageController>({TemporaryIdHandler::TryFetchTempId().value_or("")});
    // Leaving the landing page without success keeps Existing, so the sign-in page comes next.
    if (chosen.Result == ControllerResult::Success) selection = chosen.UserSelection;
  }
  // Without what is saved, which may belong to an account that the server has refused.
  if (selection == UserSelection::NewUser) co_await TryRegister(VSLAuthenticaionType::Guest, AuthenticationCredentials());
  else co_await RunAuthenticationModule(selection);
}

Routine AuthenticationSequencer::RunAuthenticationModule(UserSelection selection) {
  const auto offered = Models().authenticationEnabledButtons;
  const auto& references = RegistrationFlowReferences::Current;
  // The fallback has two stages: no buttons set in Models() means the options of the bundle, and
  // without those references just the phone.
  const auto usual = references ? references->RegistrationOptions : VSLAuthenticaionType::Phone;
  const auto output =
      co_await RunModule<AuthenticationController>({selection, offered ? static_cast<VSLAuthenticaionType>(offered) : usual});
  if (output.Result == ControllerResult::Success) co_return SignedIn(output.SuccessType, output.AuthResponse);
  // Back needs no step here, as the caller's loop shows its page again.
  if (output.Result == ControllerResult::Fail) co_await HandleAuthenticationFailure(output);
}

// The failure is taken by value because tried refers into it while the coroutine waits.
Routine AuthenticationSequencer::HandleAuthenticationFailure(AuthenticationOutput failure) {
  const auto& tried = failure.AuthResponse.registration_data;
  if (failure.ResponseCode == Errors::AlreadyRegistered) co_return co_await LoginInstead(tried);
  // An account that the server doesn't know is registered with the credentials just tried. Without
  // a usable flow type this falls through to the error below.
  if (failure.ResponseCode == Errors::UnknownUser) {
    const auto type = tried ? TypeOfFlow(tried->flow_type) : std::nullopt;
    if (type) co_return co_await TryRegister(*type, tried);
  }
  if (failure.ResponseCode == Errors::InDeletionProcess) Impression("delete_my_account", "error_pop_up");
  co_await ShowError(kLoginError, failure.ResponseMessage);
}

Routine AuthenticationSequencer::TryRegister(VSLAuthenticaionType type, Credentials credentials) {
  const TaskSource<ServiceAnswer> answered;
  AuthenticationService::TryRegister(type, Answer(answered), std::move(credentials));
  const auto answer = co_await answered.Get();
  if (answer.IsSuccess()) co_return SignedIn(AuthenticationSuccessType::Register, *answer.reply);
  // The server may know the player already; the login then uses the credentials of its reply, or
  // the saved ones if there was no reply.
  if (answer.result.Code == Errors::AlreadyRegistered) {
    co_return co_await LoginInstead(answer.reply ? answer.reply->registration_data : std::nullopt);
  }
  if (answer.result.Result == AuthenticationServiceResult::Failed) co_await ShowError(kLoginError, answer.result.Message);
}

void AuthenticationSequencer::SignedIn(AuthenticationSuccessType type, const AuthenticationResponse& reply) {
  // emplace starts from a fresh output, so nothing of an earlier sign-in remains when the player
  // changes accounts on the name page.
  _lastAuthOutput.emplace();
  _lastAuthOutput->AuthResponse = reply;
  _lastAuthOutput->SuccessType = type;
}

// ---- The player's name

std::string& AuthenticationSequencer::DisplayName() {
  // Call this after a sign-in, when both levels of login data are filled. It returns a reference,
  // so that the name page can write the new name into the output that Finish passes on.
  return _lastAuthOutput->AuthResponse.login_data.value().login_data.value().playerDisplay;
}

Routine AuthenticationSequencer::RunNameSubmission() {
  const auto output = co_await RunModule<NameSubmissionController>({TemporaryIdHandler::TryFetchTempId().value_or("")});
  if (output.Result != ControllerResult::Success) {
    // Afterwards the loop in SignIn sees that the name is still empty and asks again.
    co_await ShowError("ERROR", output.ResponseMessage);
  } else if (output.ResponseType == NameSubmissionOutput::SuccessCode::facebook_clicked) {
    co_await LinkFacebookForName();
  } else if (output.ResponseType == NameSubmissionOutput::SuccessCode::existing_account) {
    Models().Logout();  // the nameless account is dropped for the existing one
    co_await RunAuthenticationModule(UserSelection::Existing);
  } else {
    DisplayName() = output.Response.displayName;
    // The saved credentials get the name as well, so that they agree with the output.
    if (auto saved = AuthenticationDataService::TryLoadCredentials()) {
      saved->displayName = output.Response.displayName;
      AuthenticationDataService::TrySaveCredentials(*saved);
    }
  }
}

// If the Facebook account is linked to a player already, that player is signed in instead.
Routine AuthenticationSequencer::LinkFacebookForName() {
  auto answer = co_await TryLink(VSLAuthenticaionType::Facebook);
  // Nothing was changed, so the name page simply comes up again.
  if (answer.result.Result == AuthenticationServiceResult::Canceled) co_return;
  if (answer.IsSuccess()) {
    // The link changes the credentials and the name; the success type stays, so a new player still
    // counts as registered in Finish.
    _lastAuthOutput->AuthResponse.registration_data = answer.reply->registration_data;
    const auto& login = answer.reply->login_data;
    if (login && login->login_data) DisplayName() = login->login_data->playerDisplay;
    _isNameSettled = true;
    co_return;
  }
  if (answer.result.Code == Errors::AlreadyLinked) {
    answer = co_await TryLogin(VSLAuthenticaionType::Facebook);
    if (answer.IsSuccess()) co_return SignedIn(AuthenticationSuccessType::Login, *answer.reply);
  } else {
    // The failed link shouldn't leave its Facebook session behind for the next try.
    FacebookManager::Instance()->LogOut();
  }
  co_await ShowError("ERROR", kTryAgain);
}

// ---- On to the game

Routine AuthenticationSequencer::OfferPhoneAfterFacebook() {
  const auto saved = AuthenticationDataService::TryLoadCredentials();
  const auto& login = *_lastAuthOutput->AuthResponse.login_data->login_data;
  const bool isRegistration = _lastAuthOutput->SuccessType == AuthenticationSuccessType::Register;
  // After a registration the offer doesn't depend on an earlier press of the later button; after a
  // login that press rules it out.
  const bool isWanted = isRegistration || !Models().HasClikedLaterButtonPhoneVerification();
  // The type must be Facebook exactly, so credentials that combine it with another type get no
  // offer.
  if (!saved || saved->GetAuthTypes() != VSLAuthenticaionType::Facebook) co_return;
  if (!login.login_phone_after_facebook || !isWanted) co_return;
  // SignIn may arrive here straight from a login, with the loader still up, and it would cover the
  // phone page.
  _loading.reset();
  const auto answer = co_await TryLink(VSLAuthenticaionType::Phone, "phone_verification_after_facebook");
  if (answer.IsSuccess()) _lastAuthOutput->AuthResponse.registration_data = answer.reply->registration_data;
  // The link is voluntary: a cancel passes silently, a failure is shown, and in both cases the
  // player goes on to the game.
  if (answer.result.Result != AuthenticationServiceResult::Failed) co_return;
  co_await ShowError("Link Error", answer.result.Message);
}

void AuthenticationSequencer::Finish() {
  _loading.reset();
  // Reset first, as the tests below set it for new players in two flows; a login or another flow
  // keeps None.
  Models().newUserState = NewUserState::None;
  if (_lastAuthOutput->SuccessType == AuthenticationSuccessType::Register) {
    const auto flow = RegistrationFlowType();
    if (flow == AUTHENTICATION_TEST_A) Models().newUserState = NewUserState::FTUE;
    if (flow == AUTHENTICATION_TEST_B) Models().newUserState = NewUserState::QuickReadyRoom;
    const auto& references = RegistrationFlowReferences::Current;
    if (Models().IsNewUserFlow() && references) RegistrationRewardPrefab = references->RegistrationRewardPrefab;
  }
  DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::phone_verification);
  CompleteLogin(_lastAuthOutput->SuccessType, _lastAuthOutput->AuthResponse);
}

// ---- Waiting for answers

template <class M>
Task<typename M::Output> AuthenticationSequencer::RunModule(typename M::Input input) {
  // Captured by value below, as the callback can run long after this method has returned its task.
  const TaskSource<typename M::Output> done;
  const auto finished = [done](const typename M::Output& output) { done.Complete(output); };
  _modules.RunModule<M>(std::move(input), finished);
  return done.Get();
}

Task<AuthenticationSequencer::ServiceAnswer> AuthenticationSequencer::TryLogin(VSLAuthenticaionType type, Credentials credentials,
                                                                               bool isQuiet, double timeout) {
  const TaskSource<ServiceAnswer> done;
  AuthenticationService::TryLogin(Answer(done), type, std::move(credentials), isQuiet, timeout);
  return done.Get();
}

Task<AuthenticationSequencer::ServiceAnswer> AuthenticationSequencer::TryLink(VSLAuthenticaionType type, std::string source) {
  const TaskSource<ServiceAnswer> done;
  AuthenticationService::TryLink(type, Answer(done), std::move(source));
  return done.Get();
}

AuthenticationCallback AuthenticationSequencer::Answer(const TaskSource<ServiceAnswer>& done) {
  return [done](const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
    // The reply is copied out of its pointer, as the waiting coroutine may read it after the
    // callback has ended.
    done.Complete(ServiceAnswer{result, reply ? std::optional(*reply) : std::nullopt});
  };
}

// Without a connection no error is shown, as the connection's own notice is up; this then ends when it is back.
Task<> AuthenticationSequencer::ShowError(std::string title, std::string message) {
  if (!VSLSocketIOHandler::IsSocketConnected) {
    co_await Connected();
    co_return;
  }
  const TaskSource<> closed;
  // The qualifier picks the free function; without it the name would find this method instead.
  Vostrel::ShowError({message, title, [closed] { closed.Complete(); }});
  co_await closed.Get();
}

std::int32_t AuthenticationSequencer::RegistrationFlowType() {
  const auto id = TemporaryIdHandler::TryLoadTemporaryId();
  // Without an id the flow is 0, which matches neither test flow, so Finish leaves the new-user
  // state at None.
  return id ? id->registration_flow_type : 0;
}

namespace {
// Routes these four dialogs to FetchDialog, so that they are copied from the sign-in bundle, which
// LoadReferences waits for before SignIn shows a page.
const DialogSource signInDialogs{
    {VSLDialogsEnum::landing, AuthenticationSequencer::FetchDialog},
    {VSLDialogsEnum::authentication, AuthenticationSequencer::FetchDialog},
    {VSLDialogsEnum::name_submit, AuthenticationSequencer::FetchDialog},
    {VSLDialogsEnum::phone_verification, AuthenticationSequencer::FetchDialog},
};
}  // namespace

}  // namespace Vostrel
