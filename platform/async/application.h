// The running program: its main loop, its lifetime, and all PerApplication objects. There can be only one at a time,
// and only the thread that created it may use it. A test that needs nothing else starts with `Application
// application;`.
#pragma once

#include <optional>

#include "platform/async/lifetime.h"
#include "platform/async/main_loop.h"
#include "platform/core/per_application.h"

namespace platform {

class Application {
 public:
  Application();
  ~Application();

  static bool Exists();

  // These functions throw if there is no application.
  static MainLoop& Loop();
  static Lifetime& GetLifetime();
  // Closes the lifetime, and with it all scopes. Then it ends all current waits, and later ones as soon as they start.
  // The destructor calls it if it was not called before.
  static void End();

 private:
  Ref<Lifetime> _lifetime = Make<Lifetime>();
  Lifetime::Entered _entered{*_lifetime};
  MainLoop _loop;
  std::optional<ApplicationState> _state{std::in_place, *_lifetime};
};

}  // namespace platform
