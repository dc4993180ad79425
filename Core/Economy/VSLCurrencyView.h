#pragma once

#include "Core/Items/VSLItemBaseData.h"
#include "Core/Views/VSLSettingsViews.h"
#include "Engine/Loop/Task.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {

struct VSLCurrencyViewSettings : VSLUniqueKeyUIComponentSettings {
  std::string Title;
  Ref<Sprite> Icon;
  std::string CurrencyValue, CurrencyWasValue;
  bool ShowScratch = false;  // strikes the former value through
  std::shared_ptr<VSLColorSetterSettings> GlowSettings;
};

// One currency of an offer: its icon, how much of it, and how much it was before. A template may leave parts out.
class VSLCurrencyView : public VSLUniqueKeyUIComponentBase {
 public:
  using VSLUniqueKeyUIComponentBase::Initialize;
  void Initialize(const VSLUniqueKeyUIComponentSettings& settings) override;
  void UpdateValues(const std::string& value, const std::string& wasValue);
  void UpdateIcon(const Ref<Sprite>& icon);
  // Leaves only the background.
  void SetCurrencyVisuals(bool isVisible);
  static void Describe(Description<VSLCurrencyView>& d);

 private:
  Ref<Text> _titleText, _valueText, _wasValueText;
  Ref<Node> _scratchImage;
  Ref<Image> _iconImage;
};

// A reward that adds up while more of it is won.
class VSLSingleRewardElement : public Component {
 public:
  std::int32_t id = 0;
  VSLCurrency currencyType = VSLCurrency::none;
  VSLItemBaseData itemData;
  Ref<Group> group;
  Ref<VSLCurrencyView> currencyView;

  void AnimateCollect() { animator->Play(stateNameCollect); }
  // Ends when the new value may be shown.
  Task<> AnimateUpdate();
  float GetCurrentAnimationDuration() const { return animator->CurrentState().length; }

  std::int64_t CurrentCurrencyValue() const { return _currentCurrencyValue; }
  void SetCurrentCurrencyValue(std::int64_t value) { _currentCurrencyValue = value; }
  void AddReward(std::int64_t valueToAdd) { _currentCurrencyValue += valueToAdd; }
  void Clear();
  static void Describe(Description<VSLSingleRewardElement>& d);

 private:
  Ref<Animator> animator;
  float _updateValueDelay = 0.75f;
  std::string stateNameCollect = "Collect", stateNameUpdate = "Update";
  std::int64_t _currentCurrencyValue = 0;
};

}  // namespace Vostrel
