#pragma once

#include "App/Screens/Loading.h"
#include "Core/Server/VSLServerMessage.h"
#include "Engine/Loop/Task.h"
#include "Features/SignIn/AuthenticationTypes.h"

namespace Vostrel {

// The ways to sign in, as the server counts them.
enum AuthenticationFlowNumber : std::int32_t {
  AUTHENTICATION_GUEST_FLOW_NUMBER = 1,
  AUTHENTICATION_PHONE_FLOW_NUMBER = 2,
  AUTHENTICATION_FACEBOOK_FLOW_NUMBER = 3,
  AUTHENTICATION_APPLE_FLOW_NUMBER = 4,
  AUTHENTICATION_GOOGLE_FLOW_NUMBER = 5,
};

struct AuthenticationAttempt {
  std::string serverAPI;  // "login_v2", "register_v2" or "link_v2"
  AuthenticationCredentials credentials;
  std::string source, sourceNameId;
  AuthenticationCallback onCompleted;
  bool isQuiet = false;  // no loader is shown: the caller has its own
  double timeout = SERVER_COMMUNICATION_SERVICE_DEFAULT_TIMEOUT_TIME;
};

struct SendOptions {
  // A provider's window hides the game, which may lose its connection meanwhile.
  bool waitsForConnection = false;
  int retries = 0;
  bool hasTimeout = true;
  bool tellsSource = true;
};

// One attempt to sign in by one provider. It lives in the callbacks that it waits for.
class AuthenticatorBase : public std::enable_shared_from_this<AuthenticatorBase> {
 public:
  explicit AuthenticatorBase(AuthenticationAttempt attempt);
  virtual ~AuthenticatorBase() = default;
  void Start();

 protected:
  using Message = VSLServerMessage<AuthenticationResponse>;
  using Fields = std::vector<std::pair<std::string_view, std::string>>;
  using OnReply = std::function<void(const AuthenticationResponse&)>;

  // Gets the player's identity from the provider and sends it.
  virtual void InternalTryAuthentication() = 0;

  // Sends the fields, and all that the server always wants to know.
  void Send(const Fields& fields, OnReply onReply, SendOptions options = {});
  void Send(const Fields& fields, SendOptions options = {});

  // Puts what the server knows over what was tried, and stores it when the player is signed in.
  AuthenticationResponse Merged(const AuthenticationResponse& reply) const;
  virtual void OnServerSendSuccess(const AuthenticationResponse& reply);
  virtual void Finish(const VSLAuthenticationResult& result, const AuthenticationResponse* reply = nullptr);
  // It has answered, or its player has logged out. What still comes for it does nothing.
  bool IsOver() const;
  // Whether a successful reply has the player and the lobby, without which the game can't begin.
  bool IsWhole(const AuthenticationResponse& reply) const;
  static VSLAuthenticationResult ResultOf(const AuthenticationResponse& reply);

  void ShowLoader() {
    if (!_attempt.isQuiet) _loading.emplace();
  }
  void LogStatus(const std::string& status, const std::string& playerId = {}) const;
  std::string ApiType() const { return _attempt.serverAPI.substr(0, _attempt.serverAPI.find('_')); }  // "login"

  AuthenticationAttempt _attempt;
  std::optional<Loading> _loading;  // until the server has answered

 private:
  Task<> SendRequest(std::shared_ptr<VSLServerMessageBase> message, SendOptions options);

  const std::string _playerId;  // who was signed in when it began
};

}  // namespace Vostrel
