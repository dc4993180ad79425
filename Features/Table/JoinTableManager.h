#pragma once

#include "App/Server/Requests.h"
#include "Core/Base/VSLSingleton.h"

namespace Vostrel {

// Brings the player to a table.
class JoinTableManager : public VSLSingleton<JoinTableManager> {
 public:
  static void Describe(Description<JoinTableManager>& d) { d.Base<VSLSingleton<JoinTableManager>>(); }

  // One at a time: nothing happens while another one is under way.
  void SendJoinTable(const JoinTableRequest& request);

  void Init() override { World::SurviveScenes(GetNode()); }
};

}  // namespace Vostrel
