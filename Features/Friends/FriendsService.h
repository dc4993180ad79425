#pragma once

#include <set>

#include "Core/Base/VSLSingleton.h"
#include "Engine/Loop/Task.h"
#include "Features/Friends/FriendResponses.h"
#include "Features/Friends/FriendStatus.h"

namespace Vostrel {

// What the player asks of the server about his friends. The friends list and the known profiles show it at once, and are
// put right when the server refuses.
class FriendsService : public VSLSingleton<FriendsService> {
 public:
  static void Describe(Description<FriendsService>& d);

  // ---- Requests to be friends. They can't follow one another too soon; false: nothing was sent.
  bool TrySendAddFriendRequest(const std::string& playerId);
  bool FriendshipRequestIsAvailable(const std::string& playerId);
  double GetTimeLeftToFriendRequest(const std::string& playerId) const;  // seconds

  // ---- Answers and ends. False without a connection: nothing has changed then.
  bool SendAcceptFriendship(const std::string& playerId, FriendSource source, std::int32_t mutualFriends = -1);
  bool SendCancelFriendship(const std::string& playerId, FriendSource source);
  bool SendDeclineFriendship(const std::string& playerId, FriendSource source);
  bool SendRemoveFriend(const std::string& playerId, FriendSource source);

  // ---- From the server
  void OnFriendActionReceived(const FriendActionResponse& response);
  // Shows a changed friendship in the list and in the cached profile.
  void UpdateModel(const std::string& playerId, FriendStatus status);

  void Init() override;

 private:
  bool Send(VSLNetworkEnum action, const std::string& playerId, FriendStatus status, FriendSource source, std::int32_t mutualFriends);
  void ForgetExpired();
  void SaveToPrefs(const std::string& playerId, std::int32_t seconds);
  Task<> AwaitAnswer(std::string playerId);

  std::vector<FriendActionRequestData> _friendsActionRequestsData;  // at most one for each player
  std::set<std::string> _unanswered;                                // players
};

}  // namespace Vostrel
