#pragma once

#include <span>
#include <string>
#include <string_view>

#include "Engine/Input/Handlers.h"

union SDL_Event;

namespace Engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int id = 0;
  TouchPhase phase = TouchPhase::Began;
  Vector2 position, delta, start;
};

enum class Keyboard { None, Text, Number, Phone, Email };

// Touches, the back key and typing. What is fed in reaches the components with the next frame, before their
// updates.
class Input {
 public:
  // ---- This frame
  // A touch that ended stays for one frame; one that began and ended between two frames is seen to begin
  // first.
  static std::span<const Touch> Touches();
  static int TouchCount();  // fingers that are down
  static bool WentBack();   // the back key went down

  // ---- Selection
  static Node* Selected();
  // None deselects. Selecting what is selected changes nothing.
  static void Select(Node* node);

  // The topmost node at a point that stops touches; null when there is none.
  static Node* NodeAt(Vector2 point);

  // ---- The phone's keyboard
  static void ShowKeyboard(Keyboard keyboard);
  static Keyboard ShownKeyboard();

  // ---- Feeding. Points are of the world. Touch 0 is the mouse.
  static void Press(Vector2 point, int touch = 0);
  static void Drag(Vector2 point, int touch = 0);
  static void Release(int touch = 0);
  static void Cancel(int touch = 0);  // the system took the touch away
  static void Tap(Vector2 point);
  static void Tap(const Node& node);  // its middle
  static void Turn(Vector2 point, Vector2 wheel);
  static void Back();
  static void Type(std::string text);
  static void Push(Key key);
  // Feeds in an SDL event; false for events that are no input.
  static bool Take(const SDL_Event& event);

  // ---- A step of the frame
  static void Dispatch();
  // Forgets everything, for the end of the program and between tests.
  static void Clear();
};

}  // namespace Engine
