/*
 * Runs the countdown to the free spin and handles the app's pauses. Wheel replies fill
 * luckyWheelData and restart a single counter, which asks the server for the wheel when it ends.
 * OnApplicationPause leads to OnAway, which schedules reminders, notes the time and stops the
 * lobby's counter, or to OnBack, which cancels reminders and acts by screen. OnBackInLobby takes
 * the time away off nextSpin, so it relies on the time that OnAway noted.
 */
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Notifications/VSLLocalNotificationManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/Requests.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/Random.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/JoinTableManager.h"

// The wheels with their time to the next free spin, and what happens when the game goes away and comes back.
namespace Vostrel {

namespace {

using Reminder = VSLLocalNotificationEnum;

struct ReminderText {
  Reminder id;
  std::int64_t delayMs;
  const char *title, *text;
};
// Delays are in milliseconds: 40'000 is 40 seconds and 108'000'000 is 30 hours. The two for
// registration come after one minute and after 24 hours.
constexpr ReminderText backToTable{Reminder::BACK_TO_TABLE, 40'000, "Hi 👋",
                                   "You're missing hands! Go back to the table 👉"},
    backToGame{Reminder::BACK_TO_GAME, 108'000'000, "It's Poker Time!", "Come back and play Dravik!"},
    backToRegister[]{
        {Reminder::BACK_TO_REGISTER1, 60'000, "👋 You didn't finish the registration 🤪",
         "Don't miss your first login BONUS 💰💰 Go back now >"},
        {Reminder::BACK_TO_REGISTER2, 86'400'000, "Yo 👻 LoL you didn't finish the registration 🤪",
         "You already miss 4 time the lucky Bonus, Don't miss your first login BONUS 💰💰 Go back now >"}};

struct LuckyText {
  const char *title, *text;
};
// {Name} may stand in the title or the text; SetLuckyWheelNotification replaces it in both.
constexpr std::array luckyTexts{
    LuckyText{"🔥Day to get CHIPS?", "{Name} Tap to collect 💸 now and INVITE YOUR BFF TO TABLE"},
    LuckyText{"", "😎{Name} GET YOUR Lucky BONUS and hit your friends at the table NOW!"},
    LuckyText{"🚨{Name}, hurry up", "Claim your💰 and kick some butts today! 😜"},
    LuckyText{"🏆{Name} today is your lucky day!",
              "Some 😇send you 🎁Free Chips🎁 Collect it now before it's disappear like a 👻"},
    LuckyText{"🚆Train of FREE CHIPS is here!", "{Name} Hop on and grab FREE CHIPS💸to hit the tables NOW🔥"},
    LuckyText{"", "💰🎁{Name}, YOUR SPIN IS READY. Claim your FREE CHIP NOW!🎁💰"},
    LuckyText{"🧞\u200d Your bonus Spin is ready ", "Claim it NOW! Hit your friends at the tables 🤑"}};

void Remind(Reminder id, std::int64_t delayMs, const std::string& title, const std::string& text) {
  // The pending one of the same id goes first, so that repeated pauses restart the delay.
  VSLLocalNotificationManager::CancelNotification(id);
  VSLLocalNotificationManager::SendNotification(id, delayMs, title, text);
}
void Remind(const ReminderText& reminder) {
  Remind(reminder.id, reminder.delayMs, reminder.title, reminder.text);
}

std::string WithName(std::string text, const std::string& name) {
  constexpr std::string_view placeholder = "{Name}";
  // The search goes on behind the inserted name, so a name that itself contains {Name} can't make
  // it loop forever. An empty name just removes the placeholder.
  for (auto at = text.find(placeholder); at != text.npos; at = text.find(placeholder, at + name.size())) {
    text.replace(at, placeholder.size(), name);
  }
  return text;
}

std::int32_t SecondsSince(const DateTime& time) {
  // The cast drops the fraction: 59.9 seconds count as 59.
  return static_cast<std::int32_t>((DateTime::UtcNow() - time).TotalSeconds());
}

// Changes the balance and the texts that show it together.
void SetSpins(std::int64_t amount) {
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::spins, amount);
  VSLCurrenciesUpdateRegistry::Instance()->UpdateCurrencyTexts(VSLCurrency::spins, amount);
}

bool IsRegistering(const ModelsManager& models, VSLScreensEnum screen) {
  // An id of "0" counts as no player, like an empty one.
  const auto id = models.PlayerId();
  return screen == VSLScreensEnum::AUTHENTICATION && (id.empty() || id == "0");
}

}  // namespace

