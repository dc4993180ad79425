/*
 * Combines the size wishes of a node's components and runs the layout step. Controllers enter a
 * shared list when enabled; Settle walks that list, climbs from those marked or changed to the
 * outermost group above, and rebuilds from there. A rebuild passes over the tree twice, widths
 * before heights, arranging a node before its children. Since arranging can cause new changes,
 * Settle looks again until none are left or the rounds run out.
 */
#include "Engine/UI/Layout.h"

#include <algorithm>

#include "Engine/UI/LayoutGroup.h"

namespace Engine {
namespace {

// A layout that changes itself each time it is laid out is given up after so many rounds.
constexpr int kMostRounds = 5;

// One size wish, taken from the component with the highest priority.
struct Vote {
  int priority = std::numeric_limits<int>::min();
  float value = 0;

  // A negative wish returns before the priority is raised, so a component without a wish leaves
  // weaker ones in force. Wishes of 30 and 50 at priority 0 give 50; a later 20 at priority 1
  // replaces it.
  void Hear(int from, float wish) {
    if (wish < 0 || from < priority) return;
    value = from > priority ? wish : std::max(value, wish);
    priority = from;
  }
};

LayoutGroup* GroupOn(const Node& node) {
  auto* group = node.Get<LayoutGroup>();
  return group && group->IsActiveAndEnabled() ? group : nullptr;
}

// The outermost node whose layout decides over this one.
Node& RootOf(Node& node, const Node* within) {
  Node* root = &node;
  while (root != within && root->Parent() && GroupOn(*root->Parent())) root = root->Parent();
  return *root;
}

}  // namespace

void LayoutController::Describe(Description<LayoutController>& d) { d.Base<Component>(); }

Wanted WishOf(const Node& node, Axis axis) {
  // Three separate votes: the minimum may come from one component and the preferred size from
  // another.
  Vote min, preferred, flexible;
  for (const auto& component : node.Components()) {
    if (component->IsRetired() || !component->IsEnabled()) continue;
    auto* input = dynamic_cast<ILayoutInput*>(component.get());
    if (!input) continue;
    const auto wish = input->Wants(axis);
    const int priority = input->LayoutPriority();
    min.Hear(priority, wish.min);
    preferred.Hear(priority, wish.preferred);
    flexible.Hear(priority, wish.flexible);
  }
  return {min.value, std::max(min.value, preferred.value), flexible.value};
}

// ---- Noticing changes

SeenWishes::Input SeenWishes::Input::Of(Component& component, ILayoutInput& input) {
  const auto* element = dynamic_cast<const LayoutElement*>(&component);
  return {&component, &input, input.Wants(Axis::X), input.Wants(Axis::Y), component.IsEnabled(), element && element->ignoresLayout};
}

void SeenWishes::Take(const Node& node) {
  _inputs.clear();
  for (const auto& component : node.Components()) {
    if (component->IsRetired() || dynamic_cast<LayoutGroup*>(component.get())) continue;
    // Disabled components are taken too, so that switching one on shows up as a change.
    if (auto* input = dynamic_cast<ILayoutInput*>(component.get())) _inputs.push_back(Input::Of(*component, *input));
  }
}

bool SeenWishes::HaveChanged() const {
  return std::ranges::any_of(_inputs, [](const Input& seen) {
    // Tested first, because the raw input pointer is no use once its component is gone.
    if (!seen.component) return true;
    const auto now = Input::Of(*seen.component, *seen.input);
    return now.width != seen.width || now.height != seen.height || now.enabled != seen.enabled || now.ignored != seen.ignored;
  });
}

void LayoutController::OnEnabled() {
  Layouts::Controllers().push_back(this);
  Layouts::MarkForRebuild(GetNode());
}

void LayoutController::OnDisabled() {
  // Only blanked: the layout step walks by index, and drops blank entries itself.
  std::ranges::replace(Layouts::Controllers(), this, static_cast<LayoutController*>(nullptr));
  if (GetNode().Parent()) Layouts::MarkForRebuild(*GetNode().Parent());
}

// ---- The step

std::vector<LayoutController*>& Layouts::Controllers() {
  static std::vector<LayoutController*> controllers;
  return controllers;
}

void Layouts::MarkForRebuild(Node& node) {
  for (Node* at = &node; at; at = at->Parent()) {
    bool found = false;
    for (const auto& component : at->Components()) {
      if (auto* controller = dynamic_cast<LayoutController*>(component.get())) {
        controller->MarkForRebuild();
        found = true;
      }
    }
    if (found) return;
  }
}

void Layouts::Arrange(Node& node, Axis axis) {
  // The node's own size comes before the places of its children.
  bool arranges = false;
  for (const bool groups : {false, true}) {
    for (std::size_t i = 0; i < node.Components().size(); ++i) {
      auto* controller = dynamic_cast<LayoutController*>(node.Components()[i].get());
      if (!controller || !controller->IsActiveAndEnabled()) continue;
      if ((dynamic_cast<LayoutGroup*>(controller) != nullptr) != groups) continue;
      // Cleared in the height pass alone and before the call, so a mark set from here on survives
      // for the next round.
      if (axis == Axis::Y) controller->_marked = false;
      Guarded([&] { controller->Arrange(axis); });
      arranges = true;
    }
  }
  // Controllers below a node that arranges nothing are reached as roots of their own.
  if (!arranges) return;
  for (std::size_t i = 0; i < node.ChildCount(); ++i) {
    if (node.Child(i).IsActive()) Arrange(node.Child(i), axis);
  }
}

void Layouts::Rebuild(Node& root) {
  static int last = 0;
  for (const auto axis : {Axis::X, Axis::Y}) {
    // A number of its own for each pass lets groups reuse a measurement within that pass only; the
    // outer number is put back in case rebuilds nest.
    const int outer = std::exchange(_pass, ++last);
    Arrange(root, axis);
    _pass = outer;
  }
}

void Layouts::Settle(const Node* within) {
  std::vector<Ref<Node>> roots;
  for (int round = 0; round < kMostRounds; ++round) {
    roots.clear();
    auto& controllers = Controllers();
    for (std::size_t i = 0; i < controllers.size(); ++i) {
      auto* controller = controllers[i];
      if (!controller || controller->IsRetired()) continue;
      if (within && !controller->GetNode().IsChildOf(*within)) continue;
      // The mark is tested first: a group whose children changed is marked, and its HasChanged
      // would otherwise go through stale child pointers.
      if (!controller->_marked && !controller->HasChanged()) continue;
      const Ref<Node> root = &RootOf(controller->GetNode(), within);
      if (std::ranges::find(roots, root) == roots.end()) roots.push_back(root);
    }
    if (roots.empty()) return;
    for (const auto& root : roots) {
      if (root) Rebuild(*root);
    }
  }
}

void Layouts::RebuildNow(Node& node) {
  Rebuild(node);
  Settle(&node);
}

void Layouts::Run() {
  // Blanks are dropped here, before the walk, since erasing during it would shift the indices.
  std::erase(Controllers(), nullptr);
  Settle(nullptr);
}

}  // namespace Engine
