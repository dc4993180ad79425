/*
 * Shows tips of two lines and moves on to the next with a fade at each touch. OnCreated copies the
 * tips from the lobby data and hides the node if none can be shown. ShowNextTip picks the index
 * and ReadTip splits the text; the index last shown is kept in the preferences and so carries over
 * to the next lobby.
 */
#include "Features/Lobby/TipsManager.h"

#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
namespace {

const Registered<TipItem, TipsManager> registered;

constexpr char SEPERATOR = ';';
constexpr float FADE_TIME = 0.3f;

}  // namespace

void TipItem::SetData(const std::string& top, const std::string& bottom) {
  topText->text = top;
  bottomText->text = bottom;
}

FIELDS_OF(Component, TipItem, &T::topText, &T::bottomText, &T::_canvasGroup)

void TipsManager::OnCreated() {
  if (const auto lobby = Models().lobbyData) tips = lobby->tips;
  if (tips.empty() || !ShowNextTip()) GetNode().SetActive(false);
}

void TipsManager::OnEnabled() {
  // SwitchTip turns touches off and fades the tip out. If the node is hidden meanwhile, this makes
  // it visible and touchable again.
  isTipPressable = true;
  tipItem->Fading().alpha = 1;
}

// Begins with the tip after the one shown last, and tries each once.
bool TipsManager::ShowNextTip() {
  const auto last = static_cast<std::size_t>(std::max(0, Preferences::GetInt(TIP_INDEX_KEY)));
  // Of 5 tips, 3 follows 2 and 0 follows 4. A stored index beyond a shorter list also leads to 0,
  // and the max above keeps a negative one from becoming huge.
  const std::size_t first = last + 1 < tips.size() ? last + 1 : 0;
  for (std::size_t tried = 0; tried < tips.size(); ++tried) {
    const std::size_t index = (first + tried) % tips.size();
    if (!ReadTip(index)) {
      VSLLogger::LogException("Failed to read tip at index " + std::to_string(index));
      continue;
    }
    Preferences::SetInt(TIP_INDEX_KEY, static_cast<std::int32_t>(index));
    return true;
  }
  VSLLogger::LogException("Failed to read all tips!");
  return false;
}

bool TipsManager::ReadTip(std::size_t index) {
  std::string term = tips[index];
  // The cast to unsigned char matters: toupper is undefined for negative values, which bytes
  // beyond ASCII can have.
  std::ranges::transform(term, term.begin(), [](unsigned char c) { return static_cast<char>(std::toupper(c)); });
  const auto translated = LanguagesManager::GetText(term);
  // A result equal to the term counts as no translation, and the tip is then shown in its own
  // spelling.
  const std::string& text = translated == term ? tips[index] : translated;
  const auto middle = text.find(SEPERATOR);
  if (middle == std::string::npos) return false;
  const auto rest = text.substr(middle + 1);
  // "Be patient;Fold weak hands;more" gives the first two parts. Without a second separator the
  // bottom line takes all the rest.
  tipItem->SetData(text.substr(0, middle), rest.substr(0, rest.find(SEPERATOR)));
  return true;
}

void TipsManager::OnPressed() {
  if (isTipPressable) StartRoutine(SwitchTip());
}

Routine TipsManager::SwitchTip() {
  isTipPressable = false;
  co_await Tween::Fade(tipItem->Fading(), 0, FADE_TIME);
  // The text changes while the tip is invisible. If no tip can be read the node is hidden, with
  // touches left off.
  if (!ShowNextTip()) co_return GetNode().SetActive(false);
  co_await Tween::Fade(tipItem->Fading(), 1, FADE_TIME);
  isTipPressable = true;
}

void TipsManager::Describe(Description<TipsManager>& d) {
  d.Base<Component>().Fields<&TipsManager::tipItem>().Methods<&TipsManager::OnPressed>();
}

}  // namespace Vostrel
