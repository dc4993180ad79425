#include "Features/Missions/SeasonProgressHeader.h"

#include "App/Screens/HUDManager.h"
#include "App/SoundsManager.h"
#include "Core/Helpers/Times.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<SeasonProgressHeader> registered;

}  // namespace

void SeasonProgressHeader::Describe(Description<SeasonProgressHeader>& d) {
  using T = SeasonProgressHeader;
  d.Base<VSLBaseMono>().Injected<&T::_seasonPassService>();
  d.Fields<&T::_seasonMilestoneIndicator, &T::_progressBarImage, &T::_progressBarText, &T::_seasonPassTimer,
           &T::seasonPassCollectTarget, &T::purchasePassButton, &T::standardBar, &T::premiumBar, &T::tokensFlight,
           &T::secondsToFill, &T::formatForTokenAmount>();
}

void SeasonProgressHeader::Init() {
  VSLBaseMono::Init();
  GetNode().SetActive(_seasonPassService && _seasonPassService->IsEnabled());
  if (!GetNode().IsActive()) return;
  _seasonPassService->OnSeasonPassTimerUpdate.AddOnce(this, &SeasonProgressHeader::ShowTime);
  const auto& season = *_seasonPassService;
  const auto last = season.GetMilestoneCount() - 1;
  _shownMilestone = season.GetCurrentMilestoneIndex();
  _required = season.GetMilestoneRequiredTokens(_shownMilestone);
  _seasonMilestoneIndicator->Init(std::clamp(_shownMilestone, 0, std::max(last, 0)));
  _seasonMilestoneIndicator->SetLastIndicator(_shownMilestone > last);
  _seasonMilestoneIndicator->SetReachedIndicator(false);
  RefreshPass();
  Show(season.GetSeasonTokenBalance());
}

void SeasonProgressHeader::RefreshPass() {
  const bool hasPass = _seasonPassService->HasPass();
  purchasePassButton->SetActive(!hasPass);
  _progressBarImage->sprite = hasPass ? premiumBar : standardBar;
  _seasonMilestoneIndicator->SetIndicatorState(hasPass);
}

void SeasonProgressHeader::Show(std::int64_t tokens) {
  _shownTokens = std::clamp<std::int64_t>(tokens, 0, std::max<std::int64_t>(_required, 0));
  _progressBarImage->fillAmount = _required > 0 ? static_cast<float>(_shownTokens) / static_cast<float>(_required) : 0;
  _progressBarText->text = Format(formatForTokenAmount, _shownTokens, _required);
}

void SeasonProgressHeader::ShowTime(std::int64_t secondsLeft) {
  _seasonPassTimer->SetText(VSLGeneralUtils::GetTimeFormattedText(secondsLeft));
}

// ---- After a mission was collected

Task<> SeasonProgressHeader::Receive(std::int64_t tokens, Vector3 from) {
  const TaskSource<> landed;
  Hud().RewardCurrency(VSLCurrency::season_pass, tokens,
                       {.duration = 0, .start = from, .end = seasonPassCollectTarget->Position(), .movementData = tokensFlight,
                        .updateCurrencyModel = false},
                       [landed] { landed.Complete(); });
  return landed.Get();
}

Routine SeasonProgressHeader::CatchUp() {
  if (!GetNode().IsActiveInHierarchy()) co_return;
  const auto& season = _seasonPassService;
  while (_shownMilestone < season->GetCurrentMilestoneIndex()) {
    co_await FillTo(_required);
    ++_shownMilestone;
    const auto last = season->GetMilestoneCount() - 1;
    SoundsManager::Instance()->PlayOneSound("Win");
    co_await _seasonMilestoneIndicator->TurnTo(std::min(_shownMilestone, std::max(last, 0)), _shownMilestone > last);
    _required = season->GetMilestoneRequiredTokens(_shownMilestone);
    Show(0);
  }
  co_await FillTo(season->GetSeasonTokenBalance());
}

Routine SeasonProgressHeader::FillTo(std::int64_t tokens) {
  if (tokens == _shownTokens) co_return;
  const auto filling = Tween::Value(_shownTokens, tokens, secondsToFill, [this](std::int64_t now) { Show(now); })
                           .Ease(Ease::OutCubic)
                           .Target(*this);
  co_await filling;
  Show(tokens);
}

}  // namespace Vostrel
