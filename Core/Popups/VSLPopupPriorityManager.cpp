/*
 * Keeps two sets of popup rules, one for the time after the login and one for the time after a
 * game, and counts limited popups against the set in force. OnLogin lays the server's values over
 * the built-in ones, so categories it leaves out keep their priority. OnEnterGameScene switches to
 * the second set, and nothing here switches back.
 */
#include "Core/Popups/VSLPopupPriorityManager.h"

#include <algorithm>
#include <optional>

#include "Core/Base/VSLLogger.h"

namespace Vostrel {
namespace {

constexpr std::int32_t DEFAULT_PRIORITY = 1, DEFAULT_REGISTRATION_TIME_OUT = 4;

// Keys are matched loosely: "daily bonus" names DailyBonus.
std::optional<VSLPopupPriorityCategory> CategoryOf(std::string_view key) {
  const auto plain = [](std::string_view text) {
    std::string result;
    // Bytes are read as unsigned because isspace and tolower are undefined for negative values.
    // Only whitespace and case are ignored: "Daily Bonus" matches, "daily_bonus" does not.
    for (const unsigned char c : text) {
      if (!std::isspace(c)) result += static_cast<char>(std::tolower(c));
    }
    return result;
  };
  for (const auto& member : EnumOf<VSLPopupPriorityCategory>().members) {
    if (plain(member.name) == plain(key)) return static_cast<VSLPopupPriorityCategory>(member.value);
  }
  return std::nullopt;
}

void LogMissingFlow(std::string_view name) {
  VSLLogger::LogError(
      Format("{0} is null in loginData.lobbyData.login_flow_data. Adjusted default priorites , unlimited "
             "max_popups , delay = {1}",
             name, DEFAULT_REGISTRATION_TIME_OUT));
}

}  // namespace

FIELDS(VSLPopupRules, &T::max_popups, &T::delay)
FIELDS(VSLPopupFlow, &T::priorities, &T::rules)
FIELDS(VSLPopupFlows, &T::login_flow_data, &T::back_from_game_flow_data)

VSLPopupPriorityManager::VSLPopupsFlowData::VSLPopupsFlowData() {
  using enum VSLPopupPriorityCategory;
  // Each category has an entry, so GetCategoryPriority finds a value for every named member.
  PriorityDic = {{NoConnection, 1000},
                 {WelcomeReward, 200},
                 {DailyBonus, 150},
                 {DailyMissions, 120},
                 {Album, 110},
                 {ActionBanner, 70},
                 {Vault, 60},
                 {Chipmaster, 50},
                 {Pachinko, 50},
                 {Missions, 50},
                 {Elevator, 50},
                 {OutOfCurrency, 1},
                 {Default, DEFAULT_PRIORITY},
                 {Blocked, -1}};
}

void VSLPopupPriorityManager::OnLogin(const VSLPopupFlows* flows) {
  if (!flows) {
    return VSLLogger::LogWarning(
        Format("login_flow_data in loginData.lobbyData is null. Adjusted default priorites , unlimited max_popups , delay = {0} "
               "for login and back from game",
               DEFAULT_REGISTRATION_TIME_OUT));
  }
  if (flows->login_flow_data) ParsePriorityData(*flows->login_flow_data, _loginPriorityData);
  else LogMissingFlow("login_flow_data");
  if (flows->back_from_game_flow_data) ParsePriorityData(*flows->back_from_game_flow_data, _backFromGamePiorityData);
  else LogMissingFlow("back_from_game_flow_data");
}

void VSLPopupPriorityManager::ParsePriorityData(const VSLPopupFlow& flow, VSLPopupsFlowData& data) {
  if (flow.rules) {
    const auto most = flow.rules->max_popups;
    if (most < 0) VSLLogger::LogError(Format("received rules.max_popups == {0}. Adjusted as unlimited.", most));
    // A negative limit becomes the largest integer, which spares BlockedByLimit a special case.
    // Zero stays zero and blocks each limited popup that the player did not ask for.
    data.MaxLimitedPopups = most < 0 ? std::numeric_limits<std::int32_t>::max() : most;
    data.RegistrationWaitingTimeoutSec = flow.rules->delay;
  }
  for (const auto& [key, priority] : flow.priorities) {
    if (const auto category = CategoryOf(key)) data.PriorityDic[*category] = priority;
    else VSLLogger::LogWarning("Unknown popup priority category: " + key);
  }
}

void VSLPopupPriorityManager::OnEnterGameScene() {
  _isBackFromGame = true;
  // Limited popups opened before this game no longer count, so the new set starts with its full
  // allowance.
  _limitedPopupsCounter = 0;
}

std::int32_t VSLPopupPriorityManager::GetCategoryPriority(VSLPopupPriorityCategory category) const {
  const auto& priorities = Active().PriorityDic;
  if (const auto found = priorities.find(category); found != priorities.end()) return found->second;
  VSLLogger::LogWarning(Format("Can't find priority category {0}, returning default value", EnumName(category)));
  return DEFAULT_PRIORITY;
}

bool VSLPopupPriorityManager::BlockedByLimit(const VSLBasePopupData& popupData) const {
  // The player's own request passes even at the limit, though OnOpenPopup still counts it if it is
  // limited.
  return !popupData.UserAction && popupData.Limited && _limitedPopupsCounter >= Active().MaxLimitedPopups;
}

void VSLPopupPriorityManager::OnOpenPopup(const VSLBasePopupData& popupData, IVSLPopupService::Requests& popupsQueue) {
  if (!popupData.Limited) return;
  // With a limit of 2, the first opening leaves the queue alone; the second brings the counter to
  // 2 and removes the limited requests that wait. Those still loading are turned away later, by
  // BlockedByLimit.
  if (++_limitedPopupsCounter < Active().MaxLimitedPopups) return;
  std::erase_if(popupsQueue, [](const auto& waiting) { return waiting->Limited; });
}

}  // namespace Vostrel
