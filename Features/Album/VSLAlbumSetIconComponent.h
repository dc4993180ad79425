/*
 * Declares the icon of a card set, used on the album's main page, in the navigation bar and on a
 * set's own page. It takes its data through Init and reports presses through the action in that
 * data, so its owner decides what a press does.
 */
#pragma once

#include "Core/Content/IVSLPoolService.h"
#include "Core/Scrolling/PageInterfaces.h"
#include "Core/Views/VSLAssetLoaders.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"
#include "Features/Album/VSLAlbumViewData.h"

namespace Vostrel {

// Stands for a set: how far it is, and whether it has cards that the player hasn't looked at.
class VSLAlbumSetIconComponent : public VSLBaseMonoOf<VSLAlbumSetIconComponentData>,
                                 public IVSLPoolable,
                                 public IVSLPageFocusable,
                                 public IVSLBasePageComponent {
 public:
  using VSLBaseMonoOf::Init;
  void Init(VSLAlbumSetIconComponentData set) override;
  // On the main page this opens the set, in the bar it moves the pager.
  void OnIconClicked() { InjectedData.OnClickedAction.SafeInvoke(); }

  void OnPageFocusStart() override { SetFocus(true); }
  void OnPageUnFocusStart() override { SetFocus(false); }
  Node& Rect() override { return GetNode(); }
  // Clears whatever scale the icon was left with by its last use.
  void OnGotFromPool() override { GetNode().SetScale({1, 1, 1}); }
  void OnReturnedToPool() override;
  static void Describe(Description<VSLAlbumSetIconComponent>& d);

 private:
  void SetFocus(bool isFocused);
  void UpdateIndicator(bool hasNews) { indicator->SetActive(hasNews); }
  void UpdateProgress(float amount);

  Ref<Text> nameText;
  Ref<VSLImageLoaderComponent> setIconImageLoader;
  Ref<VSLMaterialsLoaderComponent> spriteMaterialsLoader, textMaterialsLoader;
  Ref<VSLFillTweenBase> progressBar;
  Ref<Animator> animator;
  Ref<Node> indicator, completeMark;
  // Init starts both, OnReturnedToPool ends them.
  Subscription _followingNews, _followingProgress;
};

}  // namespace Vostrel
