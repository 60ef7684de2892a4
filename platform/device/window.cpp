#include "platform/device/window.h"

#include <SDL.h>

#include <utility>
#include <vector>

#include "platform/core/exception.h"

namespace platform {
namespace {

Key KeyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Enter;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_SPACE:
      return Key::Space;
    default:
      return Key::Other;
  }
}

int StartingHeight() {
  SDL_Rect room{0, 0, 1920, 1080};
  SDL_GetDisplayUsableBounds(0, &room);
  return std::clamp(room.h * 9 / 10, 480, 1920) / 16 * 16;
}

bool TryStartVideo() {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  // Without a display, SDL draws to nowhere instead. This counts as a failure.
  if (std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen" || SDL_getenv("SDL_VIDEODRIVER")) return true;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return false;
}

}  // namespace

ScreenFit ScreenFit::Of(int pixelWidth, int pixelHeight) {
  const Vector2 window{static_cast<float>(std::max(pixelWidth, 1)), static_cast<float>(std::max(pixelHeight, 1))};
  const Vector2 plane{PlaneWidth, std::clamp(std::floor(PlaneWidth * window.Y / window.X), LowestPlane, HighestPlane)};
  const float density = std::min(window.X / plane.X, window.Y / plane.Y);
  const int width = static_cast<int>(std::lround(plane.X * density));
  const int height = static_cast<int>(std::lround(plane.Y * density));
  return {plane, density, {(pixelWidth - width) / 2, (pixelHeight - height) / 2, width, height}};
}

Vector2 ScreenFit::ToPlane(Vector2 pixel) const {
  return Vector2{pixel.X - static_cast<float>(Pixels.Left), static_cast<float>(Pixels.Top + Pixels.Height) - pixel.Y} /
         Density;
}

bool Window::HasDisplay() {
  // Stays connected, because some displays end with their last connection, before the window could open its own.
  static const bool hasDisplay = TryStartVideo();
  return hasDisplay;
}

Window::Window(const std::string& title) {
  // Frames are drawn in memory. Without a graphics card, OpenGL would take longer to show a frame than we take to draw
  // it.
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  if (!TryStartVideo()) throw Exception("No display");
  const int height = StartingHeight();
  _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, height * 9 / 16, height,
                             SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!_window) {
    const std::string reason = SDL_GetError();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw Exception("No window: " + reason);
  }
  SDL_SetWindowMinimumSize(_window, 180, 320);
  Measure();
}

Window::~Window() {
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::KeepScreenAwake(bool isKeptAwake) { isKeptAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

void Window::Measure() {
  int points = 1, width = 1, height = 1;
  SDL_GetWindowSize(_window, &points, nullptr);
  SDL_GetWindowSizeInPixels(_window, &width, &height);
  _pixelsPerPoint = static_cast<float>(width) / static_cast<float>(points);
  _fit = ScreenFit::Of(width, height);
  _needsEverything = true;
}

void Window::AwaitEvent(std::chrono::nanoseconds longest) {
  const auto milliseconds = std::chrono::duration_cast<std::chrono::milliseconds>(longest).count();
  if (milliseconds > 0) SDL_WaitEventTimeout(nullptr, static_cast<int>(milliseconds));
}

std::optional<WindowEvent> Window::Poll() {
  // Doesn't use SDL_PollEvent, because that would keep an event that has ended AwaitEvent until the next frame.
  SDL_PumpEvents();
  for (SDL_Event event; SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0;) {
    if (std::optional<WindowEvent> translated = Translate(event)) return translated;
  }
  return std::nullopt;
}

std::optional<WindowEvent> Window::Translate(const SDL_Event& event) {
  using enum WindowEvent::Kind;
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return std::nullopt;
      return AtPointer(event.type == SDL_MOUSEBUTTONDOWN ? PointerDown : PointerUp, event.button.x, event.button.y);
    case SDL_MOUSEMOTION:
      return AtPointer(PointerMoved, event.motion.x, event.motion.y);
    case SDL_MOUSEWHEEL:
      return WindowEvent{Wheel, _pointer, {event.wheel.preciseX, event.wheel.preciseY}};
    case SDL_KEYDOWN:
      // A held key counts only once, because holding the back key must not close several popups. The backspace key is
      // the exception.
      if (event.key.repeat && event.key.keysym.sym != SDLK_BACKSPACE) return std::nullopt;
      return WindowEvent{.What = KeyDown, .Key = KeyOf(event.key.keysym.sym)};
    case SDL_TEXTINPUT:
      return WindowEvent{.What = TextTyped, .Text = event.text.text};
    case SDL_WINDOWEVENT:
      return TranslateWindowEvent(event.window.event);
    case SDL_QUIT:
      return WindowEvent{Quit};
    default:
      return std::nullopt;
  }
}

std::optional<WindowEvent> Window::TranslateWindowEvent(int what) {
  using enum WindowEvent::Kind;
  switch (what) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
      Measure();
      return WindowEvent{Resized};
    case SDL_WINDOWEVENT_EXPOSED:
      _needsEverything = true;
      return std::nullopt;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return WindowEvent{FocusLost};
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return WindowEvent{FocusGained};
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED: {
      const bool pauses = what == SDL_WINDOWEVENT_MINIMIZED;
      if (std::exchange(_isPaused, pauses) == pauses) return std::nullopt;
      return WindowEvent{pauses ? Paused : Resumed};
    }
    default:
      return std::nullopt;
  }
}

WindowEvent Window::AtPointer(WindowEvent::Kind what, int x, int y) {
  _pointer = _fit.ToPlane(Vector2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} * _pixelsPerPoint);
  return {what, _pointer};
}

void Window::Present(const Surface& frame, std::span<const PixelRect> changes) {
  if (changes.empty() && !_needsEverything) return;
  SDL_Surface* const screen = SDL_GetWindowSurface(_window);
  if (!screen) return;  // absent while the window is minimised
  SDL_Surface* const source =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(frame.Pixels().data()), frame.Width(),
                                         frame.Height(), 32, frame.Width() * 4, SDL_PIXELFORMAT_RGB888);
  // Returns the rectangle in the window, limited to its size.
  const auto copy = [&](const PixelRect& rect) {
    const SDL_Rect from{rect.Left, rect.Top, rect.Width, rect.Height};
    SDL_Rect to{_fit.Pixels.Left + rect.Left, _fit.Pixels.Top + rect.Top, 0, 0};
    SDL_BlitSurface(source, &from, screen, &to);
    return to;
  };
  if (std::exchange(_needsEverything, false)) {
    SDL_FillRect(screen, nullptr, SDL_MapRGB(screen->format, 0x06, 0x14, 0x1E));
    copy({0, 0, frame.Width(), frame.Height()});
    SDL_UpdateWindowSurface(_window);
  } else {
    std::vector<SDL_Rect> copied;
    for (const PixelRect& rect : changes) copied.push_back(copy(rect));
    SDL_UpdateWindowSurfaceRects(_window, copied.data(), static_cast<int>(copied.size()));
  }
  SDL_FreeSurface(source);
}

}  // namespace platform
