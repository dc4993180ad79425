/*
 * Runs the settings page: fills its rows from Models(), the stored preferences and the push
 * permission, and answers their clicks. The rows are wired up on the first Initialize, while
 * Refresh brings the changeable ones up to date at each opening, when the app comes back from a
 * pause and after the permission question. Linking goes through the static Link, which closes this
 * page first, so its callbacks work without the dialog object. The close button and the back
 * action lead to the profile.
 */
#include "Features/Settings/SettingsDialog.h"

#include "App/AppManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Boot/GlobalEnumSettings.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/HelpDesk.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Links.h"
#include "Core/Helpers/MailDraft.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Notifications.h"
#include "Engine/Kits/Phone.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Settings/AccountsDialog.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/LinkCallbackHandler.h"

namespace Vostrel {
namespace {

const Registered<SettingsDialog> registered;

using enum LocalizationEnum;

// The server type goes in front unless it is PRO. With appVersion 1.2, build 34 and update version
// 30 the text is "1.2 (34)  v30" on PRO, and "TEST 1.2 (34)  v30" on a server whose type is TEST.
std::string Version() {
  const auto& build = GlobalEnumSettings::Instance();
  const auto text = Format("{0} ({1})  v{2}", build.appVersion, build.BUILD_VERSION, build.GetMustUpdateVersion());
  const auto& server = Models().configData.gameServerType;
  return server == ConfigModel::GameServerType::PRO ? text : server + " " + text;
}

// What support needs to know, below the player's own words.
std::string LetterToSupport() {
  const auto& build = GlobalEnumSettings::Instance();
  const auto player = Models().playerModel;
  const auto& code = GeoManager::Instance()->countryCode;
  // Missing data must not stop the letter: without a player the name stays empty, and an unknown
  // country reads "none".
  return Format(
      "\n**Please do not change the following section**\n{0}        \n{1}    \n{2}({3})    \n{4}    \n{5}    \n{6}    "
      "\n{7}    \n{8}    \n{9}    \n",
      player ? player->playerDisplay : "", Models().PlayerId(), build.appVersion, build.BUILD_VERSION, build.GetMustUpdateVersion(),
      VSLGeneralUtils::GetPlatformName(), VSLGeneralUtils::FetchOsVersion(), Kits::Phone().DeviceModel(), code.empty() ? "none" : code,
      AppManager::Instance()->SessionID);
}

void ShowSettings() { DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::settings); }

// What follows here on top of what every link does. Who gives up a phone number or Google comes back to the settings.
void OnLinked(VSLAuthenticaionType type, const VSLAuthenticationResult& result) {
  using enum VSLAuthenticaionType;
  // A cancelled phone or Google link is caught before the general test for success, which would
  // end here without showing the page.
  if (result.Result == AuthenticationServiceResult::Canceled && (type == Phone || type == Google)) return ShowSettings();
  if (!result.IsSuccess()) return;
  const auto& rewards = Models().configData.registration_rewards;
  // A type with no entry in the table, or with a reward of 0, leaves the HUD alone.
  const auto reward = rewards.find(type);
  if (reward != rewards.end() && reward->second > 0) Hud().CheckAndSetReward(reward->second);
}

}  // namespace

void SettingsDialog::Describe(Description<SettingsDialog>& d) {
  using T = SettingsDialog;
  d.Base<VSLBaseDialog>()
      .Fields<&T::facebook, &T::contacts, &T::addPhone, &T::music, &T::soundFx, &T::vibration, &T::autoRebuy, &T::country,
              &T::notificationsState, &T::footer>();
  d.Methods<&T::OnAddPhoneClick, &T::OnNotificationsClick, &T::OnCountryClick, &T::OnContactUsClick, &T::OnRateUsClick, &T::OnRulesClick,
            &T::OnShareClick, &T::OnPrivacyClick, &T::OnTermsClick, &T::OnAccountsClick, &T::OnFooterClick>();
}

void SettingsDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  // std::exchange returns the old value, so the block runs on the first opening and is skipped on
  // later ones. What is set in it and can change elsewhere has to be carried over below, as is
  // done for the sound effects.
  if (!std::exchange(isInit, true)) {
    facebook->Initialize(true, [] { Link(VSLAuthenticaionType::Facebook); });
    contacts->Initialize(false, [this] { OnContactsClick(); });
    const auto& on = Models().settingsData;
    music->Initialize(LanguagesManager::GetText(DIALOG_SETTINGS_MUSIC), "MUSIC_SETTINGS", on.musicEnabled,
                      [] { SoundsManager::Instance()->InitMusicFx(); });
    soundFx->Initialize(LanguagesManager::GetText(DIALOG_SETTINGS_SOUND_FX), "SOUND_FX_SETTINGS", on.soundFxEnabled,
                        [] { SoundsManager::Instance()->InitSoundFX(); });
    vibration->Initialize(LanguagesManager::GetText(DIALOG_SETTINGS_VIBRATE), "VIBRATE_SEETINGS", on.vibrationEnabled);
    autoRebuy->Initialize(LanguagesManager::GetText(DIALOG_SETTINGS_AUTO_REBUY), "AUTO_REBUY_SEETINGS", on.autoRebuyEnabled);
  }
  // UpdateState moves the switch without notifying, so this neither plays the click nor stores the
  // setting again.
  soundFx->UpdateState(Models().settingsData.soundFxEnabled);  // the table's menu has this switch too
  Refresh();
}

