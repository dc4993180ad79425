#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// What development servers do to an album for testers; on their panel it has a button for each method.
class VSLAlbumCheats : public Component {
 public:
  static Task<> AddPacks(std::vector<std::string> packIds);  // one that is no number fails the call
  static Task<> AddCards(std::vector<std::string> cardIds);
  static Task<> AlbumComplete();
  static Task<> ResetCheats();

  void OnAddPack() { AddPacks({"3"}); }
  void OnComplete() { AlbumComplete(); }
  void OnReset() { ResetCheats(); }
  static void Describe(Description<VSLAlbumCheats>& d);
};

}  // namespace Vostrel
