/*
 * Runs the celebrations for a finished set and for the finished album. The set's popup shows icon
 * and reward and starts the collect animation as it closes. The album's sequence leads from the
 * reward page to the start-over page and, on request, to a page explaining the reset; button
 * clicks drive it, and a flag keeps the collecting step from running twice at once.
 */
#include "Features/Album/VSLAlbumCompleteSequence.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<VSLAlbumSetCompletePopup, VSLAlbumCompleteSequence> registered;

}  // namespace

// ---- A set

void VSLAlbumSetCompletePopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopupOf::Init(std::move(data));
  VSLLogger::Log("Set complete popup opened for set " + Data().SetId);
  Sound::Play("winner");
  auto icon = _albumService->GetSetIconComponentData(Data().SetId);
  // Replaces the value in this popup's own icon data instead of changing the old one, so other
  // icons of the set keep their badge.
  icon.HasNewCardsReactive = VSLReactiveObject(false);  // no badge: the new cards have just been seen
  setIcon->Init(std::move(icon));
  rewardsContainerView->Init(_albumService->GetSetRewards(Data().SetId));
}

void VSLAlbumSetCompletePopup::OnPopupClosed() {
  _albumService->ShowSetCollectAnimation(Data().SetId);
  VSLBasePopupOf::OnPopupClosed();
}

void VSLAlbumSetCompletePopup::Describe(Description<VSLAlbumSetCompletePopup>& d) {
  using T = VSLAlbumSetCompletePopup;
  d.Base<VSLBasePopupOf>().Injected<&T::_albumService>().Fields<&T::setIcon, &T::rewardsContainerView>();
}

// ---- The album

void VSLAlbumCompleteSequence::Init(Callback<> completed) {
  VSLBaseMono::Init();
  GetNode().SetActive(true);
  _completed = std::move(completed);
  albumCompleteRewardsView->Init(_albumService->GetAlbumRewards());
  albumCompletePage->TryShow();
  Sound::Play("winner");
}

// While the page still appears, it can't be hidden.
void VSLAlbumCompleteSequence::OnCollectButtonClicked() {
  // The page is tested first, so a click that comes too early doesn't set _isPlaying and block the
  // next one.
  if (albumCompletePage->IsPanelActive() && !std::exchange(_isPlaying, true)) StartRoutine(Collect());
}

Routine VSLAlbumCompleteSequence::Collect() {
  albumCompletePage->TryHide(false);
  // With the default delays the rewards start to fly 0.5 seconds after the click, and the
  // start-over page follows at 1.5 seconds. Clicks are ignored until then, and _completed is
  // called last.
  co_await Seconds(delayBeforeCollectAnimation);
  _albumService->ShowAlbumCollectAnimation();
  co_await Seconds(delayAfterCollectAnimation);
  albumStartOverPage->TryShow();
  _isPlaying = false;
  _completed.SafeInvoke();
}

void VSLAlbumCompleteSequence::OnViewButtonClicked() {
  // The next page waits for this one to be gone, so the two don't overlap.
  albumStartOverPage->TryHide(false, [this] {
    albumResetTutorialPage->TryShow();
    resetAlbumButtonGlow->SetActive(true);
  });
}

void VSLAlbumCompleteSequence::OnResetTutorialButtonClicked() {
  albumResetTutorialPage->TryHide(false);
  resetAlbumButtonGlow->SetActive(false);
}

void VSLAlbumCompleteSequence::Describe(Description<VSLAlbumCompleteSequence>& d) {
  using T = VSLAlbumCompleteSequence;
  d.Base<VSLBaseMono>().Injected<&T::_albumService>();
  d.Fields<&T::albumCompletePage, &T::albumStartOverPage, &T::albumResetTutorialPage, &T::albumCompleteRewardsView,
           &T::resetAlbumButtonGlow, &T::delayBeforeCollectAnimation, &T::delayAfterCollectAnimation>();
  d.Methods<&T::OnCollectButtonClicked, &T::OnViewButtonClicked, &T::OnResetTutorialButtonClicked>();
}

}  // namespace Vostrel
