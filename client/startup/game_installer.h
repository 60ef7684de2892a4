// Sets up the scene of a run. It also uses the components of the scene Common, which exist longer than a run. Each new
// run injects them again, and initialises and disposes those that need it.
#pragma once

#include "platform/scene/scenes.h"

namespace client {

class GameInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

}  // namespace client
