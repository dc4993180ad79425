/*
 * Turns SDL events into calls of Input, which queues them for the frame's dispatch. SDL's finger
 * ids become small touch numbers, kept in a static list where the place is the number; points
 * become world points. Take returns whether the event was used up, so the caller can do something
 * else with the rest.
 */
#include <SDL.h>

#include <algorithm>

#include "Engine/Input/Input.h"
#include "Engine/Render/Screen.h"

namespace Engine {
namespace {

// Marks a free place in the list, so that the fingers behind it keep their numbers.
constexpr auto kNobody = std::numeric_limits<SDL_FingerID>::min();

// Fingers are numbered from 0, the lowest free number first.
std::vector<SDL_FingerID>& Fingers() {
  static std::vector<SDL_FingerID> fingers;
  return fingers;
}

int Find(SDL_FingerID finger) {
  const auto place = std::ranges::find(Fingers(), finger);
  return place == Fingers().end() ? -1 : static_cast<int>(place - Fingers().begin());
}

int Enter(SDL_FingerID finger) {
  // Makes sure that there is a free place before the first one is taken. With fingers on 0 and 1,
  // lifting the first frees 0; the next finger gets 0 again, not 2.
  if (Find(kNobody) < 0) Fingers().push_back(kNobody);
  const int touch = Find(kNobody);
  Fingers()[touch] = finger;
  return touch;
}

void Leave(int touch) {
  if (touch >= 0) Fingers()[touch] = kNobody;
}

void CancelAll() {
  // A mouse press never enters the list, so touch 0 is cancelled even when the list is empty.
  // Cancelling it twice does no harm: the second finds no finger down.
  Input::Cancel(0);
  for (std::size_t i = 0; i < Fingers().size(); ++i) Input::Cancel(static_cast<int>(i));
  // Later events of these fingers find -1, which no press has, and are passed over until they
  // touch down anew.
  Fingers().clear();
}

constexpr float kWheelStep = 60;  // design units

Vector2 MouseToWorld(Uint32 window, int x, int y) {
  int width = 0, height = 0;
  if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
  // An unknown window leaves the size at 0, which must not be divided by.
  if (width <= 0 || height <= 0) return {};
  // The half aims at the middle of the pixel: x = 0 in a window 100 wide becomes 0.005. Fingers
  // need no such step, as SDL gives them as fractions of the window already.
  return Screen::ToWorld({(x + 0.5f) / width, (y + 0.5f) / height});
}

// For keypads of the game's own, which don't call the phone's keyboard.
bool TypeDigit(SDL_Keycode key) {
  const bool isKeypad = key >= SDLK_KP_1 && key <= SDLK_KP_0;  // the 0 comes last there
  if (!isKeypad && (key < SDLK_0 || key > SDLK_9)) return false;
  // Keypad 1 is 0 steps from the start and gives 1; keypad 0 is 9 steps away, and (9 + 1) % 10
  // gives 0.
  const auto digit = isKeypad ? (key - SDLK_KP_1 + 1) % 10 : key - SDLK_0;
  Input::Type(std::to_string(digit));
  return true;
}

bool TakeKey(const SDL_Keysym& pressed) {
  const bool control = pressed.mod & (KMOD_CTRL | KMOD_GUI);
  switch (pressed.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: Input::Back(); return true;
    case SDLK_BACKSPACE: Input::Push(Key::Backspace); return true;
    case SDLK_DELETE: Input::Push(Key::Delete); return true;
    case SDLK_LEFT: Input::Push(Key::Left); return true;
    case SDLK_RIGHT: Input::Push(Key::Right); return true;
    case SDLK_HOME: Input::Push(Key::Home); return true;
    case SDLK_END: Input::Push(Key::End); return true;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: Input::Push(Key::Enter); return true;
    case SDLK_a:
      if (control) Input::Push(Key::SelectAll);
      // Without the modifier the letter is left to the text event.
      return control;
    case SDLK_v:
      if (control) {
        // SDL hands over a copy that must go back through SDL_free.
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        if (text) Input::Type(text.get());
      }
      return control;
    // While text input is on, the digit also comes as SDL_TEXTINPUT and would be typed twice.
    default: return !SDL_IsTextInputActive() && TypeDigit(pressed.sym);
  }
}

}  // namespace

bool Input::Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_FINGERDOWN: Press(Screen::ToWorld({event.tfinger.x, event.tfinger.y}), Enter(event.tfinger.fingerId)); return true;
    case SDL_FINGERMOTION: Drag(Screen::ToWorld({event.tfinger.x, event.tfinger.y}), Find(event.tfinger.fingerId)); return true;
    case SDL_FINGERUP: {
      const int touch = Find(event.tfinger.fingerId);
      Release(touch);
      // The release above is queued with its number, so the place can be freed now. A finger that
      // takes the number next is queued behind it.
      Leave(touch);
      return true;
    }
    // A touch screen also sends mouse events; its touches were handled above.
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return false;
      Press(MouseToWorld(event.button.windowID, event.button.x, event.button.y));
      return true;
    case SDL_MOUSEMOTION:
      if (event.motion.which == SDL_TOUCH_MOUSEID) return false;
      Drag(MouseToWorld(event.motion.windowID, event.motion.x, event.motion.y));
      return true;
    case SDL_MOUSEBUTTONUP:
      if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return false;
      Release();
      return true;
    case SDL_MOUSEWHEEL: {
      int x = 0, y = 0;
      // The point comes from the mouse's current state, as the code takes only the amount of
      // turning from the event.
      SDL_GetMouseState(&x, &y);
      Turn(MouseToWorld(event.wheel.windowID, x, y), Vector2{event.wheel.preciseX, event.wheel.preciseY} * kWheelStep);
      return true;
    }
    case SDL_TEXTINPUT: Type(event.text.text); return true;
    case SDL_KEYDOWN:
      // Holding Escape goes back once; its repeats are swallowed.
      if (event.key.repeat && event.key.keysym.sym == SDLK_ESCAPE) return true;
      return TakeKey(event.key.keysym);
    case SDL_APP_WILLENTERBACKGROUND: CancelAll(); return true;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) CancelAll();
      // The touches are cancelled, but the caller still gets the event as one not taken.
      return false;
    default: return false;
  }
}

}  // namespace Engine
