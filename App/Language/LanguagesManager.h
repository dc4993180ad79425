#pragma once

#include "App/Language/LocalizationEnum.h"

namespace Vostrel {

// The game's texts in the player's language. Each of the setting "languages" has a file in Assets/Resources/Languages.
class LanguagesManager {
 public:
  // The term itself where there is no text.
  static std::string GetText(const std::string& term);
  static std::string GetText(LocalizationEnum term) { return GetText(EnumName(term)); }
  // Values for the names in a text's braces: {PLAYER_NAME}.
  using Parameters = std::vector<std::pair<std::string_view, std::string>>;
  static std::string GetText(LocalizationEnum term, const Parameters& parameters);

  static std::vector<std::string> Languages();
  static std::int32_t CurLangIndex() { return _curLangIndex; }
  static void SetLang(std::int32_t index);  // one that isn't there changes nothing

 private:
  static inline std::int32_t _curLangIndex = 0;
};

}  // namespace Vostrel
