#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Banners/IVSLBannersService.h"

namespace Vostrel {

struct VSLBannerIconData {
  std::int32_t BannerId = 0;
  VSLBannerIconLocation Location = VSLBannerIconLocation::lobby;
  std::int32_t IconIndex = 0;  // those of the lobby appear one after another
};

// Opens a banner, and goes with it. Its animator has the triggers "open", "opened" (again) and "close".
class VSLBannerIcon : public VSLBaseMonoOf<VSLBannerIconData> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(VSLBannerIconData data) override;

  void OnEnabled() override;
  void OnClick();
  static void Describe(Description<VSLBannerIcon>& d);

 private:
  void Refresh();
  void SetIndicator(std::int32_t id, bool shown);
  void OnCloseRequest(std::int32_t id);
  Routine Count();
  Routine Open(float delay);
  void Close();

  Ref<IVSLBannersService> _bannersService;
  Ref<Image> icon;
  Ref<Text> timerText;
  Ref<Node> timerHolder, indicator;
  Ref<Animator> animator;
  bool _isOpen = false, _closing = false;
};

}  // namespace Vostrel
