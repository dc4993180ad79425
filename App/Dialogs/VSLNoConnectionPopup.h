#pragma once

#include "Core/Popups/VSLBasePopup.h"

namespace Vostrel {

// Stays until the game server can be reached again.
class VSLNoConnectionPopup : public VSLBasePopup {
 public:
  static void Describe(Description<VSLNoConnectionPopup>& d);

  static void Show();  // over whatever there is
  static void CloseAll();

  void OnEnabled() override;
  void OnBackPressed() override {}
  void OnScreenChanged(const VSLOnScreenChangedEvent& event) override;

 protected:
  std::string FeatureName() const override { return "system_popup"; }
  std::string ImpressionName() const override { return "no_internet"; }
  void OnPopupClosed() override;

 private:
  static inline Callback<> _closing;
  static inline bool _isLost = false;  // since the last Show
  Ref<Animator> spinnerAnimator;
};

}  // namespace Vostrel
