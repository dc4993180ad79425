#pragma once

#include "App/Server/AuthenticationResponse.h"
#include "Core/Events/IVSLEventsService.h"

namespace Vostrel {

ENUMERATION(AuthenticationServiceResult, Success, Failed, Canceled, Skipped)

// What the server and the sign-in screens answer beside the codes of VSLServerMessageError.
struct VSLAuthenticationErrorCodes {
  enum : std::int32_t {
    NullParameters = 100,
    AuthDialogNotFound = 101,
    UnknownUser = 404,
    BadCredentials = 502,
    ServerBusy = 503,
    AlreadyLinked = 505,
    AlreadyRegistered = 506,
    InDeletionProcess = 508,
  };
};

struct VSLAuthenticationResult {
  AuthenticationServiceResult Result = AuthenticationServiceResult::Success;
  std::string Message;
  std::int32_t Code = 0;

  bool IsSuccess() const { return Result == AuthenticationServiceResult::Success; }
};

// The source of a link that the server demands before the player may go on.
inline constexpr const char* AUTHENTICATION_SOURCE_FORCE_CONNECT = "force_connection";

// The player has proved his phone number by its code, and is signed in with it or has linked it.
struct VSLOnPhoneVerifiedEvent : IVSLEvent {};

// Called once. The reply is null when none came.
using AuthenticationCallback = Callback<const VSLAuthenticationResult&, const AuthenticationResponse*>;

}  // namespace Vostrel
