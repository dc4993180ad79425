/*
 * Declares the guest, Facebook and Google sign-ins, which share AuthenticatorBase and differ in
 * how an attempt starts and what they do with the kit's answer.
 */
#pragma once

#include "Engine/Kits/Social.h"
#include "Features/SignIn/AuthenticatorBase.h"

namespace Vostrel {

class AuthenticatorGuest : public AuthenticatorBase {
 public:
  using AuthenticatorBase::AuthenticatorBase;

 protected:
  void InternalTryAuthentication() override;
};

class AuthenticatorFacebook : public AuthenticatorBase {
 public:
  using AuthenticatorBase::AuthenticatorBase;

 protected:
  void InternalTryAuthentication() override;
  // Updates the Facebook id and the avatar from the reply, then passes it to the base class.
  void OnServerSendSuccess(const AuthenticationResponse& reply) override;

 private:
  void OnFacebookLoginCompletedCallback(const std::optional<FacebookLogin>& login);
  void SendServerCredentials();
};

class AuthenticatorGoogle : public AuthenticatorBase {
 public:
  using AuthenticatorBase::AuthenticatorBase;

 protected:
  void InternalTryAuthentication() override;

 private:
  void OnSignedIn(const GoogleAccount& account);
};

}  // namespace Vostrel
