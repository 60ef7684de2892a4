// The running program: its loop, its lifetime and everything that is kept PerApplication. There is one at a time, and
// it belongs to the thread that made it. A test that needs no more than that begins with `Application application;`.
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

  // These throw while there is none.
  static MainLoop& Loop();
  static Lifetime& GetLifetime();
  // Closes the lifetime, and with it all scopes; then ends every wait, and later ones at once. The destructor does so
  // if nobody has.
  static void End();

 private:
  Ref<Lifetime> _lifetime = Make<Lifetime>();
  Lifetime::Entered _entered{*_lifetime};
  MainLoop _loop;
  std::optional<ApplicationState> _state{std::in_place, *_lifetime};
};

}  // namespace platform
