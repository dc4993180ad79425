/*
 * Shows the player's picture at once, then asks the service locator for the VIP service, which
 * decides about the frame. The asking is a routine, as the service can come late. Another Init
 * renews the picture and stops a routine that still waits before it starts a new one.
 */
#include "Core/Views/VSLPlayerAvatarView.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLPlayerAvatarView> registered;
constexpr int kTries = 5;

}  // namespace

void VSLPlayerAvatarView::Init() {
  VSLBaseMono::Init();
  SetPlayerImage();
  StopAllRoutines();
  StartRoutine(WaitForVIPService());
}

void VSLPlayerAvatarView::SetPlayerImage() {
  if (const auto own = IVSLPlayerPictures::Current) {
    _picture.Show(*this, _maskImage, _avatarImage, own->AvatarId(), own->HasSocialPicture());
  }
}

// The VIP service starts with the login, perhaps after this view.
Routine VSLPlayerAvatarView::WaitForVIPService() {
  // The first of 5 lookups is immediate and each failure is followed by 0.75 seconds, so the
  // report comes after about 3.75 seconds.
  for (int tries = 0; tries < kTries; ++tries) {
    const auto* locator = VSLServiceLocator::Instance();
    _vipService = locator ? locator->FindCachedService<IVSLVIPService>() : nullptr;
    if (_vipService) {
      SetVIPFrame();
      co_return;
    }
    co_await Seconds(VIP_SERVICE_INIT_RETRY_COOLDOWN);
  }
  const auto* locator = VSLServiceLocator::Instance();
  // A disabled service is expected to be absent, so it isn't reported.
  if (locator && locator->IsDisabled("IVSLVIPService")) co_return;
  VSLLogger::LogException("Couldn't get VIPService in PlayerAvatarView.");
}

void VSLPlayerAvatarView::SetVIPFrame() {
  const bool isVIP = _vipService->IsVIP();
  if (isVIP) {
    // If there is no frame for the tier, the sprite already set stays.
    if (const auto frame = _vipService->GetProfileFrame(_vipService->GetVIPTier(), _isFrameWithRibbon)) _vipFrame->sprite = frame;
  }
  // The frame needs a sprite in either case; a player who isn't VIP gets the one already set.
  SetFrameActive((isVIP || shouldAlwaysShowFrame) && _vipFrame->sprite);
}

void VSLPlayerAvatarView::Describe(Description<VSLPlayerAvatarView>& d) {
  using T = VSLPlayerAvatarView;
  d.Base<VSLBaseMono>().Fields<&T::_maskImage, &T::_avatarImage, &T::_vipFrame, &T::_isFrameWithRibbon, &T::shouldAlwaysShowFrame>();
  d.Methods<&T::SetPlayerImage, &T::SetFrameActive>();
}

}  // namespace Vostrel
