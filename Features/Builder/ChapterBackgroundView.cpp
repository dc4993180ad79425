#include "Features/Builder/ChapterBackgroundView.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<ChapterBackgroundView> registered;

// How far each layer moves sideways. Items below the screen's middle count as near.
constexpr float kGround = 12, kFar = 24, kNear = 60, kHeight = 1920;
// Far items stand at this height and are at most this tall. Near ones shrink and step aside for the lobby's button.
constexpr float kBaseline = 290, kTallest = 560, kSmallest = 0.5f, kNearScale = 0.72f, kNearAside = 1.14f;

}  // namespace

void ChapterBackgroundView::OnCreated() {
  for (const auto& item : _items) _places.push_back(item->GetNode().AnchoredPosition());
}

void ChapterBackgroundView::Frame(const Framing& framing) {
  const auto [aside, top, bottom, fit] = framing;
  const float height = GetNode().GetRect().height;
  // The horizon goes to the gap's lower edge, as far as the ground's picture reaches beyond the screen.
  const float spare = std::max(0.f, _ground->Size().y - height) / 2, lift = std::clamp(bottom - kBaseline, -spare, spare);
  const float farScale = std::lerp(1.f, std::clamp((top - kBaseline - lift) / kTallest, kSmallest, 1.f), fit);
  const float nearScale = std::lerp(1.f, kNearScale, fit);
  // On slim phones there is more room further down.
  const float down = std::max(0.f, height - kHeight) / 2;
  _ground->SetAnchoredPosition({-aside * kGround, lift});
  for (std::size_t i = 0; i < _items.size(); ++i) {
    const auto [x, y] = _places[i];
    const bool isFar = y > 0;
    const float scale = isFar ? farScale : nearScale;
    Node& item = _items[i]->GetNode();
    item.SetScale({scale, scale, 1});
    item.SetAnchoredPosition(isFar ? Vector2{x - aside * kFar, kBaseline + lift + (y - kBaseline) * scale * scale}
                                   : Vector2{x * std::lerp(1.f, kNearAside, fit) - aside * kNear, y - down});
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
