#pragma once

#include "App/Screens/Loading.h"
#include "App/Server/Requests.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Base/VSLSingleton.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Task.h"
#include "Features/Table/TableResponses.h"

namespace Vostrel {

// What goes with CREATE_PRIVATE_GAME.
struct PrivateGameRequest {
  std::int32_t tableId = 0;
  bool isPrivate = false;
  std::string invites;  // the chosen friends
};

// Brings the player to a table: from his choice, through the table's art and the server's answer, to the table's
// screen or the way out that fits what went wrong. One join at a time; others are dropped meanwhile.
class JoinTableManager : public VSLSingleton<JoinTableManager> {
 public:
  static void Describe(Description<JoinTableManager>& d);

  // ---- From the lobby
  void JoinTable(const VSLTableData& table);  // offers chips if the player has too few
  void JoinTableFromBanner(VSLPurchaseTrigger trigger, const VSLTableData& table);
  bool TryQuickJoinTable();  // false while a popup is open
  void QuickJoinTable();     // the server chooses the table
  // A new private table, which the player joins as soon as it is there.
  void CreatePrivateGame(const PrivateGameRequest& game, std::int64_t buyIn);

  // ---- From anywhere
  void SendJoinTable(const JoinTableRequest& request, bool joiningFriends = false, const std::string& trigger = "none");
  // Keeps a join for when the present table has been left. JoinNext sends it, and is false when none waits.
  void JoinAfterLeaving(const JoinTableRequest& request);
  bool JoinNext();

  bool IsJoining() const { return _pending || _creating.IsRunning(); }
  void StopJoining();
  // Whether the last join got no answer, so that the server may have seated the player unheard. True once.
  bool TakeUnanswered() { return std::exchange(_isUnanswered, false); }

  // The art of a lobby table; none when it has none, or when it isn't there in time.
  Task<Ref<Bundle>> LoadTableArt(std::int32_t tableId);

  // ---- From the server
  void OnGotJoinTable(const Json& message);
  void OnGotPrivateTable(const CreateGameResponse& response);

  void Init() override;

 private:
  struct Join {
    JoinTableRequest request;
    bool joiningFriends = false;
    std::string trigger;
  };

  Routine AskForSeat(Join join);
  Routine GiveUp(std::string joinType);
  // An answer to a join that was given up, and its seat with it.
  bool IsTooLate(const JoinGameResponse& response) const;
  void OnSeated(const JoinGameResponse& response);
  void OnRefused(const VSLBaseResponse::VSLErrorData& error, const std::string& joinType);

  bool _isUnanswered = false;
  std::optional<Join> _pending;
  std::int64_t _askedAt = 0;              // Unix ms of the latest join; the largest until it is sent
  std::optional<JoinTableRequest> _next;  // the join after leaving, kept until the server has answered it
  RoutineHandle _asking, _creating;
  std::optional<Loading> _loading;
};

}  // namespace Vostrel
