/*
 * Shows one of two connect buttons, Facebook or contacts, and gives both the same click callback;
 * the Facebook variant also gets its bonus text.
 */
#include "Features/Settings/SettingsSocial.h"

#include "App/Session/ModelsManager.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/UI/Text.h"

namespace Vostrel {
namespace {
const Registered<SettingsSocial> registered;
}

FIELDS_OF(Component, SettingsSocial, &T::facebookButton, &T::contactsButton, &T::facebook, &T::contacts, &T::bonusLabel)

void SettingsSocial::Initialize(bool isFacebook, const Callback<>& call) {
  facebook->SetActive(isFacebook);
  contacts->SetActive(!isFacebook);
  for (const auto& button : {facebookButton, contactsButton}) {
    // Cleared first, so a repeated Initialize doesn't stack up callbacks.
    button->onClick.RemoveAllListeners();
    button->onClick.Callback<>::Add(call);
  }
  if (!isFacebook) return;
  // The label is found even while it is inactive.
  auto* label = bonusLabel->GetInChildren<Text>(Inactive::Included);
  if (label) label->text = TextHelper::CurrencyString(Models().configData.facebookBonus) + " MORE";
}

}  // namespace Vostrel
