#pragma once

#include "Engine/UI/ScrollView.h"

namespace Engine {

// A scroll view that comes to rest with one of its pages in the middle. Pages are the active children of the
// content, whose layout places them.
class Pager : public ScrollView {
 public:
  int startingPage = 0;
  float snapTime = 0.1f;           // seconds
  float swipeSpeed = 400;          // from this speed on, a short swipe turns the page too
  Ref<Node> pagination;            // its toggles show the centred page
  Event<int, int> onPageCentered;  // the centred page, the selected one
  Event<int> onPageSelected;       // when the pager starts moving to a page

  int PageCount() const { return static_cast<int>(Pages().size()); }
  int CenteredPage() const { return _centered; }
  Node* Page(int index) const;

  void GoToPage(int index);
  void GoToNextPage() { GoToPage(_selected + 1); }
  void GoToPreviousPage() { GoToPage(_selected - 1); }
  // Shows a page at once, without sliding.
  void JumpToPage(int index);
  void AddPage(Node& page, int index = -1);  // -1: at the end

  void OnBeginDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnLateUpdate() override;
  static void Describe(Description<Pager>& d);

 protected:
  void Glide(Vector2 offset, float seconds) override;

 private:
  const std::vector<Node*>& Pages() const;
  int NearestPage() const;
  Vector2 MovementTo(const Node& page) const;
  void ShowCentered();

  mutable std::vector<Node*> _pages;  // a member, so that its memory is reused in every frame
  int _selected = 0, _centered = -1;
  bool _isPlaced = false;
};

}  // namespace Engine
