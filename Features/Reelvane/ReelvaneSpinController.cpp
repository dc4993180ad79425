/*
 * Moves the reels from the start of a spin to the cards they stop on. StartSpin runs a routine
 * that sets the reels turning and waits until SetSpinResult has brought cards; then it stops them
 * in order and calls onSpinComplete. StopSpinSequenceImmediate takes a short cut to the same end.
 */
#include "Features/Reelvane/ReelvaneSpinController.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Sound/Sound.h"
#include "Features/Reelvane/SlotSettings.h"

namespace Vostrel {
namespace {

const Registered<ReelvaneReelView, ReelvaneSpinController> registered;

constexpr std::string_view kIdle = "reelvane_idle", kStart = "reelvane_start_spin", kStop = "reelvane_stop_spin";

}  // namespace

// ---- A reel

void ReelvaneReelView::Describe(Description<ReelvaneReelView>& d) {
  using T = ReelvaneReelView;
  d.Base<Component>().Fields<&T::animator, &T::card, &T::shade, &T::glow>();
}

void ReelvaneReelView::StartAnimation() {
  isSpinning = true;
  animator->Play(kStart, 0);
}

float ReelvaneReelView::StopAnimation(const std::string& code) {
  SetCard(code);
  // A reel that already stands just shows its card in the idle pose and adds no waiting time.
  const bool wasSpinning = std::exchange(isSpinning, false);
  animator->Play(wasSpinning ? kStop : kIdle, 0);
  return wasSpinning ? animator->ClipLength(kStop) : 0;
}

// ---- All reels

void ReelvaneSpinController::Describe(Description<ReelvaneSpinController>& d) {
  d.Base<Component>().Fields<&ReelvaneSpinController::reels>();
}

void ReelvaneSpinController::Init() {
  _sequence.Stop();
  _spinResult.clear();
  const auto cards = CardsToStopOn();
  for (std::size_t i = 0; i < reels.size(); ++i) reels[i]->StopAnimation(cards[i]);
  ShowHighlighted({});
}

void ReelvaneSpinController::StartSpin() {
  _sequence.Stop();
  // A result left from before would end the wait in Spin at once.
  _spinResult.clear();
  _sequence = StartRoutine(Spin());
}

Routine ReelvaneSpinController::Spin() {
  // A copy, as new settings may replace the shared ones while the routine waits.
  const auto settings = SlotSettings::Config().metadata;
  const auto count = static_cast<float>(reels.size());
  for (const auto& reel : reels) {
    reel->StartAnimation();
    // The delay is shared out: 1 second over 5 reels starts them 0.2 seconds apart.
    co_await Seconds(settings.slot_pre_animation_delay / count);
  }
  while (_spinResult.empty()) co_await NextFrame();
  const auto cards = CardsToStopOn();
  float lasts = 0;
  for (std::size_t i = 0; i < reels.size(); ++i) {
    co_await Seconds(settings.spin_length / count);
    lasts = reels[i]->StopAnimation(cards[i]);
    Engine::Sound::Play(VSLSoundsEnum::DRAWING_CARD_04);
  }
  // Waits for the last reel's stopping clip, so that the end isn't announced while it still moves.
  co_await Seconds(lasts);
  Complete();
}

void ReelvaneSpinController::StopSpinSequenceImmediate() {
  // The routine has to end first, or it would go on and complete the spin a second time.
  _sequence.Stop();
  const auto cards = CardsToStopOn();
  for (std::size_t i = 0; i < reels.size(); ++i) reels[i]->StopAnimation(cards[i]);
  Complete();
}

void ReelvaneSpinController::Complete() {
  // Cleared before the callback, so that a result set by a listener isn't wiped.
  _spinResult.clear();
  onSpinComplete.SafeInvoke();
}

std::vector<std::string> ReelvaneSpinController::CardsToStopOn() const {
  // Surplus cards do no harm, as callers read one per reel. With too few, say 3 for 5 reels,
  // random cards replace the whole hand.
  if (_spinResult.size() >= reels.size()) return _spinResult;
  if (!_spinResult.empty()) VSLLogger::LogError(Format("A spin of {0} cards for {1} reels", _spinResult.size(), reels.size()));
  return CardBuilderBase::GetRandomCards(reels.size());
}

void ReelvaneSpinController::ShowHighlighted(const std::vector<std::size_t>& lit) {
  for (std::size_t i = 0; i < reels.size(); ++i) {
    const bool isLit = std::ranges::find(lit, i) != lit.end();
    reels[i]->ShowShade(!lit.empty() && !isLit);
    reels[i]->ShowGlow(isLit);
  }
}

}  // namespace Vostrel
