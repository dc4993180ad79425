#pragma once

#include "App/Server/Requests.h"
#include "Core/Base/VSLSingleton.h"

namespace Vostrel {

// What goes with CREATE_PRIVATE_GAME.
struct PrivateGameRequest {
  std::int32_t tableId = 0;
  bool isPrivate = false;
  std::string invites;  // the chosen friends
};

// Brings the player to a table.
class JoinTableManager : public VSLSingleton<JoinTableManager> {
 public:
  static void Describe(Description<JoinTableManager>& d) { d.Base<VSLSingleton<JoinTableManager>>(); }

  // One at a time: nothing happens while another one is under way.
  void SendJoinTable(const JoinTableRequest& request);

  // A new private table, which the player joins as soon as it is there.
  void CreatePrivateGame(const PrivateGameRequest& game, std::int64_t buyIn);

  void Init() override { World::SurviveScenes(GetNode()); }
};

}  // namespace Vostrel
