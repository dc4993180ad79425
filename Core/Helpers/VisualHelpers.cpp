/*
 * Three independent components that change how nodes look. One launches pooled copies and tweens
 * them to a goal, one swaps materials for recoloured copies and puts the old ones back when
 * disabled, and one matches sizes late in the frame. The first two keep lists of what they have
 * touched, which disabling empties.
 */
#include "Core/Helpers/VisualHelpers.h"

namespace Vostrel {

const Registered<MoveAToB, MaterialPropertyOverrider, CopyRectSize> registered;

// ---- Flight

void MoveAToB::Move(Vector2 from, Vector2 to, std::int32_t count) {
  _from = from;
  _to = to;
  if (Clock::Time() < _mayMoveAgain) return;
  // The pause counts from this call, not from the last landing.
  _mayMoveAgain = Clock::Time() + delayBeforeMoveAgain;
  StartRoutine(Fly(std::min(count, maxInstances)));
}

Routine MoveAToB::Fly(std::int32_t count) {
  for (; count > 0; --count) {
    Launch();
    // Without an offset there is no wait, and all copies start in the same frame.
    if (startTimeOffset > 0) co_await Seconds(startTimeOffset);
  }
}

void MoveAToB::Launch() {
  Ref<Node> object;
  if (_pool.empty()) {
    object = &prefabToMove->Copy(&GetNode());
  } else {
    object = _pool.front();
    _pool.pop();
  }
  _flying.push_back(object);
  object->SetActive(true);
  object->SetPosition(_from);
  object->SetScale(startScaleValue);
  // The two parts add up to the duration of the move: with 2 seconds and a midScaleTime of 0.25,
  // 0.5 seconds to the middle scale and 1.5 to the end.
  Sequence::New()
      .Append(Tween::Scale(*object, midScaleValue, duration * midScaleTime).Ease(startScaleEase))
      .Append(Tween::Scale(*object, endScaleValue, duration * (1 - midScaleTime)).Ease(endScaleEase));
  Tween::MoveWorld(*object, _to, duration).Ease(moveEase).OnComplete(this, [this, object] {
    object->SetActive(false);
    std::erase(_flying, object);
    _pool.push(object);
  });
}

void MoveAToB::OnDisabled() {
  // Copies caught in flight have their tweens killed before they return to the pool; otherwise an
  // old tween could move one that is launched again.
  for (const auto& object : std::exchange(_flying, {})) {
    if (!object) continue;
    Tween::KillAll(*object);
    object->SetActive(false);
    _pool.push(object);
  }
  _mayMoveAgain = 0;
}

FIELDS_OF(Component, MoveAToB, &T::prefabToMove, &T::maxInstances, &T::duration, &T::startTimeOffset, &T::delayBeforeMoveAgain,
          &T::moveEase, &T::startScaleEase, &T::endScaleEase, &T::startScaleValue, &T::midScaleValue, &T::endScaleValue, &T::midScaleTime)

// ---- Colours

void MaterialPropertyOverrider::OnEnabled() {
  std::vector<Image*> images;
  std::vector<Text*> texts;
  if (overrideChildren) {
    // Inactive children count too, so one that is shown later already has the colour.
    images = GetNode().GetAllInChildren<Image>(Inactive::Included);
    texts = GetNode().GetAllInChildren<Text>(Inactive::Included);
  } else {
    for (const auto& image : imageElements) images.push_back(image.Get());
    for (const auto& text : textElements) texts.push_back(text.Get());
  }
  for (auto* image : images) Override(*image, imageMaterialToSet, imagesProperty, imagesPropertyColor);
  for (auto* text : texts) Override(*text, textMaterialToSet, textsProperty, textsPropertyColor);
}

void MaterialPropertyOverrider::Override(Graphic& graphic, const Ref<Material>& material, const std::string& property, Color color) {
  // The old material must be noted before the next lines replace it. The colour goes to a copy,
  // since other graphics may share the material.
  _before.emplace_back(&graphic, graphic.material);
  const auto& wanted = material ? material : graphic.material;
  graphic.material = wanted ? wanted->Copy() : Material().Copy();
  graphic.material->SetColor(property, color);
}

void MaterialPropertyOverrider::OnDisabled() {
  for (const auto& [graphic, material] : std::exchange(_before, {})) {
    if (graphic) graphic->material = material;
  }
}

void MaterialPropertyOverrider::Describe(Description<MaterialPropertyOverrider>& d) {
  using M = MaterialPropertyOverrider;
  d.Base<Component>()
      .Fields<&M::overrideChildren, &M::imagesProperty, &M::textsProperty, &M::imagesPropertyColor, &M::textsPropertyColor>();
  d.Optional<&M::imageElements, &M::textElements, &M::imageMaterialToSet, &M::textMaterialToSet>();
}

// ---- Size

void CopyRectSize::OnLateUpdate() {
  if (!target) return;
  Vector2 size = GetNode().Size();
  if (copyWidth) size.x = target->Size().x;
  if (copyHeight) size.y = target->Size().y;
  // An axis that isn't copied keeps its own size, and an equal size isn't set again.
  if (size != GetNode().Size()) GetNode().SetSize(size);
}

FIELDS_OF(Component, CopyRectSize, &T::target, &T::copyHeight, &T::copyWidth)

}  // namespace Vostrel
