/*
 * Keeps the client's copy of the lucky and the golden wheel and counts down to the next free spin.
 * Server answers come in through the Create and Update methods, and the lucky ones restart a
 * routine that asks for the wheel again when the wait is over. The wait is held as a moment on the
 * server's clock, from which the countdown, the reminder on going away and the check after a
 * reconnect work out what is left.
 */
#include "Features/Wheels/WheelsModel.h"

#include "App/AppManager.h"
#include "App/Notifications/VSLLocalNotificationManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/Random.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {

void WheelsModel::Describe(Description<WheelsModel>& d) { d.Base<VSLSingleton<WheelsModel>>(); }

namespace {

struct LuckyText {
  const char *title, *text;
};
constexpr std::array luckyTexts{
    LuckyText{"🔥Day to get CHIPS?", "{Name} Tap to collect 💸 now and INVITE YOUR BFF TO TABLE"},
    LuckyText{"", "😎{Name} GET YOUR Lucky BONUS and hit your friends at the table NOW!"},
    LuckyText{"🚨{Name}, hurry up", "Claim your💰 and kick some butts today! 😜"},
    LuckyText{"🏆{Name} today is your lucky day!", "Some 😇send you 🎁Free Chips🎁 Collect it now before it's disappear like a 👻"},
    LuckyText{"🚆Train of FREE CHIPS is here!", "{Name} Hop on and grab FREE CHIPS💸to hit the tables NOW🔥"},
    LuckyText{"", "💰🎁{Name}, YOUR SPIN IS READY. Claim your FREE CHIP NOW!🎁💰"},
    LuckyText{"🧞\u200d Your bonus Spin is ready ", "Claim it NOW! Hit your friends at the tables 🤑"}};

std::string WithName(std::string text, const std::string& name) {
  constexpr std::string_view placeholder = "{Name}";
  // The search goes on behind the inserted name, so a name that itself contains the placeholder
  // can't keep the loop going forever.
  for (auto at = text.find(placeholder); at != text.npos; at = text.find(placeholder, at + name.size())) {
    text.replace(at, placeholder.size(), name);
  }
  return text;
}

void SetSpins(std::int64_t amount) { VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::spins, amount); }

}  // namespace

void WheelsModel::Init() {
  World::SurviveScenes(GetNode());
  Models().LoggedOut.Add(this, &WheelsModel::Forget);
  // Logging out is handled even without the events service, as its listener is added before this
  // check.
  if (!EventsService) return;
  EventsService->AddEventListener(this, &WheelsModel::OnAway);
  EventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &WheelsModel::OnReconnected);
}

void WheelsModel::Forget() {
  // Left running, the countdown would still send GET_WHEEL after the logout.
  ClearLuckyWheelCounter();
  luckyWheelData.reset();
  GoldenWheelModel.reset();
}

void WheelsModel::CreateLuckyWheelData(const WheelData& wheel) {
  auto model = std::make_shared<LuckyWheelModel>();
  model->spinDuration = wheel.spinDuration;
  model->timeout = wheel.timeout;
  model->enabled = wheel.enabled;
  model->spinsMultipliers = wheel.spinsMultipliers;
  model->slices = wheel.slices;
  // The new model replaces the old one whole, so a prize already won has to be carried over or a
  // refresh would lose it.
  if (luckyWheelData) model->winData = luckyWheelData->winData;
  luckyWheelData = std::move(model);
  // Writes into luckyWheelData and reads its enabled flag, so the new model must be in place by
  // now.
  SetNextFreeSpin(wheel.nextSpin);
  SetSpins(wheel.spins);  // last, as who hears of it shows the time to the next
}

void WheelsModel::UpdateWheelData(const SpinWheelResponse::SpinData& spin) {
  // A spin's answer may come before any wheel data; the model then holds only what the spin tells.
  if (!luckyWheelData) luckyWheelData = std::make_shared<LuckyWheelModel>();
  luckyWheelData->winData = spin;
  luckyWheelData->spinsMultipliers = spin.spinsMultipliers;
  Preferences::SetInt("golden_first_daily_spin", spin.isFirstDailySpin);
  SetNextFreeSpin(spin.nextSpin);
  SetSpins(spin.extraSpins);
}

