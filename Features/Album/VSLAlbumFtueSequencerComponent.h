#pragma once

#include "Core/Tutorials/VSLFtueSequencerComponent.h"
#include "Features/Album/IVSLAlbumCollectionService.h"

namespace Vostrel {

// The album's tutorial. One of its steps gives the starter pack, and waits until the player has opened it.
class VSLAlbumFtueSequencerComponent : public VSLFtueSequencerComponent {
 public:
  static void Describe(Description<VSLAlbumFtueSequencerComponent>& d);

 protected:
  void ExecuteStep(std::int32_t stepIndex) override;

 private:
  Task<> GiveStarterPack();
  void OnPopupClosed(const VSLOnPopupClosedEvent& event);

  Ref<IVSLAlbumCollectionService> _albumService;
  std::int32_t unpackStepIndex = 3;
};

}  // namespace Vostrel
