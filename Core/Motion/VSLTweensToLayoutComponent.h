#pragma once

#include "Core/Motion/VSLGenericPathTween.h"
#include "Core/Views/VSLMultiLayoutComponent.h"

namespace Vostrel {

// Lets things fly from one place to their places in a layout, at intervals or each when the one before has arrived.
class VSLTweensToLayoutComponent : public Component {
 public:
  using Items = std::vector<Ref<IVSLTweenChild>>;

  // Ends with the last flight; at once when each waits for the one before. The caller starts this routine and must also stop
  // it.
  Routine TweenToLayout(Items items);
  // Puts all items in their places. The caller must stop a running TweenToLayout first.
  void SkipToEnd();
  void Clear() { _itemsToTargetMap.clear(); }
  static void Describe(Description<VSLTweensToLayoutComponent>& d);

 private:
  struct Flight {
    Ref<IVSLTweenChild> item;
    Vector3 target;
  };
  using Hook = void (IVSLTweenChild::*)();

  std::vector<Ref<VSLGenericPathTween>> PathTweens() const;
  VSLGenericTweenData FlightTo(const Flight& flight) const;
  void FlyFrom(std::size_t index);
  static Routine CallHooks(Items items, float delay, Hook hook);

  Ref<VSLMultiLayoutComponent> multiLayoutComponent;        // none: the node's own
  Ref<Node> startPosition;                                  // none: the own node
  std::vector<Ref<VSLGenericPathTween>> genericPathTweens;  // none: all below
  float delayBetweenTweensStart = 0;
  bool isSequence = false;  // each starts when the one before has arrived
  bool hasSequenceStartAction = false;
  float delaySequenceStartAction = 0;
  bool hasSequenceEndAction = false;
  float delaySequenceEndAction = 0;

  std::vector<Flight> _itemsToTargetMap;
};

}  // namespace Vostrel
