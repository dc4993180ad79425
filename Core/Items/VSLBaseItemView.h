#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Base/VSLReactiveObject.h"
#include "Core/Content/IVSLPoolService.h"
#include "Core/Data/UDictionary.h"
#include "Core/Items/VSLItemBaseData.h"
#include "Core/Views/VSLTextComponent.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

class IVSLItemsService;
class VSLRewardToolTip;

// One item: its picture and how much of it. Its animator has the triggers Show, for the first item, and Update.
class VSLBaseItemView : public VSLBaseMonoOf<VSLItemBaseData>, public IVSLPoolable {
 public:
  static void Describe(Description<VSLBaseItemView>& d);
  using VSLBaseMonoOf::Init;
  void Init(VSLItemBaseData item) override;
  const VSLItemBaseData& Item() const { return InjectedData; }

  // The view shows the amount multiplied by this.
  void SetMultiplier(VSLReactiveObject<std::int32_t> multiplier);
  // In place of the amount, until another item comes.
  void SetText(const std::string& text) { amountText->SetText(Boxed(text), false, std::string("{0}")); }
  void ToggleText(bool isShown) { amountText->GetNode().SetActive(isShown); }
  void SetAnimationReady() { _isInitialized = true; }  // the next item plays Update
  void OnRewardPressed();

  void OnGotFromPool() override { GetNode().SetActive(true); }
  void OnReturnedToPool() override;
  void OnDisabled() override;

 private:
  void ShowAmount(const VSLItemBaseData& item);
  void ApplyMultiplier(std::int32_t multiplier);
  void Animate();
  Task<> ShowIcon(VSLItemBaseData item, float delaySeconds, bool isOther);

  Ref<IVSLItemsService> _itemsService;
  Ref<Image> icon;
  Ref<VSLTextComponent> amountText;
  Ref<Animator> animator;
  Ref<VSLRewardToolTip> tooltip;  // tells what a multi item holds
  bool isTexDelayedUpdate = false, isTexDelayedInit = false;
  bool replaceMultiItemAmount = false;  // a multi item shows the amount of its chips
  UDictionary<VSLItemType, std::string> _itemsFormat;
  float convertItemDelayDuration = 0;
  bool isImageLoadDelayed = false;  // a changed item's picture waits for convertItemDelayDuration

  VSLReactiveObject<std::int32_t> _generalMultiplier{nullptr};
  Subscription _followingMultiplier;
  bool _isInitialized = false;
  std::optional<VSLItemBaseData> _currentRewardData;
  int _iconRequest = 0;
};

// An item that waits on a progress bar.
class VSLMilestoneView : public VSLBaseItemView {
 public:
  static void Describe(Description<VSLMilestoneView>& d);
  void SetComplete();

 private:
  Ref<Node> completeBackground, completeCheckMark;
};

}  // namespace Vostrel
