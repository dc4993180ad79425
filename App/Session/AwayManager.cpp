/*
 * Reacts when the phone sends the game to the background and brings it back. On leaving it
 * schedules reminders that fit what the player was doing, notes the time and raises
 * VSLOnAwayEvent. On return it cancels the table and registration reminders, then either shows the
 * maintenance or update dialog or raises VSLOnBackFromAwayEvent with the seconds away.
 */
#include "App/Session/AwayManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Notifications/VSLLocalNotificationManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/RequestEnvelope.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void AwayManager::Describe(Description<AwayManager>& d) { d.Base<VSLSingleton<AwayManager>>(); }

namespace {

struct ReminderText {
  VSLLocalNotificationEnum id;
  // Counted from the moment the player leaves: 40'000 is 40 seconds, 108'000'000 is 30 hours and
  // 86'400'000 is one day.
  std::int64_t delayMs;
  const char *title, *text;
};
constexpr ReminderText backToTable{VSLLocalNotificationEnum::BACK_TO_TABLE, 40'000, "Hi 👋",
                                   "You're missing hands! Go back to the table 👉"},
    backToGame{VSLLocalNotificationEnum::BACK_TO_GAME, 108'000'000, "It's Poker Time!", "Come back and play Dravik!"},
    backToRegister[]{{VSLLocalNotificationEnum::BACK_TO_REGISTER1, 60'000, "👋 You didn't finish the registration 🤪",
                      "Don't miss your first login BONUS 💰💰 Go back now >"},
                     {VSLLocalNotificationEnum::BACK_TO_REGISTER2, 86'400'000, "Yo 👻 LoL you didn't finish the registration 🤪",
                      "You already miss 4 time the lucky Bonus, Don't miss your first login BONUS 💰💰 Go back now >"}};

void Remind(const ReminderText& reminder) {
  VSLLocalNotificationManager::SendNotification(reminder.id, reminder.delayMs, reminder.title, reminder.text);
}

// Needs both: the authentication screen is open, and no player id is known, so a returning player
// who only signs in again isn't reminded to register.
bool IsRegistering() { return Hud().curScreenType == VSLScreensEnum::AUTHENTICATION && KnownPlayerId().empty(); }

void ForgetReminders() {
  for (const auto id : {backToTable.id, backToRegister[0].id, backToRegister[1].id}) VSLLocalNotificationManager::CancelNotification(id);
}

}  // namespace

// The phone may have ended the game since it set the reminders.
void AwayManager::Init() {
  // The node must stay through scene changes to go on receiving pauses and to keep _since.
  World::SurviveScenes(GetNode());
  ForgetReminders();
}

void AwayManager::OnApplicationPause(bool isPaused) {
  if (isPaused) OnAway();
  else OnBack();
}

void AwayManager::OnAway() {
  // Without a player model neither text fits, so none is sent.
  if (Models().playerModel) Remind(Models().isInsideGame ? backToTable : backToGame);
  if (IsRegistering()) std::ranges::for_each(backToRegister, Remind);
  // Set before the event, so that listeners can't delay the start of the count.
  _since = DateTime::UtcNow();
  if (EventsService) EventsService->InvokeVSLEvent(VSLOnAwayEvent());
}

void AwayManager::OnBack() {
  ForgetReminders();
  VSLLocalNotificationManager::CancelNotification(VSLLocalNotificationEnum::LUCKY_BONUS);
  const auto& config = Models().configData;
  // Checked before the update, so with both flags set only the maintenance dialog appears. The
  // loader is cleared first, since the return skips whatever would follow.
  if (config.isMaintenanceBreak) {
    Hud().ClearLoader();
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::maintenance);
    return;
  }
  if (config.isMustUpdate) {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::update, true);
    return;
  }
  // The cast drops the fraction: 89.9 seconds away are reported as 89.
  const auto seconds = static_cast<std::int32_t>((DateTime::UtcNow() - _since).TotalSeconds());
  VSLLogger::Log("minimizedSeconds: " + std::to_string(seconds));
  if (EventsService) EventsService->InvokeVSLEvent(VSLOnBackFromAwayEvent(seconds));
}

}  // namespace Vostrel