void WheelsModel::CreateGoldenWheelData(const GoldenWheelResponse& response) {
  GoldenWheelModel = std::make_shared<Vostrel::GoldenWheelModel>();
  GoldenWheelModel->cashier = response.wheel_data.cashier;
  GoldenWheelModel->goldenMultiplier = response.wheel_data.goldenMultiplier;
  GoldenWheelModel->slices = response.wheel_data.slices;
}

void WheelsModel::UpdateGoldenWheelData(const WheelWinData& spin) {
  if (!GoldenWheelModel) GoldenWheelModel = std::make_shared<Vostrel::GoldenWheelModel>();
  GoldenWheelModel->winData = spin;
  // A golden spin doesn't put off the free one.
  const bool hasLuckyWin = luckyWheelData && luckyWheelData->winData;
  GoldenWheelModel->nextSpin = hasLuckyWin ? luckyWheelData->winData->nextSpin : spin.nextSpin;
}

// ---- The next free spin

void WheelsModel::SetNextFreeSpin(std::int64_t seconds) {
  constexpr std::int64_t kLongestWait = 10'000 * 24 * 3600LL;  // an absurd number would overflow
  // A negative wait counts as 0, a spin that is due now.
  luckyWheelData->nextSpin = std::clamp<std::int64_t>(seconds, 0, kLongestWait);
  _freeSpinAt = ServerTimeService::CurrentServerTime() + luckyWheelData->nextSpin * 1000;
  RestartLuckyWheelCounter();
}

std::int64_t WheelsModel::SecondsToFreeSpin() const {
  const auto left = _freeSpinAt - ServerTimeService::CurrentServerTime();
  // Rounds to the nearest second: 1499 ms left give 1, 1500 give 2 and 499 give 0, so the
  // countdown may end up to half a second early.
  return std::max<std::int64_t>(0, (left + 500) / 1000);
}

void WheelsModel::RestartLuckyWheelCounter() {
  ClearLuckyWheelCounter();
  // With no wait the routine would send GET_WHEEL at once, and an answer that again says 0 would
  // start it anew, without end.
  if (luckyWheelData->nextSpin < 1 || !luckyWheelData->enabled) return;
  _luckyWheelCounter = StartRoutine(LuckyWheelCounter());
}

// Sleeps a minute at most and then looks at the server's clock again, so a change of that clock is
// noticed on the way. With 150 seconds left it waits about 60, 60 and 30.
Routine WheelsModel::LuckyWheelCounter() {
  while (SecondsToFreeSpin() > 0) co_await RealSeconds(std::min<double>(60, static_cast<double>(SecondsToFreeSpin())));
  AppManager::Instance()->Send(VSLNetworkEnum::GET_WHEEL);
}

void WheelsModel::SetLuckyWheelNotification() const {
  const auto seconds = SecondsToFreeSpin();
  // A spin that is already due needs no reminder, and without a player model there is no name to
  // put in.
  if (seconds < 1 || !Models().playerModel) return;
  VSLLogger::Log("SetLuckyWheelNotification Next spin in: " + std::to_string(seconds));
  const auto name = TextHelper::FirstName(Models().playerModel->playerDisplay);
  const auto& [title, text] = VSLCollectionsExtensions::GetRandom(luckyTexts);
  VSLLocalNotificationManager::SendNotification(VSLLocalNotificationEnum::LUCKY_BONUS, seconds * 1000, WithName(title, name),
                                                WithName(text, name));
}

void WheelsModel::OnAway(const VSLOnAwayEvent&) {
  if (luckyWheelData && luckyWheelData->enabled) SetLuckyWheelNotification();
}

// The countdown may have ended while nobody could hear of it.
void WheelsModel::OnReconnected() {
  // nextSpin keeps the wait as it was received and isn't counted down. A value of 1 or more with
  // no time left therefore means that a wait has run out, not that the spin was free all along.
  const bool isSpinDue = luckyWheelData && luckyWheelData->enabled && luckyWheelData->nextSpin >= 1 && SecondsToFreeSpin() < 1;
  if (isSpinDue || Hud().curScreenType == VSLScreensEnum::LOBBY) AppManager::Instance()->Send(VSLNetworkEnum::GET_WHEEL);
}

}  // namespace Vostrel
