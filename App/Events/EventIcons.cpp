/*
 * Keeps two lists of event icons, for the lobby and for the table, apart from the screens that
 * show them. Icons are placed when a screen offers a place, and rest on the shelf when it has none
 * or no room. Before a scene leaves, they move to the shelf so as not to go with it.
 */
#include "App/Events/EventIcons.h"

#include "Engine/Assets/Scenes.h"

namespace Vostrel {
namespace {

struct ScreenOfIcons {
  Ref<IEventIconPlace> place;
  std::vector<Ref<Node>> icons;
};
ScreenOfIcons lobbyOfIcons, tableOfIcons;

// Checks the place first, so callers may use it without a check of their own.
bool IsAtTable(Node& icon) { return tableOfIcons.place && std::ranges::count(tableOfIcons.icons, &icon) > 0; }

void PutAside(Node& icon) { icon.SetParent(&World::Shelf(), Keep::LocalPlacement); }

void ShowIcon(ScreenOfIcons& screen, Node& icon) {
  if (std::ranges::count(screen.icons, &icon) == 0) screen.icons.emplace_back(&icon);
  if (!screen.place || !screen.place->AddIcon(icon)) PutAside(icon);
}

void LeaveScreens() {
  for (auto* screen : {&lobbyOfIcons, &tableOfIcons}) {
    screen->place = nullptr;
    // Icons destroyed meanwhile read as null and must go before the loop dereferences the rest.
    std::erase(screen->icons, nullptr);
    for (const auto& icon : screen->icons) PutAside(*icon);
  }
}

void TakeIcons(ScreenOfIcons& screen, IEventIconPlace& place) {
  // Being static, it subscribes once, when the first place is taken, and serves both screens.
  [[maybe_unused]] static const auto leaving = Scenes::OnLeaving().Add(&LeaveScreens);
  screen.place = &place;
  // A copy keeps the loop valid should AddIcon lead to a change of the list.
  const auto icons = screen.icons;
  for (const auto& icon : icons) {
    if (icon) place.AddIcon(*icon, false);
  }
}

}  // namespace

void ShowLobbyIcon(Node& icon) { ShowIcon(lobbyOfIcons, icon); }
void ShowTableIcon(Node& icon) { ShowIcon(tableOfIcons, icon); }

void BringToFront(Node& icon, float seconds) {
  if (IsAtTable(icon)) tableOfIcons.place->BringToFront(icon, seconds);
}

void AskForTurn(Node& icon, float seconds) {
  if (IsAtTable(icon)) tableOfIcons.place->AskForTurn(icon, seconds);
}

void RemoveEventIcon(Node& icon) {
  const bool isAside = icon.Parent() == &World::Shelf();
  for (auto* screen : {&lobbyOfIcons, &tableOfIcons}) {
    // The erase comes first, so the icon leaves the list even without a place. An icon on the
    // shelf is in no place and is destroyed below.
    if (std::erase(screen->icons, &icon) > 0 && screen->place && !isAside) return screen->place->RemoveIcon(icon, true);
  }
  Destroy(&icon);
}

void IEventIconPlace::TakeLobbyIcons() { TakeIcons(lobbyOfIcons, *this); }
void IEventIconPlace::TakeTableIcons() { TakeIcons(tableOfIcons, *this); }

void IEventIconPlace::PutInto(Node& icon, Node& parent) {
  icon.SetParent(&parent, Keep::LocalPlacement);
  icon.SetScale({1, 1, 1});
  icon.SetLocalPosition({});
}

}  // namespace Vostrel
