/*
 * Spreads the table's things over the added height of a tall screen. Collect notes their design
 * positions once at the start, and OnUpdate works out new ones from these notes whenever the
 * height changes, so repeated changes don't add up.
 */
#include "Features/Table/TallTable.h"

#include "Engine/Render/Screen.h"

namespace Vostrel {
namespace {

const Registered<TallTable> registered;

constexpr float kFoot = -634, kHead = 585;  // the player's own plate, and the upper faces
constexpr float kMostAdded = 600;
constexpr float kHeadMoves = 0.16f, kFootMoves = 0.5f;  // of the added height; the foot keeps its distance to the buttons

// With 100 added, a thing at the foot moves down 50, one halfway up at -24.5 moves 33, and one at
// the head 16. Below the foot the share stays at one half.
float Moved(float y, float added) {
  const float part = std::max(0.f, (y - kFoot) / (kHead - kFoot));
  return y - added * std::lerp(kFootMoves, kHeadMoves, part);
}

}  // namespace

void TallTable::Describe(Description<TallTable>& d) { d.Base<Component>().Field<&TallTable::art>({.optional = true}); }

void TallTable::Collect(Node& holder) {
  for (std::size_t i = 0; i < holder.ChildCount(); ++i) {
    Node& child = holder.Child(i);
    // A child with a size or a height of its own is moved whole, and its children follow it.
    const bool isHolder = child.SizeDelta() == Vector2() && child.AnchoredPosition().y == 0;
    if (isHolder) Collect(child);
    else _things.emplace_back(&child, child.AnchoredPosition().y);
  }
}

void TallTable::OnUpdate() {
  const float height = Screen::SafeArea().height / Screen::PixelsPerUnit();
  // Stores the new height and leaves when it is unchanged, so the work isn't repeated each frame.
  if (std::exchange(_height, height) == height) return;
  const float added = std::clamp(height - Screen::kDesignSize.y, 0.f, kMostAdded);
  for (const auto& [thing, y] : _things) {
    if (thing) thing->SetAnchoredPosition({thing->AnchoredPosition().x, Moved(y, added)});
  }
  if (!art) return;
  const float middle = Moved(0, added);
  art->SetAnchoredPosition({0, middle});
  // Moved is linear around 0, so the distance between the images of 0 and 1 is the stretch. With
  // 600 added it is about 1.167.
  art->SetScale({1, Moved(1, added) - middle, 1});
}

}  // namespace Vostrel
