#include "App/Language/LanguagesManager.h"

#include "Core/Data/SettingsTables.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {

std::vector<std::string> LanguagesManager::Languages() {
  return Settings::Get("languages", std::vector<std::string>{"English"});
}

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

}  // namespace Vostrel
