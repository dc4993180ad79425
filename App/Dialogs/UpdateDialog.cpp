/*
 * Asks the player to update and opens the store link on a tap. A flag read in Initialize decides
 * whether the way out is offered and whether impressions are reported; OnUpdateClick reads it
 * again later.
 */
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

}  // namespace

FIELDS_OF(VSLBaseDialog, UpdateDialog, &T::updateNowButton, &T::updateButton, &T::notNow)

void UpdateDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  const auto* isForced = data.As<bool>();
  // Missing data, or data that isn't a bool, makes the update optional, so the notNow button
  // stays.
  _isForcedUpdate = isForced && *isForced;
  notNow->GetNode().SetActive(!_isForcedUpdate);
  for (const auto& button : {updateNowButton, updateButton}) button->onClick.AddOnce(this, &UpdateDialog::OnUpdateClick);
  if (_isForcedUpdate) Impression("system_popup", "force_update");
}

void UpdateDialog::Clear() {
  VSLBaseDialog::Clear();
  // Takes off what Initialize added to both buttons.
  for (const auto& button : {updateNowButton, updateButton}) button->onClick.RemoveAllListeners();
}

void UpdateDialog::OnUpdateClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  Kits::Phone().OpenUrl(GlobalEnumSettings::Instance().GetUpdateVersionLink());
  if (_isForcedUpdate) Impression("system_popup", "force_update", "update");
}

}  // namespace Vostrel
