#pragma once

#include "Engine/UI/Event.h"
#include "Engine/UI/Selectable.h"

namespace Engine {

class Button : public Selectable, public IPointerClick {
 public:
  Event<> onClick;
  std::string sound;  // for who listens to `clicked`

  // Hears every click of every button, before its own listeners.
  static inline Callback<Button&> clicked;

  // As if it had been touched.
  void Click();
  void OnPointerClick(const PointerEvent& event) override { Click(); }
  static void Describe(Description<Button>& d);
};

}  // namespace Engine
