#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The icons of live events. One belongs to its event and stands on its screen whenever that is there. Until then, and
// between two visits, it rests out of sight.
void ShowLobbyIcon(Node& icon);
void ShowTableIcon(Node& icon);
// It has something to show now: where icons take turns it gets the next one.
void BringToFront(Node& icon);
// Destroys it, wherever it is.
void RemoveEventIcon(Node& icon);

// A screen's room for them.
class IEventIconPlace {
 public:
  virtual ~IEventIconPlace() = default;
  // False when there is no room at all. One that was hidden is shown again if `isEnableExisting`.
  virtual bool AddIcon(Node& icon, bool isEnableExisting = true) = 0;
  // Destroyed, or else left where it is, hidden unless it is to stay.
  virtual void RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled = false) = 0;
  virtual void BringToFront(Node&) {}

 protected:
  // Once it has room. The icons leave by themselves before the scene goes.
  void TakeLobbyIcons();
  void TakeTableIcons();
  static void PutInto(Node& icon, Node& parent);
};

}  // namespace Vostrel
