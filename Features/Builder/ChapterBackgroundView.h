#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Loop/Routine.h"

namespace Vostrel {

// A place as it stands behind the lobby. Its items are nodes with their names, each with an animator that knows how it is
// built.
class ChapterBackgroundView : public Component {
 public:
  void Show(const std::vector<std::string>& builtItems);
  Routine BuildChapterItem(std::string item);
  // Null when the place has no such item.
  Node* ItemOf(const std::string& item) const;

  // How the place stands behind the lobby.
  struct Framing {
    float aside = 0;            // from -1 to 1: the layers move apart, as if one took a step aside
    float top = 0, bottom = 0;  // of the gap that the lobby's interface leaves, from the screen's middle
    float fit = 0;              // 0: the items have their full size; 1: they fit into what the interface leaves free
  };
  void Frame(const Framing& framing);

  void OnCreated() override;
  static void Describe(Description<ChapterBackgroundView>& d);

 private:
  Ref<Node> _ground;
  std::vector<Ref<Animator>> _items;
  std::vector<Vector2> _places;
};

}  // namespace Vostrel
