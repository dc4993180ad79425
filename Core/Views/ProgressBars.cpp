/*
 * Draws two kinds of progress bar. SimpleProgressBar fills an image, moves an icon along with the
 * end of the fill and can animate both over time. Its routines prepare the percent text and the
 * dots separately, and OnUpdate joins them on the screen; a further routine changes the tips if
 * there are messages. ProgressBar slides an image of a given width instead.
 */
#include "Core/Views/ProgressBars.h"

#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

const Registered<SimpleProgressBar, ProgressBar> registered;

constexpr float _messageDelay = 3, _fadeDuration = 0.5f;
constexpr std::size_t _dotsMaxCount = 3;

}  // namespace

void SimpleProgressBar::Describe(Description<SimpleProgressBar>& d) {
  using T = SimpleProgressBar;
  d.Base<Component>().Fields<&T::imageBG, &T::imageProgress, &T::iconProgress, &T::text, &T::iconProgressOffset>();
  d.Optional<&T::messages, &T::messagesText>();
}

// Worked out once, as SetProgress sets the icon's position again and again and would otherwise add
// the vertical offset each time.
void SimpleProgressBar::OnCreated() { _iconY = iconProgress->GetNode().AnchoredPosition().y + iconProgressOffset.y; }

void SimpleProgressBar::SetProgress(float progress) {
  progress = std::clamp(progress, 0.f, 1.f);
  imageProgress->fillAmount = progress;
  // For an image 400 wide, progress 0.5 puts the end at 200; a horizontal offset of -10 then
  // places the icon at 190.
  const float end = progress * imageProgress->GetNode().Size().x;
  iconProgress->GetNode().SetAnchoredPosition({end + iconProgressOffset.x, _iconY});
}

void SimpleProgressBar::SetVisible(bool visible) {
  for (Graphic* part : {static_cast<Graphic*>(imageProgress.Get()), static_cast<Graphic*>(iconProgress.Get()),
                        static_cast<Graphic*>(text.Get()), static_cast<Graphic*>(imageBG.Get())}) {
    part->SetEnabled(visible);
  }
}

void SimpleProgressBar::SetProgressTextAndPercent(std::string_view baseText, float fraction) {
  // Rounded down, so 0.999 still reads 99% and 100% does not appear early.
  _fullText = std::string(baseText) + std::to_string(static_cast<int>(std::floor(fraction * 100))) + "%";
}

void SimpleProgressBar::StartProgressRoutine(float from, float to, float duration, std::optional<std::string> baseText) {
  // Two routines at once would both set the fill and the text, so the earlier one has to stop
  // first.
  StopProgressRoutine();
  _progressRoutine = StartRoutine(AnimateProgress(from, to, duration, std::move(baseText)));
}

Routine SimpleProgressBar::AnimateProgress(float from, float to, float duration, std::optional<std::string> baseText) {
  co_await NextFrame();
  const double start = Clock::Time();
  if (std::abs(from) < 0.001f) text->SetEnabled(false);  // an empty bar shows no number
  // A duration of zero skips the loop, and with it the division, and goes straight to the final
  // value.
  for (double elapsed = 0; elapsed < duration; elapsed = Clock::Time() - start) {
    const float value = std::lerp(from, to, static_cast<float>(elapsed / duration));
    if (std::abs(value) >= 0.01f) text->SetEnabled(true);
    SetProgress(value);
    if (baseText) SetProgressTextAndPercent(*baseText, value);
    co_await NextFrame();
  }
  // The last pass of the loop falls short of the full duration, so the end value is set here
  // exactly.
  SetProgress(to);
  text->SetEnabled(true);
  if (baseText) SetProgressTextAndPercent(*baseText, Progress());
}

void SimpleProgressBar::SetDotsAnimationActive(bool active, float interval) {
  _dotsRoutine.Stop();
  if (active) _dotsRoutine = StartRoutine(AnimateDots(interval));
}

Routine SimpleProgressBar::AnimateDots(float interval) {
  co_await NextFrame();
  // The count goes 1, 2, 3 and back to 1, as 3 % 3 + 1 is 1.
  for (std::size_t count = 1;; count = count % _dotsMaxCount + 1) {
    _dots.assign(count, '.');
    co_await Seconds(interval);
  }
}

void SimpleProgressBar::OnUpdate() {
  const auto shown = _fullText + _dots;
  // Compared first, so that the text is not set anew in frames where nothing has changed.
  if (text->text != shown) text->text = shown;
}

void SimpleProgressBar::OnStart() {
  if (!messagesText) return;
  const bool hasMessages = messages && !messages->dataDictionary.empty();
  messagesText->SetEnabled(hasMessages);
  if (!hasMessages) return;
  messagesText->text = messages->FetchRandomMessageData().MessageBody;
  StartRoutine(ChangeTips());
}

Routine SimpleProgressBar::ChangeTips() {
  for (;; co_await Seconds(_messageDelay)) {
    // With fewer than two messages the search below might never find a different one. The wait in
    // the loop's head still runs after this, so messages added later are noticed.
    if (messages->dataDictionary.size() < 2) continue;
    std::string next;
    while ((next = messages->FetchRandomMessageData().MessageBody) == messagesText->text) co_await NextFrame();
    co_await Tween::Fade(*messagesText, 0, _fadeDuration);
    messagesText->text = std::move(next);
    co_await Tween::Fade(*messagesText, 1, _fadeDuration);
  }
}

FIELDS_OF(Component, ProgressBar, &T::progressImage, &T::progressBarWidth)

void ProgressBar::SetFillAmount(float amount) {
  _fillAmount = std::clamp(amount, 0.f, 1.f);
  const float y = progressImage->AnchoredPosition().y;
  // At a width of 200, an amount of 0.25 gives x = -150 and a full bar gives 0; the height is
  // kept.
  progressImage->SetAnchoredPosition({progressBarWidth * (_fillAmount - 1), y});
}

}  // namespace Vostrel
