#pragma once

#include "Engine/UI/Event.h"
#include "Engine/UI/Selectable.h"

namespace Engine {

class Button : public Selectable, public IPointerClick {
 public:
  Event<> onClick;
  std::string sound;  // the name of its click sound, for listeners of `clicked`

  // Hears every click of every button, before its own listeners.
  static inline Callback<Button&> clicked;

  // Clicks the button as a touch would.
  void Click();
  void OnPointerClick(const PointerEvent& event) override { Click(); }
  static void Describe(Description<Button>& d);
};

}  // namespace Engine
