/*
 * Runs the program's one screen, which is a window, a hidden window whose frames are read back, or
 * a mere size to lay out for. Draw paints the scene and sends it to the graphics card when
 * something changed; Present must follow it, as it shows what Draw finished and takes up the
 * window's new size. Read fetches the pixels and first draws what is missing. All of them share
 * the state behind Current, and each change of size or insets goes through SetPixels, which tells
 * World.
 */
#include "Engine/Render/Screen.h"

#include <SDL.h>

#include <fstream>

#include "Engine/Base/Report.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Render/GlyphAtlas.h"
#include "Engine/Render/PaintScene.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

// Downloaded pictures out of sight are kept up to this size, so that what comes and goes needn't be decoded each time.
constexpr std::size_t kUnseenBytes = 40 << 20;
constexpr int kFramesBetweenForgetting = 10;

struct ScreenState {
  bool open = false, isHidden = false;
  // `mustDraw` lasts over frames until something is drawn, so a change found while the window is
  // minimised isn't lost. `isDrawn` starts anew with each Draw.
  bool mustDraw = true, isDrawn = false;  // this frame
  bool waitsForDisplay = false;
  Screen::Kind kind = Screen::Kind::Measured;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  Vector2 pixels = Screen::kDesignSize;
  Sides insets;
  Painter painter;
};

ScreenState& Current() {
  static ScreenState state;
  return state;
}

