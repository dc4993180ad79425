#pragma once

#include "App/Events/EventIcon.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Views/VSLTextComponent.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"

namespace Vostrel {

// The mission in the lobby, whose ring is the bar that is filled next.
class VSLMissionLobbyIconComponent : public VSLBaseMono {
 public:
  void Init() override;
  static void Describe(Description<VSLMissionLobbyIconComponent>& d);

 private:
  void ShowProgress();
  void OnPressed() { _liveOpsService->OnIconPressed(); }

  Ref<IVSLLiveOpsService> _liveOpsService;
  Ref<EventIcon> icon;
};

// On the root of the badge that comes with a mission.
class VSLMissionTableMultComponent : public Component {
 public:
  void SetMultiplier(std::int32_t multiplier) { text->SetText(Boxed(multiplier)); }
  static void Describe(Description<VSLMissionTableMultComponent>& d);

 private:
  Ref<VSLTextComponent> text;
};

// Where a table tells how often it counts for the mission. While it doesn't, nothing is there.
class VSLMissionBadgePlace : public Component {
 public:
  void SetTable(std::int32_t tableId);
  void OnCreated() override;
  static void Describe(Description<VSLMissionBadgePlace>& d);

 private:
  void Refresh();

  std::string badge = "mission_collect_multiplier";  // a view of the mission
  std::int32_t _tableId = 0;
  Ref<Node> _shown;
};

}  // namespace Vostrel
