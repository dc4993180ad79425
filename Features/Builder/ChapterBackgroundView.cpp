#include "Features/Builder/ChapterBackgroundView.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<ChapterBackgroundView> registered;

// How far each layer moves sideways. Items below the screen's middle count as near.
constexpr float kGround = 12, kFar = 24, kNear = 60, kHeight = 1920;

}  // namespace

void ChapterBackgroundView::OnCreated() {
  for (const auto& item : _items) _places.push_back(item->GetNode().AnchoredPosition());
}

void ChapterBackgroundView::Lean(float aside) {
  _ground->SetAnchoredPosition({-aside * kGround, 0});
  // On slim phones there is more room further down.
  const float down = std::max(0.f, GetNode().GetRect().height - kHeight) / 2;
  for (std::size_t i = 0; i < _items.size(); ++i) {
    const auto [x, y] = _places[i];
    const Vector2 moved = y > 0 ? Vector2{x - aside * kFar, y} : Vector2{x - aside * kNear, y - down};
    _items[i]->GetNode().SetAnchoredPosition(moved);
  }
}

void ChapterBackgroundView::Show(const std::vector<std::string>& builtItems) {
  for (const auto& item : _items) item->GetNode().SetActive(std::ranges::count(builtItems, item->GetNode().name) != 0);
}

Node* ChapterBackgroundView::ItemOf(const std::string& item) const {
  const auto found = std::ranges::find(_items, item, [](const auto& one) { return one->GetNode().name; });
  if (found != _items.end()) return &(*found)->GetNode();
  VSLLogger::LogException(Format("Builder Item id: {0} not in dictionary", item));
  return nullptr;
}

Routine ChapterBackgroundView::BuildChapterItem(std::string item) {
  auto* node = ItemOf(item);
  if (!node) co_return;
  node->SetActive(true);
  Sound::Play("Builder_built");
  const Ref animator(node->Get<Animator>());
  co_await PlayState(animator, "Build", 0);
}

FIELDS_OF(Component, ChapterBackgroundView, &T::_ground, &T::_items)

}  // namespace Vostrel
