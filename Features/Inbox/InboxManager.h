#pragma once

#include <set>

#include "App/Server/InboxResponses.h"
#include "Core/Base/VSLSingleton.h"

namespace Vostrel {

// Rewards that the server keeps for the player until he collects them, each from another player.
class InboxManager : public VSLSingleton<InboxManager> {
 public:
  using Items = std::vector<InboxData>;
  static void Describe(Description<InboxManager>& d);

  const Items& Messages() const { return m_currentData; }
  Callback<const Items&> OnInboxDataUpdated;

  // Null when there is none.
  const InboxData* GetInboxDataBySenderId(const std::string& senderId) const;
  Items GetPendingContactReward() const;        // of people whom the player brought to the game
  std::int32_t GetFriendsRewardsCount() const;  // from those who are listed as friends
  void TellLobby() const;                       // whether friends left rewards

  // What was claimed is gone and paid when the server says so. Without a good answer the inbox is asked for: what is gone
  // from it was paid.
  void ClaimInboxData(const std::vector<std::int32_t>& ids);
  void ClaimInboxDataBySender(const std::string& playerId);
  void ClaimInboxDataBySenders(const std::vector<std::pair<std::string, std::string>>& sendersAndTypes);

  // ---- From the server
  void SetInboxData(Items items);
  void OnClaimed(const std::vector<std::int32_t>& ids);
  void AskWhatWasPaid();

  void Init() override;

 private:
  Routine AwaitAnswer();
  void SettleClaims(const Items& items);

  Items m_currentData;
  std::set<std::int32_t> _claimed;  // no good answer yet
  RoutineHandle _awaiting;
  bool _isInDoubt = false;  // the next inbox settles all claims
};

}  // namespace Vostrel
