#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct AccountsDialogSettings {
  bool IsFacebookLinked = false, IsPhoneVerified = false, IsAppleLinked = false, IsGoogleLinked = false;
  Callback<> OnFacebookButtonClick, OnAddPhoneButtonClick, OnAddGoogleButtonClick, OnAddAppleButtonClick;
  std::string FacebookLinkRewardText, GoogleLinkRewardText, PhoneLinkRewardText, AppleLinkRewardText;
  bool ShouldShowLogoutButton = false, ShouldShowDeleteButton = false;
};

// The ways to sign in that the player has linked or may link, and the ways out: logging out, deleting the account.
class AccountsDialog : public VSLDialogOf<AccountsDialogSettings> {
 public:
  AccountsDialog() { analyticsArgs = {"delete_my_account"}; }
  static void Describe(Description<AccountsDialog>& d);

  void PerformBackAction() override { OnCloseClick(); }
  void OnCloseButtonClick();  // back to the settings
  void OnLogoutButtonClick();
  void OnDeleteAccountButtonClick();

 private:
  void Show(const AccountsDialogSettings& settings) override;
  Ref<Button> fbSignInButton, mobileSignInButton, googleSignInButton, appleSignInButton;
  Ref<Node> fbSignInGreyedOut, mobileSignInGreyedOut, googleSignInGreyedOut, appleSignInGreyedOut;
  Ref<Node> appleButtonHolder, googleButtonHolder;
  Ref<Button> logoutButton, deleteButton;
  Ref<Text> fbLinkRewardText, googleLinkRewardText, phoneLinkRewardText, appleLinkRewardText;
};

}  // namespace Vostrel
