#pragma once

#include "Core/Views/VSLUIComponentBase.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct VSLInfoToggleViewSettings : VSLUIComponentSettingsBase {
  std::string InfoText;
  std::int32_t AutoCloseTime = 0;  // seconds
};

// An information bubble that a button opens and closes; it also closes by itself.
class VSLInfoToggleView : public VSLUIComponentBase {
 public:
  void Initialize(const UIComponentSettings& settings) override;
  void Clear() override;

  // Presses while it opens or closes are ignored.
  void OnButtonPressed(bool enable);
  void UpdateText(const std::string& text) { _infoText->text = text; }
  void OnAnimationCompleted() { _currentAnimationEnumerator = {}; }
  std::string TimerId() const;
  static void Describe(Description<VSLInfoToggleView>& d);

 private:
  void StopCountdown();

  Ref<Text> _infoText;
  Ref<Animator> _animator;
  RoutineHandle _currentAnimationEnumerator;
  std::int32_t _autoCloseTime = 0;
  bool _counts = false;
};

struct VSLColorSetterSettings : VSLUIComponentSettingsBase {
  std::vector<Color> Colors;
};

// Tints its images, the first with the first colour and so on.
class VSLColorSetterView : public VSLUIComponentBase {
 public:
  void Initialize(const UIComponentSettings& settings) override;
  static void Describe(Description<VSLColorSetterView>& d);

 private:
  std::vector<Ref<Image>> _images;
};

}  // namespace Vostrel
