#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// Stands for one page of a pager.
class VSLPageIndicator : public VSLBaseMono {
 public:
  virtual void Focus() { fill->SetActive(true); }
  virtual void UnFocus() { fill->SetActive(false); }
  static void Describe(Description<VSLPageIndicator>& d);

 protected:
  Ref<Node> fill;
};

class DotViewItem : public Component {
 public:
  void SetIsOn(bool value);
  void OnCreated() override;
  static void Describe(Description<DotViewItem>& d);

 private:
  Ref<Image> on, off;
  Tween _tweener;  // a pulse of the dot that goes on
};

// A row of dots, one of them on.
class DotScrollView : public Component {
 public:
  // Lights the dot of a page; an index without a dot lights none.
  void SetDotSelected(std::int32_t index);
  std::int32_t DotsCount() const { return static_cast<std::int32_t>(_dots.size()); }
  std::int32_t CurrentDotIndex() const { return _currentDotIndex; }

  void OnCreated() override;
  static void Describe(Description<DotScrollView>& d);

 private:
  void UpdateVisuals(std::int32_t count);

  std::int32_t numberOfDots = 0;
  Ref<DotViewItem> dotTemplate;
  Ref<Node> dotRoot;
  std::vector<Ref<DotViewItem>> _dots;
  std::int32_t _currentDotIndex = 0;
};

}  // namespace Vostrel
