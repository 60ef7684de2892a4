// The game's window. It shows the plane as large as possible, with one pixel of the frame for each pixel of the
// display. Its events use the plane's coordinates.
#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"

struct SDL_Window;
union SDL_Event;

namespace platform {

// The place of the plane in a window of a certain size.
struct ScreenFit {
  static constexpr float PlaneWidth = 1080;
  static constexpr float LowestPlane = 1920;
  static constexpr float HighestPlane = 2500;

  static ScreenFit Of(int pixelWidth, int pixelHeight);
  Vector2 ToPlane(Vector2 pixel) const;

  Vector2 PlaneSize;
  float Density;     // pixels per unit
  PixelRect Pixels;  // the area around it stays dark
};

enum class Key : std::uint8_t { Other, Back, Enter, Backspace, Space };

struct WindowEvent {
  enum class Kind : std::uint8_t {
    PointerDown,
    PointerMoved,
    PointerUp,
    Wheel,
    KeyDown,
    TextTyped,
    Resized,
    FocusLost,
    FocusGained,
    Paused,  // the window was minimised
    Resumed,
    Quit,
  };

  Kind What;
  Vector2 Position = {};  // the pointer's position on the plane
  Vector2 Scroll = {};    // the steps of the mouse wheel; up and right are positive
  platform::Key Key = platform::Key::Other;
  std::string Text = {};
};

class Window {
 public:
  static bool HasDisplay();

  // The window's height suits the display. Throws an Exception if there is no display.
  explicit Window(const std::string& title);
  Window(const Window&) = delete;
  ~Window();

  const ScreenFit& Fit() const { return _fit; }

  // Returns when there is an event, or after the longest time.
  void AwaitEvent(std::chrono::nanoseconds longest);
  // Returns the next event. Doesn't wait for one.
  std::optional<WindowEvent> Poll();

  // `frame` must have the size of Fit().Pixels. Only the changed parts are sent, unless the window has lost its
  // content.
  void Present(const Surface& frame, std::span<const PixelRect> changes);

  void KeepScreenAwake(bool isKeptAwake);

 private:
  std::optional<WindowEvent> Translate(const SDL_Event& event);
  std::optional<WindowEvent> TranslateWindowEvent(int what);
  WindowEvent AtPointer(WindowEvent::Kind what, int x, int y);
  void Measure();

  SDL_Window* _window;
  ScreenFit _fit;
  float _pixelsPerPoint = 1;
  Vector2 _pointer;
  bool _needsEverything = true;
  bool _isPaused = false;
};

}  // namespace platform
