/*
 * Sends the player's friendship requests and keeps contacts and cached profiles in step with them.
 * A change is shown at once; the server's answer then confirms it or puts its own status in its
 * place. Two collections carry the state: recent requests to be friends, which are saved and limit
 * further ones, and players whose answer is still due. When an answer is late or an error, the
 * player's profile is asked for. Init must come first, as it loads the saved requests.
 */
#include "Features/Friends/FriendsService.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Preferences.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/ProfileDataCacheService.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

constexpr std::int32_t _timeToNextRequestSeconds = 30;         // until the server has confirmed the last one
constexpr std::int32_t _timeToNextRequestIfPassSeconds = 300;  // afterwards
constexpr std::size_t _maxRequestsCount = 20;
constexpr double kLongestForAnswer = 15;  // seconds
constexpr std::string_view kRequestsKey = "lastAddRequestTime";

struct FriendAction {
  VSLNetworkEnum request;
  std::string_view name;  // on the wire
  VSLEventNames event;
  VSLDataKey player;  // the key under which the event names the other player
};
constexpr FriendAction actions[]{
    {ADD_FRIEND, "add", VSLEventNames::friend_request_send, VSLDataKey::target_user_id},
    {ACCEPT_FRIENDSHIP, "accept", VSLEventNames::friend_request_accept, VSLDataKey::sender_user_id},
    {CANCEL_FRIENDSHIP_REQUEST, "cancel", VSLEventNames::friend_request_cancel, VSLDataKey::target_user_id},
    {DECLINE_FRIENDSHIP_REQUEST, "reject", VSLEventNames::friend_request_ignore, VSLDataKey::sender_user_id},
    {REMOVE_FRIEND, "remove", VSLEventNames::friend_request_remove, VSLDataKey::sender_user_id},
};

std::int64_t UtcNow() { return Clock::UtcMs() / 1000; }

// PendingRequest, a request this player has sent, becomes NONE just like NotFriend: only friends
// and requests waiting for his answer have a row type.
ContactDataType RowTypeOf(FriendStatus status) {
  switch (status) {
    case FriendStatus::Friend: return ContactDataType::FRIEND;
    case FriendStatus::PendingResponse: return ContactDataType::FRIEND_REQUEST;
    default: return ContactDataType::NONE;
  }
}

// The count in a cached profile wins over the one passed in, which is -1 where the caller doesn't
// know it.
void SendAnalytics(const FriendAction& action, const std::string& playerId, FriendSource source, std::int32_t mutualFriends) {
  if (const auto profile = ProfileDataCacheService::Instance()->TryGetProfileData(playerId, false)) {
    mutualFriends = profile->mutual_friends;
  }
  // Removal is tested first, as it is "friend" whatever the count. Otherwise 3 gives
  // "friend_of_friend", 0 "not_friends" and -1 "undefined".
  const auto status = action.request == REMOVE_FRIEND ? "friend"
                      : mutualFriends == 0            ? "not_friends"
                      : mutualFriends == -1           ? "undefined"
                                                      : "friend_of_friend";
  const auto tableId = Models().isInsideGame ? Models().curTableId : -1;
  AnalyticsManager::LogEvent(action.event, {{VSLDataKey::login_type, Boxed(Models().playerModel ? Models().playerModel->LoginTypes() : "")},
                                            {VSLDataKey::status, status},
                                            {VSLDataKey::mutual_friends_count, Boxed(std::to_string(mutualFriends))},
                                            {action.player, Boxed(playerId)},
                                            {VSLDataKey::table_id, Boxed(std::to_string(tableId))},
                                            {VSLDataKey::source, Boxed(EnumName(source))}});
}

}  // namespace

void FriendsService::Describe(Description<FriendsService>& d) { d.Base<VSLSingleton<FriendsService>>(); }

void FriendsService::Init() {
  World::SurviveScenes(GetNode());
  const auto saved = Preferences::GetString(kRequestsKey);
  if (!saved.empty()) FieldNameJson().Read(saved, _friendsActionRequestsData);
  // The waits belong to one account and must not pass to the next. Emptying _unanswered also ends
  // running AwaitAnswer tasks without a question, since each finds its player gone.
  Models().LoggedOut.Add(this, [this] {
    _friendsActionRequestsData.clear();
    _unanswered.clear();
    Preferences::DeleteKey(kRequestsKey);
  });
}

