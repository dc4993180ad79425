#pragma once

#include "Engine/UI/Event.h"
#include "Engine/UI/Selectable.h"

namespace Engine {

// A handle that is dragged along the rectangle of its parent.
class Track : public Selectable, public IDrag {
 public:
  enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
  Direction direction = Direction::LeftToRight;
  Ref<Node> handle;

  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  bool DragsAtOnce() const override { return true; }
  void OnEnabled() override;
  static void Describe(Description<Track>& d);

 protected:
  virtual Node* Ground() const;          // what the handle moves on
  virtual void MoveTo(float place) = 0;  // of the handle's middle, from 0 to 1
  virtual void ShowValue() = 0;
  void Stretch(Node* node, float from, float to) const;

 private:
  float PlaceOf(Vector2 worldPoint) const;
  float _grip = 0;  // from the handle's middle to the finger
};

class Slider : public Track {
 public:
  float minValue = 0, maxValue = 1;
  bool wholeNumbers = false;
  Ref<Node> fill;  // reaches from the start to the value; a filled image is filled instead
  Event<float> onValueChanged;

  float Value() const { return Allowed(_value); }
  // Sets the value, and tells the listeners if it changed.
  void SetValue(float value) { Set(value, true); }
  void SetValueWithoutNotify(float value) { Set(value, false); }
  float NormalizedValue() const;
  void SetNormalizedValue(float part) { SetValue(Lerp(minValue, maxValue, part)); }

  void OnLateUpdate() override;
  static void Describe(Description<Slider>& d);

 protected:
  Node* Ground() const override;
  void MoveTo(float place) override { SetNormalizedValue(place); }
  void ShowValue() override;

 private:
  float Allowed(float value) const;
  void Set(float value, bool tells);

  float _value = 0, _shown = -1;
};

// Shows which part of something is seen; its handle is as long as that part.
class Scrollbar : public Track {
 public:
  float minHandle = 0.08f;  // part of the bar, so that fingers find it in long lists
  Event<float> onValueChanged;

  float Value() const { return _value; }
  void SetValue(float value);
  float Size() const { return _size; }
  void SetSize(float size);
  // Takes on the position and size of what it scrolls, without telling the listeners.
  void Follow(float value, float size);

  static void Describe(Description<Scrollbar>& d);

 protected:
  void MoveTo(float place) override;
  void ShowValue() override;

 private:
  float HandleSize() const { return std::max(_size, minHandle); }

  float _value = 0, _size = 0.2f;
};

inline auto Members(Track::Direction) {
  using enum Track::Direction;
  return Enumerate<LeftToRight, RightToLeft, BottomToTop, TopToBottom>();
}

}  // namespace Engine
