#pragma once

#include "Engine/Animation/Tween.h"

namespace Vostrel {

// The instructions of bet the flop. They slide up over its board, at first with their first lines, and all on request.
class BTFInfoScreen : public Component {
 public:
  static void Describe(Description<BTFInfoScreen>& d);

  void Initialize(const std::vector<std::string>& instructions);  // closed
  void OpenInfoScreen();
  void CloseInfoScreen();

 private:
  void MaximizeInfoScreen() { SetHeight(true); }
  void MinimizeInfoScreen() { SetHeight(false); }
  void SetHeight(bool isFull);
  void ShowHeightButton(bool isFull);
  Tween SlideTo(const Node& anchor, float seconds);

  Ref<Node> informationScreen, anchorClosed, anchorMinimized, anchorMaximized, fullInfoButton, quickInfoButton;
  std::vector<Ref<Node>> instructionElements;  // each has a text for one line
  bool _infoScreenOpened = false;
};

}  // namespace Vostrel
