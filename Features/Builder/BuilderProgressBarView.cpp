/*
 * Shows how far one chapter is built and hands taps on through OnClicked and OnSkipped. Show sets
 * all values at once, while FillTo moves the bar to a new count. No chapter is kept, so what is on
 * screen lasts until the next call.
 */
#include "Features/Builder/BuilderProgressBarView.h"

#include "App/Analytics/AnalyticsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/Numbers.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<BuilderProgressBarView> registered;

}  // namespace

void BuilderProgressBarView::Show(const ChapterModel& chapter) {
  const auto built = static_cast<std::int32_t>(chapter.BuiltItems.size()), all = chapter.ItemsCount();
  _chapterIconText->text = std::to_string(chapter.Number);
  _arenaHeader->text = chapter.ArenaName;
  _progressText->text = Format("{0}/{1}", built, all);
  _slider->fillAmount = VSLGeneralUtils::PartOf(built, all);
  UpdateRedDot(chapter.GetCurrentPurchasableItemsCount());
}

void BuilderProgressBarView::UpdateRedDot(std::int32_t count) {
  _redDot->SetActive(count > 0);
  _numberText->text = std::to_string(count);
}

Routine BuilderProgressBarView::FillTo(std::int32_t current, std::int32_t maximum) {
  // The new number of affordable items isn't known here, so the dot stays hidden until Show or
  // UpdateRedDot is called again.
  UpdateRedDot(0);
  _animator->SetTrigger("Play");
  // The text jumps to the final count at once; only the bar takes _duration to follow.
  _progressText->text = Format("{0}/{1}", current, maximum);
  co_await Tween::Fill(*_slider, VSLGeneralUtils::PartOf(current, maximum), _duration).Ease(Ease::OutCubic);
}

void BuilderProgressBarView::SetFTUEEnabled(bool isEnabled, const std::string& text) {
  _ftue->SetActive(isEnabled);
  if (isEnabled) _ftueText->text = text;
}

void BuilderProgressBarView::Click() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  // The hint is hidden before OnClicked runs, so a listener may switch it on again.
  SetFTUEEnabled(false);
  Impression("builder", "open_arena_book", "click");
  OnClicked.SafeInvoke();
}

void BuilderProgressBarView::Skip() {
  SetFTUEEnabled(false);
  OnSkipped.SafeInvoke();
}

void BuilderProgressBarView::Describe(Description<BuilderProgressBarView>& d) {
  using T = BuilderProgressBarView;
  d.Base<Component>()
      .Fields<&T::_chapterIconText, &T::_arenaHeader, &T::_progressText, &T::_numberText, &T::_ftueText, &T::_slider, &T::_trolleyAPoint,
              &T::_redDot, &T::_ftue, &T::_animator, &T::_duration>();
  d.Methods<&T::Click, &T::Skip>();
}

}  // namespace Vostrel
