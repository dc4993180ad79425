#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The label of a countdown that others run.
class VSLTimerView : public Component {
 public:
  Ref<Text> TimerText() const { return timerText; }
  void SetText(const std::string& text) { timerText->text = text; }
  static void Describe(Description<VSLTimerView>& d);

 private:
  Ref<Text> timerText;
};

}  // namespace Vostrel
