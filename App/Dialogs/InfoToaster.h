#pragma once

#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct InfoToasterData {
  static constexpr float MIN_AUTO_CLOSE_TIMER = 1;

  std::string message;
  Ref<Sprite> displayIcon;  // none: only the text
  float autoCloseTimer = MIN_AUTO_CLOSE_TIMER;
  Color displayColor;  // behind the icon

  static void Describe(Description<InfoToasterData>& d);
};

// A short notice in answer to a touch. It replaces the previous one.
void ShowInfo(std::string message);

// A toaster with one message.
class InfoToaster : public VSLDialogOf<InfoToasterData, VSLBaseToaster> {
 public:
  static void Describe(Description<InfoToaster>& d);
  void UpdateData(const Boxed& data = {}) override;

 private:
  void Show(const InfoToasterData& info) override;
  Ref<Node> _iconContainer;
  Ref<Image> _icon, _iconBackground;
  Ref<Text> _text;
};

}  // namespace Vostrel
