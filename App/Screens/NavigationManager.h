#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Core/Popups/IVSLPopupService.h"

namespace Vostrel {

// Brings the phone's back key to what is in front: a popup or a dialog, else the question whether to leave. Only the
// lobby and the table can be left.
class NavigationManager : public VSLSingleton<NavigationManager> {
 public:
  static void Describe(Description<NavigationManager>& d);

  void Init() override { World::SurviveScenes(GetNode()); }
  void OnUpdate() override;
  void NavigateBack();

 private:
  bool IsDialogBeforePopups() const;

  Ref<IVSLPopupService> _popupService;
  Ref<IVSLEventsService> _eventsService;
};

}  // namespace Vostrel
