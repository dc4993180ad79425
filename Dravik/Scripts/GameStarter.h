#pragma once

#include "Core/BaseMono/VSLBaseMono.h"
#include "Core/Services/Loaders/VSLServicesLoader.h"

namespace Vostrel {

// Stands in the first scene and brings the game up.
class GameStarter : public VSLBaseMono {
 public:
  static void Describe(Description<GameStarter>& d) {
    d.Base<VSLBaseMono>().Fields<&GameStarter::servicesLoader>();
  }

  void OnStart() override { StartRoutine(LoadServices()); }

 private:
  Routine LoadServices();
  void OnInitialVSLManagersLoadComplete();

  Ref<VSLServicesLoader> servicesLoader;
};

}  // namespace Vostrel