// Called repeatedly, so the rows are set both ways, shown or hidden. The phone row also shows
// while no player is loaded, and the contacts row goes once CONTACTS_SAVED is other than 0.
void SettingsDialog::Refresh() {
  const auto player = Models().playerModel;
  facebook->GetNode().SetActive(!Models().isRegisteredWithFacebook());
  contacts->GetNode().SetActive(Preferences::GetInt("CONTACTS_SAVED") == 0);
  addPhone->SetActive(!player || player->playerPhone.empty());
  country->GetNode().SetActive(Models().configData.isTest);
  country->UpdateCountry();
  notificationsState->text = Kits::Push().HasPermission() ? "On" : "Off";
  footer->text = Version();
}

// The player may come back from the phone's own settings, with other permissions.
void SettingsDialog::OnApplicationPause(bool paused) {
  // isInit keeps this from touching the rows before the first Initialize.
  if (!paused && isInit) Refresh();
}

void SettingsDialog::OnCloseClick() {
  CloseNow();
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::profile);
}

// ---- Accounts

// Static, as the accounts dialog calls it when the settings may be closed.
void SettingsDialog::Link(VSLAuthenticaionType type) {
  // The link may have been started from either of these two, so both are closed before it begins.
  for (const auto dialog : {VSLDialogsEnum::settings, VSLDialogsEnum::accounts}) {
    DialogsManager::Instance()->CloseDialogByType(dialog, true);
  }
  const bool leadsBack = type == VSLAuthenticaionType::Facebook || type == VSLAuthenticaionType::Phone;
  // Facebook and Phone hand ShowSettings to the handler. OnLinked is added as a further listener
  // and captures just the type, so it doesn't depend on this dialog. For Google it is OnLinked
  // that brings the settings back, after a cancel.
  auto callback = LinkCallbackHandler::For(type, leadsBack ? Callback<>(ShowSettings) : Callback<>());
  callback.Add([type](const VSLAuthenticationResult& result, const AuthenticationResponse*) { OnLinked(type, result); });
  AuthenticationService::TryLink(type, callback);
}

void SettingsDialog::OnAccountsClick() {
  using enum VSLAuthenticaionType;
  const auto player = Models().playerModel;
  const auto& config = Models().configData;
  AccountsDialogSettings settings;
  settings.IsFacebookLinked = Models().isRegisteredWithFacebook();
  // The test for a player comes first, so with none loaded these three count as not linked.
  settings.IsPhoneVerified = player && !player->playerPhone.empty();
  settings.IsAppleLinked = player && !player->appleId.empty();
  settings.IsGoogleLinked = player && !player->googleId.empty();
  // Without captures, these stay valid after CloseNow below has closed this dialog.
  settings.OnFacebookButtonClick.Add([] { Link(Facebook); });
  settings.OnAddPhoneButtonClick.Add([] { Link(Phone); });
  settings.OnAddGoogleButtonClick.Add([] { Link(Google); });
  settings.OnAddAppleButtonClick.Add([] { Link(Apple); });
  settings.FacebookLinkRewardText = TextHelper::CurrencyString(config.facebookBonus);
  settings.GoogleLinkRewardText = TextHelper::CurrencyString(config.googleBonus);
  settings.PhoneLinkRewardText = TextHelper::CurrencyString(config.phoneBonus);
  settings.AppleLinkRewardText = TextHelper::CurrencyString(config.appleBonus);
  settings.ShouldShowLogoutButton = Models().showLogout;
  // Compared as text, so "true" or "1" would not count.
  settings.ShouldShowDeleteButton = Preferences::GetString("gdpr_enabled") == "True";
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::accounts, settings);
  CloseNow();
}

// ---- Rows

// The friends list opens, where the address book's people will appear.
void SettingsDialog::OnContactsClick() {
  CloseNow();
  const auto contacts = ContactsManager::Instance();
  contacts->addFromContactsClicked = true;
  contacts->LoadPhoneContacts("settings");
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends);
}

void SettingsDialog::OnNotificationsClick() {
  // A permission already granted is changed in the phone's settings, and OnApplicationPause
  // refreshes the row when the player returns. Otherwise the question is asked here, and its
  // answer, whichever it is, refreshes the row.
  if (Kits::Push().HasPermission()) return Kits::Phone().OpenAppSettings();
  Callback<bool> answered;
  answered.Add(this, [this](bool) { Refresh(); });
  Kits::Push().RequestPermission(true, answered);
}

void SettingsDialog::OnCountryClick() {
  CloseNow();
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::change_country, OpenedFrom{VSLDialogsEnum::settings});
}

void SettingsDialog::OnContactUsClick() {
  // Both ways end in OnCloseClick, so the player finds the profile, not the settings, on his
  // return.
  if (Models().configData.support_type == "zendesk") {
    ContactHelpDesk();
  } else {
    OpenMailDraft(Settings::Get("support.email"), "", LetterToSupport());
  }
  OnCloseClick();
}

void SettingsDialog::OnRateUsClick() {
  const auto page = GlobalEnumSettings::Instance().GetUpdateVersionLink();
  if (!page.empty()) Kits::Phone().OpenUrl(page);
}

void SettingsDialog::OnRulesClick() {
  CloseNow();
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::poker_rules, OpenedFrom{VSLDialogsEnum::settings});
}

void SettingsDialog::OnShareClick() {
  InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage, InviteNewPlayerSource::settings);
}

// "privacy" opens the address stored under "pages.privacy", so a new page needs a setting of that
// form.
void SettingsDialog::OpenPage(const std::string& name) { Kits::Phone().OpenUrl(Settings::Get("pages." + name)); }

void SettingsDialog::OnFooterClick() {
  Kits::Phone().CopyText(Models().PlayerId());
  // The notice stays in the footer until the next Refresh writes the version back.
  footer->text = Models().configData.serverSuffix + " " + Models().PlayerId() + "\nCopied to buffer.";
}

}  // namespace Vostrel
