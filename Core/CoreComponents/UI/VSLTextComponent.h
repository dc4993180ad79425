#pragma once

#include "Core/CoreComponents/UI/IVSLTextSetter.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A label that writes values in a format of its own.
class VSLTextComponent : public Component, public IVSLTextSetter {
 public:
  std::string textFormat = "{0}";
  Ref<Text> textLabel;  // none: the node's own

  void SetText(const Boxed& value, bool useDelay = false, const CustomFormatter* formatProvider = nullptr) override;
  void SetText(const Boxed& value1, const Boxed& value2, bool useDelay = false,
               const CustomFormatter* formatProvider = nullptr);
  void SetColor(Color color) { GetTextComponent()->color = color; }
  Ref<Text> GetTextComponent() const;

  static void Describe(Description<VSLTextComponent>& d);
};

}  // namespace Vostrel
