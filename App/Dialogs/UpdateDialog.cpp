#include "App/Dialogs/UpdateDialog.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Boot/GlobalEnumSettings.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<UpdateDialog> registered;

void LogForcedUpdate(const std::string& eventType, const std::string& action = {}) {
  AnalyticsManager::Texts about{{VSLDataKey::feature_name, "system_popup"},
                                {VSLDataKey::event_type, eventType},
                                {VSLDataKey::impression_name, "force_update"}};
  if (!action.empty()) about.emplace_back(VSLDataKey::action, action);
  AnalyticsManager::LogTexts(VSLEventNames::impression, about);
}

}  // namespace

FIELDS_OF(VSLBaseDialog, UpdateDialog, &T::updateNowButton, &T::updateButton, &T::notNow)

void UpdateDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  const auto* isForced = data.As<bool>();
  _isForcedUpdate = isForced && *isForced;
  notNow->GetNode().SetActive(!_isForcedUpdate);
  for (const auto& button : {updateNowButton, updateButton}) button->onClick.AddOnce(this, &UpdateDialog::OnUpdateClick);
  if (_isForcedUpdate) LogForcedUpdate("impression_view");
}

void UpdateDialog::Clear() {
  VSLBaseDialog::Clear();
  for (const auto& button : {updateNowButton, updateButton}) button->onClick.RemoveAllListeners();
}

void UpdateDialog::OnUpdateClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  Kits::Phone().OpenUrl(GlobalEnumSettings::Instance().GetUpdateVersionLink());
  if (_isForcedUpdate) LogForcedUpdate("impression_action", "update");
}

}  // namespace Vostrel
