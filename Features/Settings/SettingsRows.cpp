/*
 * Implements the rows of the settings: SettingsRow takes care of title and click, SettingsCountry
 * adds a flag and SettingsToggle a switch tied to a setting id. A switch sends its new state to
 * Models() and then runs the callback given at Initialize.
 */
#include "Features/Settings/SettingsRows.h"

#include "App/Boot/GeoManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<SettingsRow, SettingsCountry, SettingsToggle> registered;

}  // namespace

void SettingsRow::Describe(Description<SettingsRow>& d) {
  // Title and button may be absent from a row, which is why the methods below test them first.
  const FieldMarks optional{.optional = true};
  d.Base<Component>().Fields<&SettingsRow::term>();
  d.Field<&SettingsRow::title>(optional).Field<&SettingsRow::button>(optional);
}

void SettingsRow::OnEnabled() {
  if (title && !term.empty()) title->text = LanguagesManager::GetText(term);
}

void SettingsRow::Initialize(const Callback<>& click) {
  if (button) button->onClick.Callback<>::Add(click);
}

void SettingsRow::Initialize(const std::string& titleText, const Callback<>& click) {
  if (title) title->text = titleText;
  Initialize(click);
}

FIELDS_OF(SettingsRow, SettingsCountry, &T::flagIcon)

void SettingsCountry::Initialize(const std::string& titleText, const Callback<>& click) {
  SettingsRow::Initialize(titleText, click);
  UpdateCountry();
}

void SettingsCountry::UpdateCountry() {
  flagIcon->sprite = GeoManager::Instance()->countryFlag;
  // With no flag the image is disabled rather than drawn empty.
  flagIcon->SetEnabled(bool(flagIcon->sprite));
}

void SettingsToggle::Describe(Description<SettingsToggle>& d) { d.Base<SettingsRow>().Fields<&SettingsToggle::toggle>(); }

void SettingsToggle::Initialize(const std::string& titleText, const std::string& settingId, bool isOn, const Callback<>& changed) {
  SettingsRow::Initialize(titleText);
  _settingId = settingId;
  _changed = changed;
  // Set without notifying, so opening the page neither plays a click nor stores anything.
  UpdateState(isOn);
  toggle->onValueChanged.AddOnce(this, &SettingsToggle::OnToggleChanged);
}

void SettingsToggle::OnToggleChanged(bool isOn) {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  // Handed over before _changed runs, so that a callback reading the settings finds the new state.
  Models().SetAppSettingsToggleData(_settingId, isOn);
  _changed.SafeInvoke();
}

}  // namespace Vostrel
