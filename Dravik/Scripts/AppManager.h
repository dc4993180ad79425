#pragma once

#include "Core/BaseMono/VSLSingleton.h"

namespace Vostrel {

class AppManager : public VSLSingleton<AppManager> {
 public:
  static void Describe(Description<AppManager>& d) { d.Base<VSLSingleton<AppManager>>(); }

  void SendChangeCountry(const std::string& newCountry);
  void OnUserActionLogOut();
  void CloseAllPopupsAndDialogs();
  static void Quit();

  void Init() override { World::SurviveScenes(GetNode()); }
};

}  // namespace Vostrel