// ---- Requests to be friends

double FriendsService::GetTimeLeftToFriendRequest(const std::string& playerId) const {
  const auto request = std::ranges::find(_friendsActionRequestsData, playerId, &FriendActionRequestData::playerId);
  if (request == _friendsActionRequestsData.end()) return 0;
  // Never below 0. Confirmed at 1001, a request has 1001 + 300 - 1100 = 201 seconds left at 1100.
  return static_cast<double>(std::max<std::int64_t>(0, request->lastUpdateTime + _timeToNextRequestIfPassSeconds - UtcNow()));
}

// Expired entries must go first, since both tests read the list. An unconfirmed request from 1000
// is dropped at 1030, and GetTimeLeftToFriendRequest then returns 0; left in, it would be measured
// against 300 seconds and count toward the 20.
bool FriendsService::FriendshipRequestIsAvailable(const std::string& playerId) {
  ForgetExpired();
  return _friendsActionRequestsData.size() < _maxRequestsCount && GetTimeLeftToFriendRequest(playerId) == 0;
}

void FriendsService::ForgetExpired() {
  std::erase_if(_friendsActionRequestsData, [](const FriendActionRequestData& request) {
    return UtcNow() - request.lastUpdateTime >= request.timeToNextRequestSeconds;
  });
}

// Keeps one entry per player: the confirmation overwrites the one made at sending, with a new time
// and the longer wait, so the player counts once toward the limit.
void FriendsService::SaveToPrefs(const std::string& playerId, std::int32_t seconds) {
  auto request = std::ranges::find(_friendsActionRequestsData, playerId, &FriendActionRequestData::playerId);
  if (request == _friendsActionRequestsData.end()) request = _friendsActionRequestsData.emplace(request);
  *request = {ADD_FRIEND, UtcNow(), playerId, seconds};
  Preferences::SetString(kRequestsKey, FieldNameJson().Text(_friendsActionRequestsData));
  Preferences::Save();
}

bool FriendsService::TrySendAddFriendRequest(const std::string& playerId) {
  if (!FriendshipRequestIsAvailable(playerId)) return false;
  if (!Send(ADD_FRIEND, playerId, FriendStatus::PendingRequest, FriendSource::table, -1)) return false;
  // Comes after Send, so a request that never left starts no wait.
  SaveToPrefs(playerId, _timeToNextRequestSeconds);
  return true;
}

// ---- Answers and ends

bool FriendsService::SendAcceptFriendship(const std::string& playerId, FriendSource source, std::int32_t mutualFriends) {
  return Send(ACCEPT_FRIENDSHIP, playerId, FriendStatus::Friend, source, mutualFriends);
}
bool FriendsService::SendCancelFriendship(const std::string& playerId, FriendSource source) {
  return Send(CANCEL_FRIENDSHIP_REQUEST, playerId, FriendStatus::NotFriend, source, -1);
}
bool FriendsService::SendDeclineFriendship(const std::string& playerId, FriendSource source) {
  return Send(DECLINE_FRIENDSHIP_REQUEST, playerId, FriendStatus::NotFriend, source, -1);
}
bool FriendsService::SendRemoveFriend(const std::string& playerId, FriendSource source) {
  return Send(REMOVE_FRIEND, playerId, FriendStatus::NotFriend, source, -1);
}

// The request must be one of the five in actions, because the lookup below is used without a
// check. If it can't be sent, nothing changes here; if it can, the model changes before any
// answer.
bool FriendsService::Send(VSLNetworkEnum request, const std::string& playerId, FriendStatus status, FriendSource source,
                          std::int32_t mutualFriends) {
  if (!AppManager::Instance()->Send(request, Boxed(playerId))) return false;
  UpdateModel(playerId, status);
  AwaitAnswer(playerId);
  SendAnalytics(*std::ranges::find(actions, request, &FriendAction::request), playerId, source, mutualFriends);
  return true;
}

