#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// Testers' shortcuts, which development servers carry out. The testers' panel has a button for each On… method.
class VSLAlbumCheats : public Component {
 public:
  static Task<> AddPacks(std::vector<std::string> packIds);  // fails, and sends nothing, if an id is no number
  static Task<> AddCards(std::vector<std::string> cardIds);
  static Task<> AlbumComplete();
  static Task<> ResetCheats();
  static void FakeAlbumPushPack();  // as if the server had pushed a pack; the server knows nothing of it

  void OnAddPack() { AddPacks({"3"}); }
  void OnFakePush() { FakeAlbumPushPack(); }
  void OnComplete() { AlbumComplete(); }
  void OnReset() { ResetCheats(); }
  static void Describe(Description<VSLAlbumCheats>& d);
};

}  // namespace Vostrel
