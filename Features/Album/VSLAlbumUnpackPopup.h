#pragma once

#include "Engine/UI/Text.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/Album/VSLAlbumCardComponent.h"

namespace Vostrel {

// What a pack looks like. Its animator has the triggers Click and Open.
class VSLPackAnimationsComponent : public VSLBaseMono {
 public:
  void OnUnpackClicked() { packAnimator->SetTrigger("Click"); }
  void OnPackOpen() { packAnimator->SetTrigger("Open"); }
  static void Describe(Description<VSLPackAnimationsComponent>& d);

 private:
  Ref<Animator> packAnimator;
};

// Packs are opened one after the other: a press tears one up, its cards come face down, turn over and fly off, the new
// ones into the album, the others to the points. A press on the way hurries what is going on.
class VSLAlbumUnpackPopup : public VSLBasePopupOf<VSLAlbumUnpackPopupData> {
 public:
  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnPressed();
  static void Describe(Description<VSLAlbumUnpackPopup>& d);

 protected:
  void OnPopupClosed() override;
  using VSLBasePopupOf::InvokeImpressionEvent;
  void InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView) override;

 private:
  using Cards = std::vector<Ref<VSLUnpackAlbumCardComponent>>;

  Task<> CreatePack();
  void SetPacksCountText();
  Routine Unpack();
  Routine RevealCards();
  Routine SendCardsOff();
  Routine Finish();
  Routine Pause(float seconds);  // a press cuts the pause short
  void LayOut();
  void Land(VSLUnpackAlbumCardComponent& card);
  void ReturnCards();

  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<IVSLPoolService> _poolService;
  Ref<IVSLAssetFactoryService> _factoryService;
  Ref<Animator> backdropAnimator;  // with the triggers Click and NextPack
  Ref<Node> packHolder, plainPack, cardsHolder, tapHint, newCardsExitPoint, duplicatedCardsExitPoint;
  Ref<Node> waiting;  // active while the server is asked; it fades in only if that takes a while
  Ref<Text> packsCountText, duplicatesText, hintText;
  float delayBeforePackOpen = 0.55f, delayAfterPackOpen = 6, delayBeforeClosing = 1.1f;

  Cards _cardsComponents;
  std::optional<std::vector<VSLUnpackCardsComponentData>> _packsResults;  // none until the server has answered
  Ref<VSLPackAnimationsComponent> _packAnimations;
  std::size_t _currentPackIndex = 0;
  std::int32_t _duplicates = 0, _points = 0;
  bool _isReadyToUnpack = false, _isHurried = false;
};

}  // namespace Vostrel
