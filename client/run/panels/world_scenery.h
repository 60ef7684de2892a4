// Lights the background in the colours of a world, and shows the world's landmark on the horizon:
// templates/run/scenery.yaml. Without another choice it is the run's world.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
}

namespace client {

class GameDataController;
class VarnholdResourceProvider;
class WorldAsset;

class WorldScenery final : public platform::Component {
 public:
  struct Needs {
    const GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Show(const WorldAsset& world);

  static void Describe(platform::Description<WorldScenery>& type);

 private:
  void Awake() override;

  platform::Weak<platform::Image> _ground;
  platform::Weak<platform::Image> _landmark;
  bool _isShown = false;

  platform::Late<Needs> _needs;
};

}  // namespace client
