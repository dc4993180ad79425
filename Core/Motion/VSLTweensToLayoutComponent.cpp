/*
 * Moves items to the places that a layout gives for their number, with one path tween to an item.
 * TweenToLayout pairs items and places in _itemsToTargetMap, then either starts the flights at
 * intervals or lets FlyFrom chain them through their OnComplete. SkipToEnd uses the same map to
 * put the items where their flights lead. Path tweens are matched by index, so their order must
 * not change between start and skip.
 */
#include "Core/Motion/VSLTweensToLayoutComponent.h"

#include "Core/Base/VSLPromise.h"
#include "Core/Helpers/OwnParts.h"
#include "Core/Motion/VSLTweenPercentageActionsComponent.h"

namespace Vostrel {

const Registered<VSLTweensToLayoutComponent> registered;

std::vector<Ref<VSLGenericPathTween>> VSLTweensToLayoutComponent::PathTweens() const {
  if (!genericPathTweens.empty()) return genericPathTweens;
  const auto below = GetNode().GetAllInChildren<VSLGenericPathTween>(Inactive::Included);
  return {below.begin(), below.end()};
}

VSLGenericTweenData VSLTweensToLayoutComponent::FlightTo(const Flight& flight) const {
  return {.IsAutoPlay = true,
          .Target = flight.target,
          .Origin = NamedOrOwn(startPosition, *this)->Position(),
          .ChildNode = &flight.item->GetNode(),
          .TweenComponent = flight.item};
}

Routine VSLTweensToLayoutComponent::TweenToLayout(Items items) {
  const Ref self(this);
  Clear();
  const Ref layout = NamedOrOwn(multiLayoutComponent, *this);
  const auto places = layout->TryGetLayoutForItemCount(static_cast<int>(items.size()));
  if (!places) co_return;
  const auto pathTweens = PathTweens();
  // Five items and five places with three path tweens make three flights; the last two items get
  // none.
  const std::size_t count = std::min({items.size(), places->size(), pathTweens.size()});
  for (std::size_t i = 0; i < count; ++i) _itemsToTargetMap.push_back({items[i], (*places)[i]});

  if (isSequence) {
    // This mode leaves before both hooks, and the routine ends while the flights go on.
    FlyFrom(0);
    co_return;
  }
  if (hasSequenceStartAction) {
    co_await CallHooks(items, delaySequenceStartAction, &IVSLTweenChild::CallTweenSequenceStartMethod);
  }
  VSLPromise arrivals;
  for (std::size_t i = 0; i < count; ++i) {
    // Works from the routine's own locals, which outlast the waits, and not from the map, which
    // Clear can empty meanwhile.
    pathTweens[i]->Init(self->FlightTo({items[i], (*places)[i]}));
    arrivals.AddTween(pathTweens[i]->GetTween());
    if (self->delayBetweenTweensStart > 0) co_await Seconds(self->delayBetweenTweensStart);
  }
  co_await arrivals.AwaitCompletion();
  if (self->hasSequenceEndAction) {
    co_await CallHooks(items, self->delaySequenceEndAction, &IVSLTweenChild::CallTweenSequenceEndMethod);
  }
}

void VSLTweensToLayoutComponent::FlyFrom(std::size_t index) {
  if (index >= _itemsToTargetMap.size()) return;
  auto flight = FlightTo(_itemsToTargetMap[index]);
  flight.OnComplete.Add(this, [this, index] { FlyFrom(index + 1); });
  PathTweens().at(index)->Init(std::move(flight));
}

Routine VSLTweensToLayoutComponent::CallHooks(Items items, float delay, Hook hook) {
  co_await Seconds(delay);
  for (const auto& item : items) {
    // An item may have gone during the delay, so it is tested before the call.
    if (item) ((*item).*hook)();
  }
}

void VSLTweensToLayoutComponent::SkipToEnd() {
  // Must come first: at the end it would also stop the hook routine that is started there.
  StopAllRoutines();
  const auto pathTweens = PathTweens();
  // The map is emptied before the kills, so a FlyFrom that runs during them finds no flight and
  // returns.
  const auto flights = std::exchange(_itemsToTargetMap, {});
  Items items;
  for (std::size_t i = 0; i < pathTweens.size(); ++i) {
    pathTweens[i]->Kill();
    // Path tweens beyond the number of flights are killed as well, but have no item to place.
    if (i >= flights.size() || !flights[i].item) continue;
    const auto& [item, target] = flights[i];
    items.push_back(item);
    Node& node = item->GetNode();
    node.SetPosition(target);
    node.SetParent(&GetNode());
    node.SetRotation(pathTweens[i]->GetEndRotation());
    node.SetScale(pathTweens[i]->GetEndScale());
    node.SetActive(true);
    // The killed tween won't reach its remaining marks, so the actions are run from here.
    if (const auto actions = item->GetPercentageActionsComponent()) actions->InvokeAll();
  }
  if (hasSequenceEndAction) {
    StartRoutine(CallHooks(items, delaySequenceEndAction, &IVSLTweenChild::CallTweenSequenceEndMethod));
  }
}

void VSLTweensToLayoutComponent::Describe(Description<VSLTweensToLayoutComponent>& d) {
  using T = VSLTweensToLayoutComponent;
  d.Base<Component>()
      .Optional<&T::multiLayoutComponent, &T::startPosition>()
      .Fields<&T::genericPathTweens, &T::delayBetweenTweensStart, &T::isSequence, &T::hasSequenceStartAction, &T::delaySequenceStartAction,
              &T::hasSequenceEndAction, &T::delaySequenceEndAction>();
}

}  // namespace Vostrel