// ---- Wheels

void ModelsManager::CreateLuckyWheelData(const WheelData& wheel) {
  SetSpins(wheel.spins);
  auto model = std::make_shared<LuckyWheelModel>();
  model->nextSpin = wheel.nextSpin;
  model->spinDuration = wheel.spinDuration;
  model->timeout = wheel.timeout;
  model->enabled = wheel.enabled;
  model->spinsMultipliers = wheel.spinsMultipliers;
  model->slices = wheel.slices;
  // This reply carries no win, so the last one is brought over from the old model;
  // UpdateGoldenWheelData reads its nextSpin.
  if (luckyWheelData) model->winData = luckyWheelData->winData;
  luckyWheelData = std::move(model);
  RestartLuckyWheelCounter();
}

void ModelsManager::UpdateWheelData(const SpinWheelResponse& response) {
  const auto& spin = response.spin_data;
  // A spin changes the model in place, so the slices and the enabled flag from
  // CreateLuckyWheelData stay.
  if (!luckyWheelData) luckyWheelData = std::make_shared<LuckyWheelModel>();
  luckyWheelData->winData = spin;
  luckyWheelData->spinsMultipliers = spin.spinsMultipliers;
  luckyWheelData->nextSpin = spin.nextSpin;
  Preferences::SetInt("golden_first_daily_spin", spin.isFirstDailySpin);
  SetSpins(spin.extraSpins);
  RestartLuckyWheelCounter();
}

void ModelsManager::CreateGoldenWheelData(const GoldenWheelResponse& response) {
  // Starts afresh, so the win of an earlier golden spin is dropped.
  GoldenWheelModel = std::make_shared<Vostrel::GoldenWheelModel>();
  GoldenWheelModel->cashier = response.wheel_data.cashier;
  GoldenWheelModel->goldenMultiplier = response.wheel_data.goldenMultiplier;
  GoldenWheelModel->slices = response.wheel_data.slices;
}

void ModelsManager::UpdateGoldenWheelData(const WheelWinData& spin) {
  if (!GoldenWheelModel) GoldenWheelModel = std::make_shared<Vostrel::GoldenWheelModel>();
  GoldenWheelModel->winData = spin;
  // A golden spin doesn't put off the free one.
  const bool hasLuckyWin = luckyWheelData && luckyWheelData->winData;
  GoldenWheelModel->nextSpin = hasLuckyWin ? luckyWheelData->winData->nextSpin : spin.nextSpin;
}

void ModelsManager::ClearLuckyWheelCounter() {
  _luckyWheelCounter.Stop();
}

// Needs luckyWheelData. The old counter is stopped first, so two never run at once, and none is
// started when no wait is left or the wheel is disabled.
void ModelsManager::RestartLuckyWheelCounter() {
  ClearLuckyWheelCounter();
  if (luckyWheelData->nextSpin < 1 || !luckyWheelData->enabled) return;
  _luckyWheelCounter = StartRoutine(LuckyWheelCounter(static_cast<double>(luckyWheelData->nextSpin)));
}

Routine ModelsManager::LuckyWheelCounter(double seconds) {
  if (const auto hud = HUDManager::Instance()) hud->UpdateScreen(VSLScreensEnum::LOBBY, "lucky_wheel_timer");
  co_await Seconds(seconds);
  // nextSpin isn't counted down while this waits; it changes with a wheel or spin reply, or on the
  // way back to the lobby.
  AppManager::Instance()->Send(VSLNetworkEnum::GET_WHEEL);
}

void ModelsManager::SetLuckyWheelNotification() const {
  if (!luckyWheelData || luckyWheelData->nextSpin < 1 || !playerModel) return;
  VSLLogger::Log("SetLuckyWheelNotification Next spin in: " + std::to_string(luckyWheelData->nextSpin));
  const auto name = TextHelper::FirstName(playerModel->playerDisplay);
  const auto& [title, text] = VSLCollectionsExtensions::GetRandom(luckyTexts);
  // nextSpin is in seconds and the delay in milliseconds, so 3600 becomes 3'600'000.
  Remind(Reminder::LUCKY_BONUS, luckyWheelData->nextSpin * 1000, WithName(title, name), WithName(text, name));
}

