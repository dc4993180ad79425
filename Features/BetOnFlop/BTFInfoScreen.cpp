/*
 * Slides a panel of instructions between three anchors: closed, minimized and maximized.
 * Initialize fills the texts and puts the panel away; afterwards _infoScreenOpened decides which
 * calls have an effect, and SlideTo does the moving for all of them.
 */
#include "Features/BetOnFlop/BTFInfoScreen.h"

#include "Engine/UI/Text.h"

namespace Vostrel {
namespace {

const Registered<BTFInfoScreen> registered;

constexpr float SHOW_HIDE_ANIMATION_DURATION = 0.33f, kHeightChanges = 0.44f, kDelayBeforeOpening = 0.1f;

}  // namespace

void BTFInfoScreen::Describe(Description<BTFInfoScreen>& d) {
  using T = BTFInfoScreen;
  d.Base<Component>()
      .Fields<&T::informationScreen, &T::anchorClosed, &T::anchorMinimized, &T::anchorMaximized, &T::fullInfoButton, &T::quickInfoButton,
              &T::instructionElements>();
  d.Methods<&T::OpenInfoScreen, &T::CloseInfoScreen, &T::MaximizeInfoScreen, &T::MinimizeInfoScreen>();
}

void BTFInfoScreen::Initialize(const std::vector<std::string>& instructions) {
  for (std::size_t i = 0; i < instructionElements.size(); ++i) {
    // With three elements and two texts the third is hidden; texts beyond the last element aren't
    // shown.
    instructionElements[i]->SetActive(i < instructions.size());
    if (i < instructions.size()) instructionElements[i]->GetInChildren<Text>(Inactive::Included)->text = instructions[i];
  }
  _infoScreenOpened = false;
  // A slide still under way would otherwise move the panel off the closed anchor again.
  Tween::KillAll(*informationScreen);
  informationScreen->SetAnchoredPosition(anchorClosed->AnchoredPosition());
  informationScreen->SetActive(false);
}

void BTFInfoScreen::OpenInfoScreen() {
  // A second call while open changes nothing, so it can't pull a maximized panel back down.
  if (std::exchange(_infoScreenOpened, true)) return;
  informationScreen->SetActive(true);
  ShowHeightButton(false);
  SlideTo(*anchorMinimized, SHOW_HIDE_ANIMATION_DURATION).Ease(Ease::OutSine).Delay(kDelayBeforeOpening);
}

void BTFInfoScreen::CloseInfoScreen() {
  if (!std::exchange(_infoScreenOpened, false)) return;
  // Deactivated when the slide ends, so that the panel stays visible on its way out.
  SlideTo(*anchorClosed, SHOW_HIDE_ANIMATION_DURATION).Ease(Ease::InSine).OnComplete(this, [this] { informationScreen->SetActive(false); });
}

void BTFInfoScreen::SetHeight(bool isFull) {
  if (!_infoScreenOpened) return;
  ShowHeightButton(isFull);
  SlideTo(isFull ? *anchorMaximized : *anchorMinimized, kHeightChanges).Ease(Ease::InBack);
}

void BTFInfoScreen::ShowHeightButton(bool isFull) {
  // The button shown is the one that leads to the other height.
  fullInfoButton->SetActive(!isFull);
  quickInfoButton->SetActive(isFull);
}

Tween BTFInfoScreen::SlideTo(const Node& anchor, float seconds) {
  // Ends the previous slide first, so two never pull at the panel together; the new one starts
  // from wherever it stands.
  Tween::KillAll(*informationScreen);
  return Tween::Move(*informationScreen, anchor.AnchoredPosition(), seconds);
}

}  // namespace Vostrel
