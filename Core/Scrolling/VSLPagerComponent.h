#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Scrolling/PageInterfaces.h"
#include "Core/Scrolling/VSLPageIndicators.h"
#include "Engine/Animation/Tween.h"

namespace Vostrel {

struct VSLBasePagerData {
  Callback<std::int32_t> OnPageChangedStart, OnPageChangedEnd;  // with the new page's index
};

// Pages side by side, of which one is in view. A swipe, a button or code moves their container.
class VSLPager : public VSLBaseMono {
 public:
  virtual void InitPages() { OnPagesChanged(); }
  virtual void AddPage(Ref<IVSLBasePageComponent> page, bool isInit);
  virtual void RemovePage(const Ref<IVSLBasePageComponent>& page);

  virtual void OnSwipe(Vector2 direction) { MovePagerByAmount(direction.x > 0 ? -1 : 1); }
  virtual void MovePagerToIndex(std::int32_t index) { MovePagerByAmount(index - _currentPageIndex); }
  virtual void MovePagerByAmount(std::int32_t amount);
  // Shows a page without a slide, and if silent without calling the listeners.
  virtual void ImmediateSetPagerToIndex(std::int32_t index, bool isSilent);
  virtual void Dispose();

  std::int32_t CurrentPageIndex() const { return _currentPageIndex; }
  static void Describe(Description<VSLPager>& d);

 protected:
  virtual const VSLBasePagerData& PagerData() const = 0;

  virtual void OnPagesChanged();
  virtual void MovePages();
  virtual void OnPagerStartMove(bool isSilent);
  virtual void OnPagerMovedComplete(bool isSilent);
  // Lays the pages out anew around the current one and jumps there.
  virtual void OrderPages();

  bool isInfiniteLoop = false;
  float pagesSpacing = 0;
  Ref<Node> pagesContainer;  // none: the first child
  float moveSpeed = 2;       // slides a second
  AnimationCurve movementEase = AnimationCurve::EaseInOut();
  bool isSupportPrep = true;
  std::int32_t bufferPages = 2;  // prepared on each side of the middle
  std::vector<Ref<VSLPageIndicator>> pageIndicators;

  std::int32_t _currentPageIndex = 0, _prevPageIndex = 0, _totalPages = 0;
  std::vector<Ref<IVSLBasePageComponent>> _pages;
  std::vector<Ref<IVSLBasePageComponent>> _orderedPages;  // from left to right

 private:
  Node& Container() const;
  float CurrentPageX() const;
  void PreparePages();
  // Calls a page that listens, if there is one with this index.
  void TellPage(std::int32_t index, void (IVSLPageFocusable::*moment)()) const;

  std::int32_t _startBufferCount = 0, _inBufferAmount = 0;
  Tween _slide;
};

// A pager with a record of its own:  class VSLAlbumSetsPager : public VSLPagerComponent<VSLAlbumSetPagerData>
template <class T>
class VSLPagerComponent : public VSLPager {
 public:
  static void Describe(Description<VSLPagerComponent>& d) { d.template Base<VSLPager>(); }

  using VSLPager::Init;
  virtual void Init(T injectedData) {
    InjectedData = std::move(injectedData);
    Init();
  }
  void OnReset() override { InjectedData = T{}; }

 protected:
  const VSLBasePagerData& PagerData() const override { return InjectedData; }
  T InjectedData{};
};

}  // namespace Vostrel