// ---- Away and back

void ModelsManager::OnApplicationPause(bool isPaused) {
  const auto hud = HUDManager::Instance();
  if (!hud) return;
  if (isPaused)
    OnAway(hud->curScreenType);
  else
    OnBack(*hud);
}

void ModelsManager::OnAway(VSLScreensEnum screen) {
  if (playerModel) Remind(isInsideGame ? backToTable : backToGame);
  if (IsRegistering(*this, screen))
    std::ranges::for_each(backToRegister, [](const auto& one) { Remind(one); });
  if (luckyWheelData && luckyWheelData->enabled) SetLuckyWheelNotification();

  lastMinimize = DateTime::UtcNow();
  if (screen != VSLScreensEnum::LOBBY || !_luckyWheelCounter.IsRunning()) return;
  // Kept apart from lastMinimize, which every pause overwrites. If the return ends at a dialog and
  // the app is paused again, the counter is already stopped, and this still holds the moment when
  // it stopped.
  lastMinimizeForLuckyWheel = lastMinimize;
  ClearLuckyWheelCounter();
}

void ModelsManager::OnBack(HUDManager& hud) {
  VSLLocalNotificationManager::CancelNotification(Reminder::BACK_TO_TABLE);
  VSLLocalNotificationManager::CancelNotification(Reminder::LUCKY_BONUS);
  // Maintenance goes before a forced update, and both end the return here: no screen is refreshed
  // and minimizedSeconds keeps its old value.
  if (configData.isMaintenanceBreak) {
    hud.ClearLoader();
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::maintenance);
    return;
  }
  if (configData.isMustUpdate) {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::update, true);
    return;
  }
  // Must be set before the switch, as OnBackAtTable compares it with the limit.
  minimizedSeconds = SecondsSince(lastMinimize);
  VSLLogger::Log("minimizedSeconds: " + std::to_string(minimizedSeconds));
  if (const auto banners = FindService<IVSLBannersService>()) banners->OnBackFromAppPause(minimizedSeconds);
  switch (hud.curScreenType) {
    case VSLScreensEnum::AUTHENTICATION:
      for (const auto& reminder : backToRegister)
        VSLLocalNotificationManager::CancelNotification(reminder.id);
      hud.UpdateScreen(VSLScreensEnum::AUTHENTICATION, MinimizedGameData{minimizedSeconds});
      break;
    case VSLScreensEnum::GAME:
      OnBackAtTable(hud);
      break;
    case VSLScreensEnum::LOBBY:
      OnBackInLobby();
      break;
    default:
      break;
  }
}

void ModelsManager::OnBackAtTable(HUDManager& hud) {
  const auto popups = FindService<IVSLPopupService>();
  // With that popup open, the table is neither refreshed nor joined again.
  if (popups && popups->IsPopupActive("out_of_chips")) return;
  // The limit itself still counts as short: with 30, an absence of 30 seconds moves the turn timer
  // on and 31 rejoins the table.
  if (minimizedSeconds <= configData.backgroundTimer) {
    hud.UpdateScreen(VSLScreensEnum::GAME);
    if (const auto game = GameManager::Instance()) game->UpdatePlayerTurnTimer(minimizedSeconds);
    return;
  }
  VSLLogger::Log("app was minimized for too long!!!");
  hud.ShowLoader();
  isRejoinGame = true;
  JoinTableManager::Instance()->SendJoinTable({.gameId = curGameId, .joinType = "rejoin"});
}

void ModelsManager::OnBackInLobby() {
  // A counter that still runs wasn't stopped by a pause, so there is nothing to take off.
  if (!luckyWheelData || luckyWheelData->nextSpin < 1 || _luckyWheelCounter.IsRunning()) return;
  // With 600 seconds left, 200 away leave 400 and the counter starts again; 700 away give -100,
  // which becomes 0, and the server is asked at once.
  luckyWheelData->nextSpin -= SecondsSince(lastMinimizeForLuckyWheel);
  if (luckyWheelData->nextSpin >= 1) return RestartLuckyWheelCounter();
  luckyWheelData->nextSpin = 0;
  AppManager::Instance()->Send(VSLNetworkEnum::GET_WHEEL);
}

}  // namespace Vostrel
