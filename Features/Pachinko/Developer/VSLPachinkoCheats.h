#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"
#include "Engine/Scene/Component.h"
#include "Features/Pachinko/VSLPachinkoData.h"

namespace Vostrel {

// What development servers do to the board for testers; on their panel it has a button for each method.
class VSLPachinkoCheats : public Component {
 public:
  static void OpenPachinkoScreen(const std::string& directPage = {});
  static Task<> AddBalls(std::int32_t amount);
  static Task<> ResetPachinko();
  static Task<> SeededPlay(VSLPachinkoSeedKey wanted, std::int32_t multiplier);

  void OnOpen() { OpenPachinkoScreen(); }
  void OnAddBalls() { AddBalls(50); }
  void OnReset() { ResetPachinko(); }
  static void Describe(Description<VSLPachinkoCheats>& d);
};

}  // namespace Vostrel
