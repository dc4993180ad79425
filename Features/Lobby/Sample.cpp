// SCRATCH, never committed
#include "App/AtStart.h"
#include "App/Events/EventIcon.h"
#include "App/Events/EventIcons.h"
#include "App/Lobby/LobbyIconOrderManager.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Settings.h"
#include "Engine/Animation/Tween.h"
namespace Vostrel { namespace {
// Gives the lobby and the table the same sample icons. Each function gets its own copy and the
// index starts again at 0, so the first icon found is "vault" in both, even if it is inactive.
const AtStart sampleEvents{[] {
  const auto* all = Assets::Load<Node>("ui/event_icons");
  for (auto* show : {&ShowLobbyIcon, &ShowTableIcon}) {
    Node& copy = all->Copy(&World::Shelf());
    int i = 0;
    const char* names[]{"vault", "missions", "season_pass", "live_op", "elevator", "chip_master", "album", "pachinko"};
    for (auto* icon : copy.GetAllInChildren<EventIcon>(Inactive::Included)) {
      icon->GetNode().Add<LobbyIconIdentifier>().ItemId = names[i++];
      show(icon->GetNode());
    }
  }
}};
}}
