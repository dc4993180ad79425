#pragma once

#include "App/Events/EventIcon.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Tween.h"
#include "Features/Vault/IVSLVaultService.h"

namespace Vostrel {

// The vault in the lobby or at the table, whose ring fills with the hands that are played.
class VSLVaultIconView : public VSLBaseMono {
 public:
  static void Describe(Description<VSLVaultIconView>& d);
  void Init() override;
  void OnEnabled() override;
  void OnClicked();

 private:
  void ShowState();
  void ShowProgress(float progress);
  void OnProgress(const VSLOnVaultTableProgress& event);
  void Report(const std::string& action = {}) const;

  Ref<IVSLVaultService> _vaultService;
  Ref<EventIcon> icon;
  Ref<Image> progress;
  Ref<Animator> _animator, _milestoneReachedAnimator;
  VSLScreensEnum screen = VSLScreensEnum::LOBBY;  // the screen that this icon is for
  Tween _filling;
};

}  // namespace Vostrel
