/*
 * Keeps the event's icon up to date: the rank on its cup, a label with a dot, and an animation for
 * chips and places won or lost. Two actions of the service drive it: ShowState draws the current
 * status, while OnRankMoved stores a move that PlayMove plays once the icon is active. ShowState
 * stands back while the animation runs, and the animation calls it at its end to catch up.
 */
#include "Features/ChipMaster/VSLChipmasterIconComponent.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Events/EventIcons.h"
#include "App/Screens/HUDManager.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Sum.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {

const Registered<VSLChipmasterIconComponent> registered;

constexpr float kTurnSeconds = 4;  // for the gain, the roll and the cup

}  // namespace

void VSLChipmasterIconComponent::Describe(Description<VSLChipmasterIconComponent>& d) {
  using T = VSLChipmasterIconComponent;
  d.Base<VSLBaseMono>().Injected<&T::_chipmasterService>().Methods<&T::OnCtaButtonClicked>();
  d.Fields<&T::icon, &T::rank, &T::cupAnimator, &T::chipGainLabel>();
}

void VSLChipmasterIconComponent::Init() {
  VSLBaseMono::Init();
  _chipmasterService->ResponseReceivedAction.Add(this, &VSLChipmasterIconComponent::ShowState);
  _chipmasterService->RankMoved.Add(this, &VSLChipmasterIconComponent::OnRankMoved);
  ShowState();
}

// Being hidden has ended the animation that was playing.
void VSLChipmasterIconComponent::OnEnabled() {
  if (!_chipmasterService) return;
  // The move goes first: if it starts the animation, ShowState leaves the old rank in place for
  // the roll.
  PlayMove();
  ShowState();
}

void VSLChipmasterIconComponent::ShowState() {
  const auto* status = _chipmasterService->Status();
  if (!status || _chipGainRankAnimation.IsRunning()) return;
  rank->Show(status->state == VSLChipmasterEventState::buy_in ? 0 : status->position);
  icon->SetText(status->HasPrize() ? "Collect!" : status->IsEventFinished() ? "Over" : "");
  icon->SetDot(status->HasPrize());
}

void VSLChipmasterIconComponent::OnRankMoved(std::int64_t gain, std::int32_t from, std::int32_t to) {
  if (gain == 0 && from == to) return;
  if (GetNode().Parent() == &World::Shelf()) return;  // the icon of the other screen
  // Moves that pile up become one: +500 from 9 to 7, then -200 from 7 to 8, play as +300 from 9 to
  // 8.
  _waitingMove = _waitingMove ? Move{Sum(_waitingMove->gain, gain), _waitingMove->from, to} : Move{gain, from, to};
  AskForTurn(GetNode(), kTurnSeconds);
  PlayMove();
}

void VSLChipmasterIconComponent::PlayMove() {
  if (!_waitingMove || !IsActiveAndEnabled()) return;
  const auto [gain, from, to] = *std::exchange(_waitingMove, std::nullopt);
  _chipGainRankAnimation.Stop();
  _chipGainRankAnimation = StartRoutine(PlayChipGainAnimationWithRank(gain, from, to));
}

Routine VSLChipmasterIconComponent::PlayChipGainAnimationWithRank(std::int64_t gain, std::int32_t from, std::int32_t to) {
  const auto settings = _chipmasterService->LocalSettings();
  if (!settings) co_return;
  if (from > 0) rank->Show(from);
  cupAnimator->Play(settings->AnimationIdle);
  if (gain != 0) {
    // The clamp is for INT64_MIN, whose absolute value doesn't fit in 64 bits.
    chipGainLabel->text = (gain < 0 ? settings->IconChipLosePrefix : settings->IconChipGainPrefix) +
                          TextHelper::CurrencyString(std::abs(std::max(gain, -INT64_MAX)), true, "", settings->DecimalPointsEarnedAmount);
    co_await PlayState(cupAnimator, settings->AnimationChipJumping);
  }
  // From rank 0 there is nothing to roll; the closing ShowState puts up the new rank. A smaller
  // number is the better place, so 9 to 7 plays the way up.
  if (from > 0 && from != to) {
    rank->Roll(from, to);
    co_await PlayState(cupAnimator, to < from ? settings->AnimationPositionUp : settings->AnimationPositionDown);
    co_await PlayState(cupAnimator, settings->AnimationTrophyAppear);
  }
  // ShowState does nothing while this handle counts as running, and it is called from within the
  // routine, so the handle must be cleared first.
  _chipGainRankAnimation = {};
  ShowState();
}

void VSLChipmasterIconComponent::OnCtaButtonClicked() {
  _chipmasterService->ShowChipmasterPopup();
  Impression(Hud().IsInsideGame() ? "table" : "lobby", "chipmaster_icon_active", "click");
}

}  // namespace Vostrel
