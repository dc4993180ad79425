#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Input/Input.h"

namespace Vostrel {

// Does something once, with the next touch of the screen.
class UIPointerHandler : public Component {
 public:
  void AddCallback(Callback<> callback) { _callbacks.push_back(std::move(callback)); }

  void OnUpdate() override;
  static void Describe(Description<UIPointerHandler>& d);

 private:
  std::vector<Callback<>> _callbacks;
};

// Writes strokes of a finger to the log.
class SwiperGesture : public Component {
 public:
  void OnUpdate() override;
  static void Describe(Description<SwiperGesture>& d);

 private:
  Vector2 startPosition;
  double startTime = 0;
};

// Moves its node against the finger's movement. There is only one instance.
class TouchManager : public Component {
 public:
  static inline Ref<TouchManager> instance;
  float speed = 0.1f;

  void OnCreated() override;
  void OnUpdate() override;
  static void Describe(Description<TouchManager>& d);
};

}  // namespace Vostrel