// Goes from the inside out: glyphs, textures and Device before the context they live in, then the
// window. The pointers are cleared since Open goes by `window`, and so a second call does no harm.
void CloseDriver() {
  ScreenState& state = Current();
  GlyphAtlas::Clear();
  Detail::ForgetTextureHandles();
  Device::Close();
  if (state.context) SDL_GL_DeleteContext(state.context);
  if (state.window) {
    SDL_DestroyWindow(state.window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
  state.context = nullptr;
  state.window = nullptr;
  state.isHidden = false;
}

bool Fail(const char* what) {
  // Reads SDL's message before CloseDriver, whose own SDL calls could replace it.
  ReportError(std::string(what) + ": " + SDL_GetError());
  CloseDriver();
  return false;
}

void SetPixels(Vector2 pixels) {
  if (pixels.x < 1 || pixels.y < 1) return;  // minimised
  // Must be stored first, as PixelsPerUnit works from it. World gets the whole screen in units,
  // insets included: 800 by 600 pixels at 2 per unit make 400 by 300.
  Current().pixels = pixels;
  World::SetScreenSize(pixels / Screen::PixelsPerUnit());
}

bool OpenWindow(const Screen::Settings& settings) {
  ScreenState& state = Current();
  const bool hidden = state.isHidden = settings.kind == Screen::Kind::Memory;
  // SDL picks its video driver during the init below, so the hint has to be set before it. It is
  // reset right after so that a later window gets the usual driver.
  if (hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  const bool hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  if (hidden) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  if (!hasVideo) return Fail("No video");
  // SDL reads these attributes when it makes the window and the context, so they come first.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  for (const auto part : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE}) SDL_GL_SetAttribute(part, 8);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
  const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  state.window =
      SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, settings.width, settings.height, flags);
  if (!state.window) return Fail("No window");
  state.context = SDL_GL_CreateContext(state.window);
  if (!state.context) return Fail("No OpenGL ES 2");
  // A refused swap interval is no failure; KeptStep then tells that swapping doesn't wait.
  state.waitsForDisplay = !hidden && SDL_GL_SetSwapInterval(1) == 0;
  return Device::Open() || Fail("No OpenGL ES 2");
}

Vector2 DrawableSize() {
  int width = 0, height = 0;
  // Pixels, which may be more than the window's own size on dense displays.
  SDL_GL_GetDrawableSize(Current().window, &width, &height);
  return {float(width), float(height)};
}

// Paints the scene; false when it looks the same as before.
bool Paint(Detail::Pictures pictures) {
  ScreenState& state = Current();
  state.painter.Begin(state.pixels, Screen::PixelsPerUnit(), pictures);
  PaintScene(state.painter);
  // Compares with the painting before, so a second call on an unchanged scene gives false. Callers
  // therefore add the result to `mustDraw` instead of overwriting it.
  return state.painter.Finish();
}

}  // namespace

bool Screen::Open(const Settings& settings) {
  ScreenState& state = Current();
  const bool needsDriver = settings.kind != Kind::Measured;
  // Hidden and visible windows need different video drivers, so going from one to the other starts
  // over. Measured needs none and leaves an open one alone.
  if (needsDriver && state.window && state.isHidden != (settings.kind == Kind::Memory)) CloseDriver();
  if (needsDriver && !state.window && !OpenWindow(settings)) return false;
  state.open = state.mustDraw = true;
  state.kind = settings.kind;

  Vector2 pixels{float(settings.width), float(settings.height)};
  if (state.kind == Kind::Memory) {
    Device::KeepFrames(settings.width, settings.height);
  } else if (state.kind == Kind::Window) {
    SDL_SetWindowSize(state.window, settings.width, settings.height);
    // The size asked for is in window units and may not be granted, so the real pixels are read
    // back.
    pixels = DrawableSize();
  }
  SetPixels(pixels);
  return true;
}

void Screen::Close() {
  ScreenState& state = Current();
  // The driver takes long to open, so a hidden one stays open for the next time.
  if (!state.isHidden) CloseDriver();
  state.open = false;
  // Layout goes on without a screen, at the design size.
  SetPixels(kDesignSize);
}

bool Screen::IsOpen() { return Current().open; }
Vector2 Screen::PixelSize() { return Current().pixels; }

float Screen::PixelsPerUnit() {
  const Vector2 pixels = SafeArea().Size();
  // The smaller ratio lets the whole design fit: a design of 100 by 200 in a safe area of 300 by
  // 400 would get min(3, 2) = 2.
  return std::min(pixels.x / kDesignSize.x, pixels.y / kDesignSize.y);
}

Rect Screen::SafeArea() {
  const auto& [left, top, right, bottom] = Current().insets;
  const Vector2 pixels = PixelSize();
  // Measured from the bottom left, y up. At least one pixel remains, however large the insets, so
  // the scale stays above zero.
  return {left, bottom, std::max(1.f, pixels.x - left - right), std::max(1.f, pixels.y - top - bottom)};
}

void Screen::SetSafeInsets(Sides pixels) {
  Current().insets = pixels;
  // The pixels are the same, but the insets change the scale and with it World's size in units.
  SetPixels(Current().pixels);
}

// Fractions count from the top and the world from the bottom: {0.25, 0} is a quarter along the top
// edge.
Vector2 Screen::ToWorld(Vector2 fraction) { return Vector2{fraction.x, 1 - fraction.y} * World::ScreenSize(); }

void Screen::Draw() {
  ScreenState& state = Current();
  // Reset before any return, or Present would swap again for a frame that wasn't drawn.
  state.isDrawn = false;
  if (!state.open) return;
  if (Clock::Frame() % kFramesBetweenForgetting == 0) ForgetUnseenDownloads(kUnseenBytes);
  if (state.kind == Kind::Window && SDL_GetWindowFlags(state.window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) {
    // This frame is skipped, so the first one after the window is back has to be drawn even if
    // nothing changed.
    state.mustDraw = true;
    return;
  }
  // Only a window needs its pictures right away.
  state.mustDraw |= Paint(state.kind == Kind::Window ? Detail::Pictures::AsTheyCome : Detail::Pictures::Known);
  // For a frame in memory `mustDraw` stays set until Read draws it.
  if (state.kind != Kind::Window || !state.mustDraw) return;
  state.painter.DrawFrame();
  // While pictures only wait for their turn on the graphics card, which takes a few frames, the last whole frame stays.
  state.mustDraw = state.painter.LacksPictures() && !TexturesAreComing();
  state.isDrawn = !state.mustDraw;
}

void Screen::Present() {
  ScreenState& state = Current();
  if (!state.open || state.kind != Kind::Window) return;
  // Without a new frame nothing is swapped, and the last one stays on show.
  if (state.isDrawn) SDL_GL_SwapWindow(state.window);
  // Asked for on each call, swapped or not, so a resize reaches World before the next Draw.
  SetPixels(DrawableSize());
}

void Screen::DrawAnew() { Current().mustDraw = true; }

double Screen::RefreshRate() {
  SDL_DisplayMode mode{};
  const int display = Current().window ? SDL_GetWindowDisplayIndex(Current().window) : -1;
  // SDL reports a rate of 0 when it doesn't know; that and a missing window fall back to 60.
  const bool isKnown = display >= 0 && SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0;
  return isKnown ? mode.refresh_rate : 60;
}

// Swapping is what waits for the display, so a frame that wasn't drawn, and thus not swapped, kept
// no time.
bool Screen::KeptStep() { return Current().isDrawn && Current().waitsForDisplay; }

Picture Screen::Read() {
  Picture picture(int(PixelSize().x), int(PixelSize().y));
  ScreenState& state = Current();
  if (state.open && state.painter.LacksPictures()) state.mustDraw |= Paint(Detail::Pictures::All);
  // A window's frame is gone once it is shown, and a frame in memory is only drawn when somebody reads it.
  const bool isMissing = state.kind == Kind::Window ? !state.isDrawn : state.kind == Kind::Memory && state.mustDraw;
  if (isMissing) state.painter.DrawFrame();
  // The frame now matches the painting, and further reads reuse it until Draw finds a change.
  if (state.kind == Kind::Memory) state.mustDraw = false;
  // Otherwise the picture keeps its zeros: clear pixels in the right size.
  if (IsOpen() && Current().kind != Kind::Measured) Device::ReadFrame(picture.width, picture.height, picture.pixels.data());
  return picture;
}

bool Screen::SavePng(const std::string& path) {
  const auto bytes = EncodePng(Read());
  std::ofstream file(path, std::ios::binary);
  file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
  // No bytes means that encoding failed. The flush brings out errors that buffered writing hides,
  // such as a full disk, and also fails when the file didn't open.
  if (bytes.empty() || !file.flush()) {
    ReportError(path + " can't be written");
    return false;
  }
  return true;
}

// Refers to the one shared painter, so the next Draw changes what the caller sees.
const Painter& Screen::LastFrame() { return Current().painter; }

}  // namespace Engine
