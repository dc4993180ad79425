#pragma once

#include "App/Screens/BaseScreen.h"
#include "App/Screens/Loading.h"
#include "Core/Server/VSLServerMessage.h"
#include "Features/SignIn/AuthenticationController.h"
#include "Features/SignIn/LandingPageController.h"
#include "Features/SignIn/NameSubmissionController.h"
#include "Features/SignIn/RegistrationFlowReferences.h"

namespace Vostrel {

// The screen of a player who isn't signed in. A phone that knows its player signs him in by itself; anybody else is led
// through the modules until he has an account with a name.
class AuthenticationSequencer : public BaseScreen {
 public:
  static void Describe(Description<AuthenticationSequencer>& d);

  // Makes one of this screen's dialogs from its bundle.
  static Node* FetchDialog(VSLDialogsEnum type, Node& parent);
  // The registration reward's view. The lobby shows it to a new player and then clears this.
  static inline Ref<Node> RegistrationRewardPrefab;

  void Initialize(const Boxed& data = {}) override;
  void UpdateData(const Boxed& data = {}) override;
  void OnCreated() override;
  void OnStart() override;

 private:
  using Credentials = std::optional<AuthenticationCredentials>;
  struct ServiceAnswer {
    VSLAuthenticationResult result;
    std::optional<AuthenticationResponse> reply;
    bool IsSuccess() const { return result.IsSuccess() && reply; }
  };

  // ---- The way through the screen
  Routine SignIn();
  Routine LoadReferences();
  void StartVideo();
  Routine IdentifyPhone();
  // Given `credentials`, it uses those in place of the saved ones.
  Routine LoginWithSavedCredentials(Credentials credentials = {});
  Routine LoginInstead(Credentials tried);
  Routine PrepareFirstPage();
  Routine ChooseHowToPlay();
  Routine RunAuthenticationModule(UserSelection selection);
  Routine HandleAuthenticationFailure(AuthenticationOutput failure);
  Routine TryRegister(VSLAuthenticaionType type, Credentials credentials = {});
  Routine RunNameSubmission();
  Routine LinkFacebookForName();
  Routine OfferPhoneAfterFacebook();
  void Finish();

  // ---- Waiting for answers
  template <class M>
  Task<typename M::Output> RunModule(typename M::Input input);
  static Task<ServiceAnswer> TryLogin(VSLAuthenticaionType type, Credentials credentials = {}, bool isQuiet = false,
                                      double timeout = SERVER_COMMUNICATION_SERVICE_DEFAULT_TIMEOUT_TIME);
  static Task<ServiceAnswer> TryLink(VSLAuthenticaionType type, std::string source = {});
  static AuthenticationCallback Answer(const TaskSource<ServiceAnswer>& done);
  static Task<> ShowError(std::string title, std::string message);

  void SignedIn(AuthenticationSuccessType type, const AuthenticationResponse& reply);
  void ShowRetryNotice();
  void ShowLoader();
  std::string& DisplayName();
  static std::int32_t RegistrationFlowType();

  ModuleContainer _modules;
  std::optional<AuthenticationOutput> _lastAuthOutput;  // none until the player is signed in
  std::optional<Loading> _loading;
  bool _offersGuests = false;   // the server says so for this phone, or hasn't answered
  bool _isNameSettled = false;  // by Facebook, even if it gave none
  bool _isRetryNoticeOpen = false;
  std::optional<double> _lastRetryPress;  // real time
};

}  // namespace Vostrel
