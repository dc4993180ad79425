#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"

namespace Vostrel {

// A row of the settings: a title, a button, or both. With a term it has that title in the player's language.
class SettingsRow : public Component {
 public:
  static void Describe(Description<SettingsRow>& d);

  void Initialize(const Callback<>& click);
  void Initialize(const std::string& titleText, const Callback<>& click = {});
  void OnEnabled() override;

 protected:
  std::string term;
  Ref<Text> title;
  Ref<Button> button;
};

using SettingsTitle = SettingsRow;
using SettingsLink = SettingsRow;
using SettingsButton = SettingsRow;
using SettingsAddPhone = SettingsRow;
using SettingsDeleteAccount = SettingsRow;

// With the flag of the player's country, if there is one.
class SettingsCountry : public SettingsRow {
 public:
  static void Describe(Description<SettingsCountry>& d);

  void Initialize(const std::string& titleText, const Callback<>& click = {});
  void UpdateCountry();

 private:
  Ref<Image> flagIcon;
};

// A switch that the phone remembers.
class SettingsToggle : public SettingsRow {
 public:
  static void Describe(Description<SettingsToggle>& d);

  void Initialize(const std::string& titleText, const std::string& settingId, bool isOn, const Callback<>& changed = {});
  void UpdateState(bool isOn) { toggle->SetOnWithoutNotify(isOn); }

 private:
  void OnToggleChanged(bool isOn);

  Ref<Toggle> toggle;
  std::string _settingId;
  Callback<> _changed;
};

}  // namespace Vostrel
