#pragma once

#include <algorithm>

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Tween.h"

namespace Vostrel {

// What opens over the table without being a dialog: the game goes on around it. The node "content" comes and goes, and
// a touch of "outside" closes it, as does the player's turn.
class TablePanel : public VSLBaseMono {
 public:
  static void Describe(Description<TablePanel>& d);

  void Open();
  void Close();
  bool IsOpen() const { return _isOpen; }
  // Closes the panel that was opened last, for the back key. False when none is open.
  static bool CloseLast();
  static bool IsAnyOpen() {
    return std::ranges::any_of(_openOnes, [](const auto& one) { return bool(one); });
  }

  static inline Callback<const TablePanel&> Opened;  // any of them; what would lie before it makes way

  void OnStart() override;
  void OnDisabled() override;

 protected:
  virtual void OnOpen() {}
  virtual void OnState() {}  // called for each new state of the table
  virtual Tween Move(bool isOpening);
  Ref<Node> content, outside;

 private:
  static inline std::vector<Ref<TablePanel>> _openOnes;

  void Follow();

  bool _isOpen = false, _isPlayerTurn = false;
  Tween _movement;
};

}  // namespace Vostrel
