#pragma once

#include "Core/Events/IVSLEventsService.h"

namespace Vostrel {

ENUMERATION(VSLScreensEnum, EMPTY, ALL, LODDING, LOBBY, LUCKY_WHEEL, GAME, AUTHENTICATION)

struct VSLOnScreenChangedEvent : IVSLEvent {
  VSLOnScreenChangedEvent(VSLScreensEnum currentScreen, VSLScreensEnum prevScreen) : PrevScreen(prevScreen), CurrentScreen(currentScreen) {}
  VSLScreensEnum PrevScreen, CurrentScreen;
};

struct VSLOnBackButtonPressedEvent : IVSLEvent {};

// A dialog or toaster has closed.
struct VSLOnDialogClosedEvent : IVSLEvent {};

// The main canvas was replaced. The old one is destroyed after this event, with all that is still on it.
struct VSLOnMainCanvasReplacedEvent : IVSLEvent {};

struct VSLOnApplicationPauseEvent : IVSLEvent {
  explicit VSLOnApplicationPauseEvent(bool paused) : Paused(paused) {}
  bool Paused;
};

// A dialog sends the player to a table of that type.
struct VSLOnChooseTableFromDialogEvent : IVSLEvent {
  VSLOnChooseTableFromDialogEvent(std::string type, bool isQuick) : Type(std::move(type)), IsQuick(isQuick) {}
  std::string Type;
  bool IsQuick;
};

struct VSLOnLobbyIconOrderReadyEvent : IVSLEvent {};

// The connection to the game server is back after a loss.
struct VSLOnSocketReconnectEvent : IVSLEvent {};

}  // namespace Vostrel
