/*
 * Lets a scroll view come to rest on one of its pages. GoToPage moves nothing itself: it stores
 * the index in _selected, and Glide, which the base class calls while nobody drags, springs the
 * content towards that page. Letting go of a drag chooses the page by distance and speed.
 * MovementTo works with the bounds that ScrollView has measured last, so these must be up to date
 * before it is asked.
 */
#include "Engine/UI/Pager.h"

#include <cmath>

#include "Engine/UI/Toggle.h"

namespace Engine {

const Registered<Pager> registered;

void Pager::Describe(Description<Pager>& d) {
  d.Base<ScrollView>()
      .Fields<&Pager::startingPage, &Pager::snapTime, &Pager::swipeSpeed, &Pager::onPageCentered, &Pager::onPageSelected>()
      .Optional<&Pager::pagination>()
      .Methods<&Pager::GoToPage, &Pager::GoToNextPage, &Pager::GoToPreviousPage>();
}

// ---- Pages

const std::vector<Node*>& Pager::Pages() const {
  // Each call refills the one shared list, so a reference kept from an earlier call changes with
  // it.
  _pages.clear();
  if (!content) return _pages;
  for (const auto& child : content->Children()) {
    if (child->IsActive() && !child->IsRetired()) _pages.push_back(child.get());
  }
  return _pages;
}

Node* Pager::Page(int index) const {
  const auto& pages = Pages();
  return index >= 0 && index < static_cast<int>(pages.size()) ? pages[index] : nullptr;
}

void Pager::AddPage(Node& page, int index) {
  page.SetParent(&*content, Keep::LocalPlacement);
  if (index >= 0) page.SetSiblingIndex(static_cast<std::size_t>(index));
}

Vector2 Pager::MovementTo(const Node& page) const {
  // In a view from 0 to 300, the first 100 wide page of a 500 wide content wants to move by +100.
  // That would open a gap of 100 at the left, so CalculateOffset adds -100 and the page stays at
  // the edge.
  Vector2 movement = View().GetRect().Center() - BoundsInView(page).Center();
  if (!horizontal) movement.x = 0;
  if (!vertical) movement.y = 0;
  // The outer pages may rest beside the middle, so that nothing empty is seen.
  return movement + CalculateOffset(movement);
}

int Pager::NearestPage() const {
  const auto& pages = Pages();
  int nearest = -1;
  float distance = std::numeric_limits<float>::max();
  for (int i = 0; i < static_cast<int>(pages.size()); ++i) {
    // Several outer pages may rest at the same place; the selected one wins the tie.
    const float away = MovementTo(*pages[i]).Length() - (i == _selected ? 0.1f : 0);
    if (away >= distance) continue;
    nearest = i;
    distance = away;
  }
  return nearest;
}

// ---- Turning

void Pager::GoToPage(int index) {
  if (!Page(index)) return;
  velocity = {};
  if (std::exchange(_selected, index) != index) onPageSelected(index);
}

void Pager::JumpToPage(int index) {
  if (!content) return;
  Layouts::Refresh(*content);
  UpdateBounds();
  GoToPage(index);
  // The page is looked up only now, as listeners of onPageSelected may have run in between.
  if (const Node* page = Page(index)) SetContentAnchoredPosition(content->AnchoredPosition() + MovementTo(*page));
}

void Pager::OnBeginDrag(const PointerEvent& event) {
  // A page caught in mid-slide becomes the start of the drag, which OnEndDrag compares with.
  if (const int nearest = NearestPage(); nearest >= 0) _selected = nearest;
  ScrollView::OnBeginDrag(event);
}

void Pager::OnEndDrag(const PointerEvent& event) {
  if (!IsDragging()) return;
  ScrollView::OnEndDrag(event);
  int page = NearestPage();
  // Content moving left or up leads to later pages: a velocity.x of -600 gives 600, which is above
  // a swipeSpeed of 400 and turns one page on. If the drag alone has brought another page nearest,
  // speed adds nothing.
  const float speed = horizontal ? -velocity.x : velocity.y;
  if (page == _selected && std::abs(speed) > swipeSpeed) page += speed > 0 ? 1 : -1;
  // Without pages NearestPage gives -1, which becomes 0 here.
  page = std::clamp(page, 0, std::max(0, PageCount() - 1));
  if (std::exchange(_selected, page) != page) onPageSelected(page);
}

void Pager::Glide(Vector2, float seconds) {
  if (const int count = PageCount(); count > 0) _selected = std::min(_selected, count - 1);  // the selected one may be gone
  const Node* page = Page(_selected);
  if (!page) return;
  const Vector2 movement = MovementTo(*page), from = content->AnchoredPosition();
  // Within half a unit the spring is cut short, so that the content really comes to rest.
  if (movement.Length() < 0.5f) {
    velocity = {};
    return SetContentAnchoredPosition(from + movement);
  }
  SetContentAnchoredPosition({Spring(from.x, from.x + movement.x, velocity.x, snapTime, seconds),
                              Spring(from.y, from.y + movement.y, velocity.y, snapTime, seconds)});
}

void Pager::OnLateUpdate() {
  if (!_isPlaced && PageCount() > 0) {
    _isPlaced = true;
    JumpToPage(startingPage);
  }
  ScrollView::OnLateUpdate();
  ShowCentered();
}

void Pager::ShowCentered() {
  const int centered = NearestPage();
  if (centered == _centered) return;
  _centered = centered;
  const auto dots = pagination ? pagination->GetAllInChildren<Toggle>() : std::vector<Toggle*>();
  if (centered >= 0 && centered < static_cast<int>(dots.size())) dots[centered]->SetOn(true);
  onPageCentered(centered, _selected);
}

}  // namespace Engine
