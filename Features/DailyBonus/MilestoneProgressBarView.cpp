/*
 * Draws the progress over all tiers as one bar, puts a gift at the end of each tier and answers
 * taps on the gifts. Initialize sets the fill to where it stood before this login and remembers
 * today's, so that a later Fill shows the gain. _icons and _tiers share one index from 0, which
 * the click handlers and OpenGift use, so Initialize has to run before them, and once.
 */
#include "Features/DailyBonus/MilestoneProgressBarView.h"

#include "App/Analytics/AnalyticsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Nodes.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Button.h"

namespace Vostrel {
namespace {

const Registered<MilestoneProgressBarView> registered;

constexpr float kToFill = 0.45f, kToEmpty = 0.6f;

}  // namespace

void MilestoneProgressBarView::Initialize(const DailyBonusSettings& settings) {
  const auto& status = settings.Status();
  _tiers = settings.DisplayTiers();
  // The status counts tiers from 1, the icons from 0.
  _tier = static_cast<std::size_t>(status.updated_tier) - 1;
  _today = settings.FetchLinearMilestoneFill(status.updated_tier, status.updated_day);
  const float before = settings.FetchLinearMilestoneFill(status.start_tier, status.start_day);
  // With a fill 40 high in a parent 1000 wide, an empty bar is 40 wide and a half-full one 520.
  fillRect->SetSize({WidthAt(before), fillRect->Size().y});

  if (const float seconds = settings.Metadata().gift_tooltip_autoclose; seconds > 0) tooltip->autoHideSeconds = seconds;

  // The template stays hidden, so each copy has to be turned on.
  milestoneIcon->SetActive(false);
  for (std::size_t i = 0; i < _tiers.size(); ++i) {
    Node& icon = milestoneIcon->Copy(milestoneIconContainer.Get());
    // With 4 tiers the gifts stand at 0.25, 0.5, 0.75 and 1, where the fill arrives when a tier is
    // complete.
    const float place = static_cast<float>(i + 1) / static_cast<float>(_tiers.size());
    VSLRectNodeExtensions::SetChildPositionHorizontalByPercentage(*milestoneIconContainer, icon, place, {});
    icon.SetActive(true);
    icon.Get<Animator>()->Play(EnumName(_tiers[i].state));
    // The index is captured by value, so each icon keeps its own tier after the loop.
    icon.Get<Button>()->onClick.Add(this, [this, i] { OnMilestoneClicked(i); });
    _icons.push_back(&icon);
  }
}

// The fill has round ends, so that it is never narrower than high.
float MilestoneProgressBarView::WidthAt(float part) const { return std::lerp(fillRect->Size().y, fillRect->Parent()->Size().x, part); }

Routine MilestoneProgressBarView::FillTo(float part, float seconds, Ease ease) {
  co_await Tween::Size(*fillRect, {WidthAt(part), fillRect->Size().y}, seconds).Ease(ease);
}

// OutBack runs a little past the target and settles back on it.
Routine MilestoneProgressBarView::Fill() { return FillTo(_today, kToFill, Ease::OutBack); }
Routine MilestoneProgressBarView::Empty() { return FillTo(0, kToEmpty, Ease::InOutQuad); }

Routine MilestoneProgressBarView::OpenGift(std::vector<VSLItemBaseData> rewards, Ref<Node> over) {
  const auto icon = _icons.at(_tier);
  Sound::Play(VSLSoundsEnum::GIFT);
  co_await AnimationUtilities::RunAnimationCoroutine(icon->Get<Animator>(), "Claim");
  const Ref effect = giftOpenEffect->GetNode().Copy(over.Get()).Get<DailyBonusGiftOpenEffectDisplay>();
  effect->Initialize(icon->Position(), std::move(rewards));
  // The effect reports its end through a callback; this wrapper lets the routine wait for it.
  const std::function<void(Callback<>)> open = [effect](Callback<> done) { effect->RunStartAnimation(done); };
  co_await AnimationUtilities::RunAnimationAndWaitForCompletion(open);
  // The routine doesn't wait for the end animation. The callback holds the effect by value and
  // destroys it when the animation is over.
  effect->RunEndAnimation([effect] { Destroy(&effect->GetNode()); });
}

void MilestoneProgressBarView::OnMilestoneClicked(std::size_t tier) {
  // Gifts of past tiers don't react, and a tap while the tooltip is opening or closing is dropped.
  if (_tiers[tier].state == MilestoneState::PreviouslyClaimed || tooltip->IsInTransition()) return;
  AnalyticsManager::LogTexts(VSLEventNames::daily_bonus_tooltip_opened,
                             {{VSLDataKey::progress, std::to_string(tier + 1)}, {VSLDataKey::status, EnumName(_tiers[tier].state)}});
  if (tooltip->IsPanelActive()) {
    tooltip->Hide(true);
    // A second tap on the same gift only closes the tooltip; a tap on another goes on to open it
    // there.
    if (_explained == tier) return;
  }
  _explained = tier;
  tooltip->Init(_tiers[tier].rewards);
  tooltip->TryShow();
  PutTooltipOver(*_icons[tier]);
}

// The bubble stays on the screen; its tip points at the gift all the same.
void MilestoneProgressBarView::PutTooltipOver(const Node& icon) {
  Node& bubble = tooltip->GetNode();
  // The new rewards can change the size of the bubble, which the next line reads.
  Layouts::RebuildNow(bubble);
  // A bubble 400 wide in a room of 1040 may move 320 to either side of the middle, and one wider
  // than the room stays in the middle. The middle is the parent's origin seen from this node: with
  // the node at x = 50 it is -50.
  const float room = std::max(0.f, (tooltipRoom - bubble.Size().x) / 2), middle = -GetNode().LocalPosition().x;
  bubble.SetLocalPosition({std::clamp(icon.LocalPosition().x, middle - room, middle + room), bubble.LocalPosition().y, 0});
  // Set last and by world position, so that the limits on the bubble don't shift the tip.
  tooltipTip->SetPosition({icon.Position().x, tooltipTip->Position().y, 0});
}

FIELDS_OF(Component, MilestoneProgressBarView, &T::milestoneIconContainer, &T::milestoneIcon, &T::fillRect, &T::fillEndPoint, &T::tooltip,
          &T::tooltipTip, &T::tooltipRoom, &T::giftOpenEffect)

}  // namespace Vostrel
