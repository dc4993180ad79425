#pragma once

#include <functional>
#include <string>

#include "Engine/Render/Texture.h"

namespace Engine {

class Painter;

// Where the frame is shown. The program opens a window, tests and tools a picture in memory; unit tests open
// nothing, and then nothing is drawn.
//
// The design size is the least that is seen in both directions: a slimmer or wider window shows more of one.
class Screen {
 public:
  static constexpr Vector2 kDesignSize{1080, 1920};

  enum class Kind {
    Window,
    Memory,    // drawn by the graphics driver, seen by nobody
    Measured,  // all is done but the drawing itself
  };
  struct Settings {
    Kind kind = Kind::Window;
    int width = 540, height = 960;  // of a window, and of the picture in memory
    std::string title;
  };
  // Opens the screen. One that is open only takes on the new size: textures stay.
  static bool Open(const Settings& settings);
  static void Close();
  static bool IsOpen();

  static Vector2 PixelSize();  // the design size when there is no screen
  static float PixelsPerUnit();
  // The part that neither notch nor rounded corner covers, in pixels, y pointing up.
  static Rect SafeArea();
  static void SetSafeInsets(Sides pixels);
  // Converts a touch's place, in fractions of the window from its upper left corner, to the scene.
  static Vector2 ToWorld(Vector2 fraction);

  // ---- Steps of a frame. Between the two, so at the end of a frame, what was drawn can be read; that of a screen
  // in memory stays until the next one. What looks the same as before isn't drawn, and nothing is while the window is
  // out of sight.
  static void Draw();
  static void Present();
  // Makes the next frame be drawn even if it looks the same, as after the window was covered.
  static void DrawAnew();

  static double RefreshRate();  // of the display; 60 when nobody knows
  // Whether the last frame was shown and waited for the display.
  static bool KeptStep();

  static Picture Read();
  static Ref<Texture> Capture() { return MakeTexture(Read()); }
  static bool SavePng(const std::string& path);

  static const Painter& LastFrame();
};

}  // namespace Engine
