#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Services/IVSLVIPService.h"
#include "Core/Views/VSLPlayerPicture.h"

namespace Vostrel {

// The player's own picture in its frame.
class VSLPlayerAvatarView : public VSLBaseMono {
 public:
  static constexpr float VIP_SERVICE_INIT_RETRY_COOLDOWN = 0.75f;

  void OnStart() override { Init(); }
  void Init() override;
  void SetPlayerImage();
  void SetFrameActive(bool isActive) { _vipFrame->GetNode().SetActive(isActive); }
  static void Describe(Description<VSLPlayerAvatarView>& d);

 private:
  Routine WaitForVIPService();
  void SetVIPFrame();

  Ref<Image> _maskImage;    // the round picture; a plain colour behind a default avatar
  Ref<Image> _avatarImage;  // the default avatar
  Ref<Image> _vipFrame;
  bool _isFrameWithRibbon = false;
  bool shouldAlwaysShowFrame = false;  // also for players without a tier
  Ref<IVSLVIPService> _vipService;
  VSLPlayerPicture _picture;
};

}  // namespace Vostrel
