#pragma once

#include "Core/Popups/IVSLPopupService.h"
#include "Engine/UI/Text.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"

namespace Vostrel {

// On the root of the icon that comes with a mission.
class VSLMissionLobbyIconComponent : public Component {
 public:
  Callback<> onIconPressed;

  void SetTimeLabel(const std::string& text, bool isThresholdPassed);
  void OnPressed() { onIconPressed.SafeInvoke(); }
  static void Describe(Description<VSLMissionLobbyIconComponent>& d);

 private:
  Ref<Text> timeLabel;
};

// Shows in the lobby that a mission runs, and for how long. Its popup leads to a table.
class LobbyLiveOpIcon : public Component {
 public:
  void OnStart() override;
  static void Describe(Description<LobbyLiveOpIcon>& d);

 private:
  void OnLiveOpsUpdated();
  void Show();
  Routine Hide();
  void ShowTime();
  void OnPressed();
  void OnCta(const VSLOnCtaPressedInMissionPopupEvent&);
  void OnPopupClosed(const VSLOnPopupClosedEvent& event);

  Ref<IVSLLiveOpsService> _liveOpsService;
  Ref<VSLMissionLobbyIconComponent> _icon;
  RoutineHandle _hiding;
};

}  // namespace Vostrel
