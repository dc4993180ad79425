#pragma once

#include "App/Events/EventIcon.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Views/VSLTextComponent.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"

namespace Vostrel {

// The live op's icon in the lobby. Its ring shows the current bar.
class VSLMissionLobbyIconComponent : public VSLBaseMono {
 public:
  void Init() override;
  static void Describe(Description<VSLMissionLobbyIconComponent>& d);

 private:
  void Refresh();
  void OnPressed() { _liveOpsService->OnIconPressed(); }

  Ref<IVSLLiveOpsService> _liveOpsService;
  Ref<EventIcon> icon;
};

// The root of a multiplier badge in the live op's bundle.
class VSLMissionTableMultComponent : public Component {
 public:
  void SetMultiplier(std::int32_t multiplier) { text->SetText(Boxed(multiplier)); }
  static void Describe(Description<VSLMissionTableMultComponent>& d);

 private:
  Ref<VSLTextComponent> text;
};

// Keeps a multiplier badge in a TablePlace while that table gives points.
class VSLMissionBadgePlace : public Component {
 public:
  void Show(std::string badge, std::int32_t tableId);
  void OnCreated() override;
  static void Describe(Description<VSLMissionBadgePlace>& d) { d.Base<Component>(); }

 private:
  void Refresh();

  std::string _badge;  // a template of the live op's bundle
  std::int32_t _tableId = 0;
  Ref<Node> _shown;
};

}  // namespace Vostrel
