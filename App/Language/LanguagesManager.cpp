/*
 * Looks a term up in the table of the chosen language, and gives back the term itself when the
 * table or the entry is absent. Texts with parameters go through the same lookup first and then
 * have their braces filled from left to right.
 */
#include "App/Language/LanguagesManager.h"

#include "Core/Data/SettingsTables.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {

std::vector<std::string> LanguagesManager::Languages() { return Settings::Get("languages", std::vector<std::string>{"English"}); }

void LanguagesManager::SetLang(std::int32_t index) {
  if (index >= 0 && index < std::ssize(Languages())) _curLangIndex = index;
}

std::string LanguagesManager::GetText(const std::string& term) {
  const auto language = Languages().at(static_cast<std::size_t>(_curLangIndex));
  const auto* texts = Assets::Load<SerializedDictionaryStringToString>("Languages/" + language);
  if (!texts) return term;
  const auto found = texts->data.find(term);
  return found == texts->data.end() ? term : found->second;
}

std::string LanguagesManager::GetText(LocalizationEnum term, const Parameters& parameters) {
  const auto text = GetText(term);
  std::string filled;
  for (std::size_t at = 0; at < text.size();) {
    // A value already put in isn't searched again, so braces inside it stay. With the parameter
    // NAME set to Bob, "Hi {NAME}" copies three characters, skips six and gives "Hi Bob".
    const auto* found = static_cast<const Parameters::value_type*>(nullptr);
    for (const auto& parameter : parameters) {
      if (text.compare(at, parameter.first.size() + 2, "{" + std::string(parameter.first) + "}") == 0) found = &parameter;
    }
    if (found) filled += found->second;
    else filled += text[at];
    at += found ? found->first.size() + 2 : 1;
  }
  return filled;
}

}  // namespace Vostrel
