/*
 * Looks a term up by its enum name in the English texts, and gives that name back when asset or
 * entry is missing.
 */
#include "Dravik/Scripts/LanguagesManager.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

std::string LanguagesManager::GetText(LocalizationEnum term) {
  const auto name = EnumName(term);
  const auto* texts = Assets::Load<TextAsset>("Languages/English");
  if (!texts) return name;
  const Json all = ParseJson(texts->text);
  const auto* text = all.as_object().if_contains(name);
  return text ? std::string(text->as_string()) : name;
}

}  // namespace Vostrel
