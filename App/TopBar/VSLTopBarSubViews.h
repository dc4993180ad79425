#pragma once

#include "Core/Economy/VSLCurrency.h"
#include "Core/Motion/VSLAnimationView.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A currency on a top bar: what the player has of it, with a button that leads to more.
class VSLTopBarSubView : public Component {
 public:
  void Initialize(VSLCurrency type, Callback<VSLCurrency> onClick);
  void SetActive(bool isActive) { GetNode().SetActive(isActive); }
  void SetBalance(const std::string& text) { _currencyAmountText->text = text; }
  void SetIcon(Ref<Sprite> icon);
  void SetPlusIconActive(bool isActive);

  void ShowTooltip(const std::string& message);
  void CloseTooltip(const Callback<>& closed = {});

  // Where icons of this currency start and land; none when the template names no such place.
  Ref<Node> AnimationAPoint() const { return _animationAPoint; }
  Ref<Node> AnimationBPoint() const { return _animationBPoint; }
  // Lets the icon jump a little when a flying one lands.
  void Bounce();

  void OnSubViewClicked() { _clickEvent(_subViewType); }
  void OnDisabled() override { HideTooltip(); }
  static void Describe(Description<VSLTopBarSubView>& d);

 private:
  void HideTooltip();

  Ref<Node> _animationAPoint, _animationBPoint, _plusIconObject;
  Ref<Image> _currencyIconImage;
  Ref<Text> _currencyAmountText, _tooltipText;
  Ref<VSLAnimationView> _tooltipView;
  Callback<VSLCurrency> _clickEvent;
  VSLCurrency _subViewType = VSLCurrency::none;
};

// The player's picture, level and way to the next one.
class VSLTopBarProfileSubView : public Component {
 public:
  void Initialize(Callback<VSLCurrency> onClick) { _clickEvent = std::move(onClick); }
  void SetActive(bool isActive) { GetNode().SetActive(isActive); }
  void SetProgression(std::int64_t level, float progress);
  Ref<Node> AnimationBPoint() const { return _animationBPoint; }

  void OnSubViewClicked() { _clickEvent(VSLCurrency::xp); }
  static void Describe(Description<VSLTopBarProfileSubView>& d);

 private:
  Ref<Node> _animationBPoint;
  Ref<Text> _levelText;
  Ref<Image> _progressionSliderImage;
  Callback<VSLCurrency> _clickEvent;
};

}  // namespace Vostrel
