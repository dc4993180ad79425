#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct AccountsDialogSettings {
  bool IsFacebookLinked = false, IsPhoneVerified = false, IsAppleLinked = false, IsGoogleLinked = false;
  Callback<> OnFacebookButtonClick, OnAddPhoneButtonClick, OnAddGoogleButtonClick, OnAddAppleButtonClick;
  std::string FacebookLinkRewardText, GoogleLinkRewardText, PhoneLinkRewardText, AppleLinkRewardText;
  bool ShouldShowLogoutButton = false, ShouldShowDeleteButton = false;
};

// The ways to sign in that the player has linked or may link, and the ways out: logging out, deleting the account.
class AccountsDialog : public VSLBaseDialog {
 public:
  AccountsDialog() { analyticsArgs = {"delete_my_account"}; }
  static void Describe(Description<AccountsDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }
  void OnCloseButtonClick();  // back to the settings
  void OnLogoutButtonClick();
  void OnDeleteAccountButtonClick();

 private:
  Ref<Button> fbSignInButton, mobileSignInButton, googleSignInButton, appleSignInButton;
  Ref<Node> fbSignInGreyedOut, mobileSignInGreyedOut, googleSignInGreyedOut, appleSignInGreyedOut;
  Ref<Node> appleButtonHolder, googleButtonHolder;
  Ref<Button> logoutButton, deleteButton;
  Ref<Text> fbLinkRewardText, googleLinkRewardText, phoneLinkRewardText, appleLinkRewardText;
};

}  // namespace Vostrel
