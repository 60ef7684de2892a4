// Composes the run's scene. It also adopts the scene Common, whose components outlast runs: each new run injects them
// anew, and initialises and disposes those that ask for it.
#pragma once

#include "platform/scene/scenes.h"

namespace client {

class GameInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

}  // namespace client
