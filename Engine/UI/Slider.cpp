/*
 * Turns a finger's place along a track into a value and shows that value through the anchors of
 * handle and fill. Track does what both widgets share: it measures places as a part of the
 * ground's length, remembers where the handle was gripped and mirrors reversed directions. Slider
 * maps the place to a range between two limits, while Scrollbar also has a handle size, which
 * shortens the way its handle can go.
 */
#include "Engine/UI/Slider.h"

#include <cmath>

#include "Engine/UI/Image.h"

namespace Engine {
namespace {

const Registered<Slider, Scrollbar> registered;

bool IsReversed(Track::Direction direction) {
  return direction == Track::Direction::RightToLeft || direction == Track::Direction::TopToBottom;
}
// Relies on the order of the enum: the vertical directions must come after the horizontal ones.
bool IsUpright(Track::Direction direction) { return direction >= Track::Direction::BottomToTop; }

}  // namespace

// ---- Track

void Track::Describe(Description<Track>& d) { d.Base<Selectable>().Fields<&Track::direction>().Optional<&Track::handle>(); }

Node* Track::Ground() const { return handle ? handle->Parent() : nullptr; }

float Track::PlaceOf(Vector2 worldPoint) const {
  const Node* ground = Ground();
  if (!ground) return 0;
  const Rect rect = ground->GetRect();
  const Vector2 at = ground->ToLocal(worldPoint);
  const float length = IsUpright(direction) ? rect.height : rect.width;
  if (length <= 0) return 0;
  // On a ground 200 wide that begins at -100, a point at 50 gives 0.75, or 0.25 when reversed.
  // Points outside give less than 0 or more than 1, so the limits are left to the caller.
  const float part = (IsUpright(direction) ? at.y - rect.y : at.x - rect.x) / length;
  return IsReversed(direction) ? 1 - part : part;
}

void Track::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  if (!IsInteractable()) return;
  const bool isOnHandle = handle && handle->GetRect().Contains(handle->ToLocal(event.position));
  // The grip is the finger's distance from the handle's centre, so that the handle does not jump
  // when touched. Taken at 0.55 with the centre at 0.5, it is 0.05, and a drag to 0.75 moves to
  // 0.7.
  _grip = isOnHandle ? PlaceOf(event.position) - PlaceOf(handle->ToWorld()(handle->GetRect().Center())) : 0;
  if (!isOnHandle) MoveTo(PlaceOf(event.position));
}

void Track::OnDrag(const PointerEvent& event) {
  if (IsInteractable()) MoveTo(PlaceOf(event.position) - _grip);
}

void Track::OnEnabled() {
  Selectable::OnEnabled();
  ShowValue();
}

void Track::Stretch(Node* node, float from, float to) const {
  if (!node) return;
  // The ends trade places, so that from stays the smaller one: 0 to 0.3 becomes 0.7 to 1.
  if (IsReversed(direction)) std::tie(from, to) = std::pair(1 - to, 1 - from);
  Vector2 min = node->AnchorMin(), max = node->AnchorMax();
  (IsUpright(direction) ? min.y : min.x) = from;
  (IsUpright(direction) ? max.y : max.x) = to;
  node->SetAnchors(min, max);
}

// ---- Slider

void Slider::Describe(Description<Slider>& d) {
  d.Base<Track>()
      .Fields<&Slider::minValue, &Slider::maxValue, &Slider::wholeNumbers, &Slider::_value, &Slider::onValueChanged>()
      .Optional<&Slider::fill>();
}

float Slider::Allowed(float value) const {
  // If the limits are crossed, this gives minValue, where std::clamp would be undefined.
  value = std::max(minValue, std::min(value, maxValue));
  return wholeNumbers ? std::round(value) : value;
}

float Slider::NormalizedValue() const { return maxValue == minValue ? 0 : (Value() - minValue) / (maxValue - minValue); }

void Slider::Set(float value, bool tells) {
  value = Allowed(value);
  // A listener that sets the same value again ends here instead of calling itself forever.
  if (value == _value) return;
  _value = value;
  ShowValue();
  if (tells) onValueChanged(value);
}

void Slider::OnLateUpdate() {
  Selectable::OnLateUpdate();
  SetValue(_value);  // the limits may have moved
  // New limits can move the handle without touching the value: 5 stands at 0.5 between 0 and 10,
  // but at 0.25 once the maximum is 20.
  if (NormalizedValue() != _shown) ShowValue();
}

Node* Slider::Ground() const {
  if (Node* ground = Track::Ground()) return ground;
  return fill ? fill->Parent() : &GetNode();
}

void Slider::ShowValue() {
  _shown = NormalizedValue();
  Stretch(handle.Get(), _shown, _shown);
  auto* image = fill ? fill->Get<Image>() : nullptr;
  // A filled image is cut by its fill amount and keeps its anchors.
  if (image && image->mode == Image::Mode::Filled) image->fillAmount = _shown;
  else Stretch(fill.Get(), 0, _shown);
}

// ---- Scrollbar

void Scrollbar::Describe(Description<Scrollbar>& d) {
  d.Base<Track>().Fields<&Scrollbar::_value, &Scrollbar::_size, &Scrollbar::minHandle, &Scrollbar::onValueChanged>();
}

void Scrollbar::SetValue(float value) {
  value = std::clamp(value, 0.f, 1.f);
  if (value == _value) return;
  _value = value;
  ShowValue();
  onValueChanged(value);
}

void Scrollbar::SetSize(float size) { Follow(_value, size); }

// Takes over both values without raising onValueChanged, unlike SetValue; the scroll view uses it
// to report its own movement.
void Scrollbar::Follow(float value, float size) {
  value = std::clamp(value, 0.f, 1.f);
  size = std::clamp(size, 0.f, 1.f);
  if (value == _value && size == _size) return;
  _value = value;
  _size = size;
  ShowValue();
}

void Scrollbar::MoveTo(float place) {
  const float size = HandleSize();
  // The place is meant for the handle's centre. With a size of 0.4 the centre runs from 0.2 to
  // 0.8, so a place of 0.5 gives (0.5 - 0.2) / 0.6 = 0.5. A handle that fills the track has
  // nowhere to go, and the division would fail.
  if (size < 1) SetValue((place - size / 2) / (1 - size));
}

void Scrollbar::ShowValue() {
  // The reverse of MoveTo: a value of 0.5 with a size of 0.4 spans 0.3 to 0.7.
  const float size = HandleSize(), from = _value * (1 - size);
  Stretch(handle.Get(), from, from + size);
}

}  // namespace Engine