// A lost or unreadable answer leaves open whether it was done, so the server is asked how the two stand.
Task<> FriendsService::AwaitAnswer(std::string playerId) {
  // The id is taken by value because the task goes on when the caller's string may be gone.
  co_await EndWith(this);
  // One wait per player: a second request before the answer leaves the running wait and its end as
  // they are.
  if (!_unanswered.insert(playerId).second) co_return;
  // The end is fixed when the lambda is made: begun at 100, the wait is over at 115, or earlier
  // once an answer has removed the player.
  const auto isOver = [this, playerId, end = Clock::RealTime() + kLongestForAnswer] {
    return !_unanswered.contains(playerId) || Clock::RealTime() >= end;
  };
  co_await Until(isOver);
  co_await Connected();
  // Tested again, since the answer can also come while waiting for the connection.
  if (_unanswered.erase(playerId) > 0) AppManager::Instance()->Send(VSLNetworkEnum::PROFILE, Boxed(playerId));
}

// Changes both places that hold a status, or the friend list and the profile dialog would
// disagree. The count comes last, so that it sees the changed contact.
void FriendsService::UpdateModel(const std::string& playerId, FriendStatus status) {
  const auto contacts = ContactsManager::Instance();
  contacts->UpdateContactStatus(playerId, RowTypeOf(status));
  ProfileDataCacheService::Instance()->UpdateProfileDataFriendStatus(playerId, status);
  contacts->contactsModel.CalculateFriendsAndRequestCount();
}

// ---- From the server

void FriendsService::OnFriendActionReceived(const FriendActionResponse& response) {
  if (response.friendCid.empty()) {  // an error
    // No player is named, so each one still waiting is asked about. The exchange empties the set
    // first, which ends their waits without a second question.
    for (const auto& player : std::exchange(_unanswered, {})) AppManager::Instance()->Send(VSLNetworkEnum::PROFILE, Boxed(player));
    return;
  }
  _unanswered.erase(response.friendCid);
  const auto action = std::ranges::find(actions, response.action, &FriendAction::name);
  const auto request = action == std::end(actions) ? NONE : action->request;
  // An unknown action is logged but not dropped: a failed answer's status is still used, and the
  // dialogs are refreshed.
  if (request == NONE) VSLLogger::LogException("FriendActionDict doesn't contain " + response.action + " string.");
  const auto& player = response.friendCid;

  if (!response.success) {
    // Takes back the early change: a refused accept with status 0 turns the player from Friend
    // into NotFriend. Numbers outside the enumeration are ignored, as the cast wouldn't check
    // them.
    if (response.status >= 0 && response.status <= 3) UpdateModel(player, static_cast<FriendStatus>(response.status));
  } else if (request == ADD_FRIEND) {
    UpdateModel(player, FriendStatus::PendingRequest);
    SaveToPrefs(player, _timeToNextRequestIfPassSeconds);
  } else if (request == ACCEPT_FRIENDSHIP) {
    UpdateModel(player, FriendStatus::Friend);
  } else if (request != NONE) {
    UpdateModel(player, FriendStatus::NotFriend);
  }

  const auto dialogs = DialogsManager::Instance();
  const auto profile = ProfileDataCacheService::Instance()->TryGetProfileData(player, false);
  if (profile) dialogs->UpdateDialog(VSLDialogsEnum::profile, *profile);
  // A failed cancel, decline or remove brings no toaster; there the corrected status is all that
  // shows.
  if (!response.success && (request == ADD_FRIEND || request == ACCEPT_FRIENDSHIP)) {
    RequestExpiredInfo expired;
    if (profile) expired.notice_data.response = {profile->player_id, profile->avatar, profile->full_name};
    else if (const auto row = ContactsManager::Instance()->GetContact(player))
      expired.notice_data.response = {player, row->avatar, row->displayName};
    dialogs->AddToasterToQueue(VSLDialogsEnum::friend_request_expired, expired);
  }
  dialogs->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA);
}

}  // namespace Vostrel
