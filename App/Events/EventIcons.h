#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// An event's icon stands on its screen whenever that screen is there. Before and between visits it rests on the shelf.
void ShowLobbyIcon(Node& icon);
void ShowTableIcon(Node& icon);
// At the table icons take turns. This one is shown at once, for at least that long: the player has tapped it.
void BringToFront(Node& icon, float seconds = 3);
// The icon has something to play. It comes after those that asked before it; while it is shown, it may ask for more time.
void AskForTurn(Node& icon, float seconds = 3);
// Destroys the icon, wherever it is.
void RemoveEventIcon(Node& icon);

// A screen's room for event icons.
class IEventIconPlace {
 public:
  virtual ~IEventIconPlace() = default;
  // False when there is no room. A hidden icon is shown again if `isEnableExisting`.
  virtual bool AddIcon(Node& icon, bool isEnableExisting = true) = 0;
  // An icon that isn't destroyed stays in its place, hidden unless `isKeepEnabled`.
  virtual void RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled = false) = 0;
  virtual void BringToFront(Node&, float) {}
  virtual void AskForTurn(Node&, float) {}

 protected:
  // Called by the place when it is ready. The icons leave it by themselves before the scene goes.
  void TakeLobbyIcons();
  void TakeTableIcons();
  static void PutInto(Node& icon, Node& parent);
};

}  // namespace Vostrel
