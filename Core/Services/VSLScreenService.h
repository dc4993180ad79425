#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// The members' names are those of their scenes.
ENUMERATION(VSLScreenType, GameLoader, Lobby, PokerTable, BeatTheHouse)

class IVSLScreenService : public virtual IVSLBaseService {
 public:
  virtual void ChangeScreen(VSLScreenType screenType) = 0;
  virtual void OnScreenChanged(VSLScreenType screenType) = 0;
};

struct VSLScreenLoaderData {
  VSLScreenType ScreenType = VSLScreenType::GameLoader;
  Callback<> OnScreenChanged;
};

// Survives the change of scenes, announces the new screen, and destroys itself.
class VSLScreenLoader : public VSLBaseMonoOf<VSLScreenLoaderData> {
 public:
  static void Describe(Description<VSLScreenLoader>& d);
  using VSLBaseMonoOf::Init;
  void Init(VSLScreenLoaderData injectedData) override;

 private:
  void LoadScene();
  void OnSceneLoaded(const std::string& scene);
};

class VSLScreenService : public VSLBaseService, public IVSLScreenService {
 public:
  static void Describe(Description<VSLScreenService>& d);

  void ChangeScreen(VSLScreenType screenType) override { Change(screenType); }
  void OnScreenChanged(VSLScreenType screenType) override { _screenStack.push_back(screenType); }

 protected:
  void Start() override { OnInitComplete(); }

 private:
  Task<> Change(VSLScreenType screenType);

  Ref<IVSLAssetFactoryService> _factoryService;
  std::vector<VSLScreenType> _screenStack;  // every screen reached, the latest last
};

}  // namespace Vostrel
