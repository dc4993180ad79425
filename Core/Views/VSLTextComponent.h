#pragma once

#include "Core/Views/IVSLTextSetter.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A label that writes values in a format of its own.
class VSLTextComponent : public Component, public IVSLTextSetter {
 public:
  std::string textFormat = "{0}";
  Ref<Text> textLabel;     // none: the node's own
  float delaySeconds = 0;  // of texts that are set with a delay; a later text takes the place of one that waits
  float rollSpeed = 1;     // seconds that a number rolls

  void SetText(const Boxed& value, bool useDelay = false, const CustomFormatter* formatProvider = nullptr) override;
  void SetText(const Boxed& value, bool useDelay, const std::string& overrideTxtFormat);
  template <class V>
    requires(!std::same_as<V, bool>)
  void SetText(const Boxed& value1, const V& value2, bool useDelay = false, const CustomFormatter* formatProvider = nullptr) {
    const Boxed values[] = {value1, value2};
    Show(textFormat, values, useDelay, formatProvider ? formatProvider : FormatProvider());
  }
  // The formatter of values that are set without one.
  void SetFormatProvider(std::shared_ptr<const CustomFormatter> provider) { _formatProvider = std::move(provider); }

  // Counts from the number of the last roll to this one.
  void RollTo(std::int64_t target);

  void SetMaterial(Ref<Material> material) { GetTextComponent()->material = std::move(material); }
  void SetColor(Color color) { GetTextComponent()->color = color; }
  Ref<Text> GetTextComponent() const;

  static void Describe(Description<VSLTextComponent>& d);

 protected:
  virtual const CustomFormatter* FormatProvider() const { return _formatProvider.get(); }
  virtual void SetLabelText();

  std::string _textToSet;

 private:
  void Show(const std::string& format, std::span<const Boxed> values, bool useDelay, const CustomFormatter* provider);

  std::int64_t _rollTarget = 0;  // reached by the last roll that ended
  bool _isRolling = false;
  std::shared_ptr<const CustomFormatter> _formatProvider;
};

}  // namespace Vostrel
