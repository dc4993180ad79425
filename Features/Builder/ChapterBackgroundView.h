#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Loop/Routine.h"
#include "Core/Base/Vostrel.h"

namespace Vostrel {

// A place as it stands behind the lobby. Its items are nodes with their names, each with an animator that knows how it is
// built.
class ChapterBackgroundView : public Component {
 public:
  void Show(const std::vector<std::string>& builtItems);
  Routine BuildChapterItem(std::string item);
  // Null when the place has no such item.
  Node* ItemOf(const std::string& item) const;
  // Moves its layers apart, from -1 to 1, as if one took a step aside.
  void Lean(float aside);

  void OnCreated() override;
  static void Describe(Description<ChapterBackgroundView>& d);

 private:
  Ref<Node> _ground;
  std::vector<Ref<Animator>> _items;
  std::vector<Vector2> _places;
};

}  // namespace Vostrel
