#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A number label that shows at most "999+".
class VSLTextNumberLimited : public Component {
 public:
  Ref<Text> textLabel;  // none: the node's own
  std::int64_t MaxLimitValue = 999;
  std::string textFormatDefault = "{0}", textFormatLimited = "{0}+";

  void SetValue(std::int64_t value);
  static void Describe(Description<VSLTextNumberLimited>& d);
};

// A badge that counts something and hides when there is nothing.
class VSLCounterIndicator : public Component {
 public:
  void SetCounter(std::uint32_t value);
  static void Describe(Description<VSLCounterIndicator>& d);

 private:
  std::uint32_t _maxNumber = 999, _minNumber = 0;
  Ref<Text> text;
  Ref<Node> indicator;
  std::uint32_t _counter = 0;
};

// A placeholder for a frame rate display. Players never see it: it goes as soon as it starts.
class FPSCounter : public Component {
 public:
  void OnStart() override;
  static void Describe(Description<FPSCounter>& d);
};

}  // namespace Vostrel
