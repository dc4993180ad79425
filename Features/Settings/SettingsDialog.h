#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Helpers/Platform.h"
#include "Engine/UI/Text.h"
#include "Features/Settings/SettingsRows.h"
#include "Features/Settings/SettingsSocial.h"

namespace Vostrel {

// What the player can set, link and look up. It opens from his card and leads back there.
class SettingsDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<SettingsDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void OnCloseClick() override;  // back to the player's card
  void PerformBackAction() override { OnCloseClick(); }
  void OnApplicationPause(bool paused) override;

 private:
  void Refresh();
  static void Link(VSLAuthenticaionType type);
  static void OpenPage(const std::string& name);

  void OnContactsClick();
  void OnAddPhoneClick() { Link(VSLAuthenticaionType::Phone); }
  void OnNotificationsClick();
  void OnCountryClick();
  void OnContactUsClick();
  void OnRateUsClick();
  void OnRulesClick();
  void OnShareClick();
  void OnPrivacyClick() { OpenPage("privacy"); }
  void OnTermsClick() { OpenPage("terms"); }
  void OnAccountsClick();
  void OnFooterClick();

  Ref<SettingsSocial> facebook, contacts;
  Ref<Node> addPhone;
  Ref<SettingsToggle> music, soundFx, vibration, autoRebuy;
  Ref<SettingsCountry> country;
  Ref<Text> notificationsState, footer;
  bool isInit = false;
};

}  // namespace Vostrel
