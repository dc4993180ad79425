#pragma once

#include <vector>

#include "Engine/Scene/Node.h"

namespace Engine {

enum class Axis { X, Y };

struct Wanted {
  float min = 0, preferred = 0, flexible = 0;
  friend bool operator==(const Wanted&, const Wanted&) = default;
};

// What a layout asks the components of its children: texts want the size of their text, images that of their
// sprite, groups that of their content. The highest priority wins, among equals the larger wish. A wish is
// negative where the component has none. It is asked every frame, to notice changes.
class ILayoutInput {
 public:
  virtual ~ILayoutInput() = default;
  virtual Wanted Wants(Axis axis) = 0;
  virtual int LayoutPriority() const { return 0; }
};

// What all components of a node want together.
Wanted WishOf(const Node& node, Axis axis);

// Sizes or places nodes. Widths come first for a whole tree of controllers, from the outermost in, then
// heights, so that texts know how they wrap.
class LayoutController : public Component {
 public:
  virtual void Arrange(Axis axis) = 0;

  void MarkForRebuild() { _marked = true; }
  void OnEnabled() override;
  void OnDisabled() override;
  void OnRectChanged() override { _marked = true; }
  void OnChildrenChanged() override { _marked = true; }
  static void Describe(Description<LayoutController>& d);

 protected:
  // Whether something that the arrangement depends on is different now.
  virtual bool HasChanged() = 0;

 private:
  friend class Layouts;
  bool _marked = true;
};

// The layout step of the frame.
class Layouts {
 public:
  // Asks for a new layout. Changes of fields, texts and children are noticed without this.
  static void MarkForRebuild(Node& node);
  // Lays a node out at once, with everything below, for who needs to know sizes now.
  static void RebuildNow(Node& node);
  // Lays out only what changed below a node.
  static void Refresh(Node& node) { Settle(&node); }
  // Lays out all that changed anywhere. What a layout keeps changing itself waits for the next frame.
  static void Run();

 private:
  friend class LayoutController;
  friend class LayoutGroup;
  static std::vector<LayoutController*>& Controllers();
  static void Rebuild(Node& root);
  static void Arrange(Node& node, Axis axis);
  static void Settle(const Node* within);
  static inline int _pass = 0;  // counts passes over a tree; 0 between them
};

// The wishes of a node's components when it was laid out, except those of groups, which notice changes
// themselves.
class SeenWishes {
 public:
  void Take(const Node& node);
  bool HaveChanged() const;

 private:
  struct Input {
    Ref<Component> component;
    ILayoutInput* input;
    Wanted width, height;
    bool enabled, ignored;
    static Input Of(Component& component, ILayoutInput& input);
  };
  std::vector<Input> _inputs;
};

}  // namespace Engine
