#pragma once

#include "Core/Tutorials/VSLFtueSequencerComponent.h"
#include "Features/Album/IVSLAlbumCollectionService.h"

namespace Vostrel {

// The album's tutorial. One of its steps is a pack for a start, and it goes on once the player has opened that.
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
