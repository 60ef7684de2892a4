// Gives the ground behind a run the light of its world, and the world's landmark on the horizon:
// templates/run/scenery.yaml.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
}

namespace client {

class GameDataController;
class VarnholdResourceProvider;

class WorldScenery final : public platform::Component {
 public:
  void Inject(const GameDataController& gameData, const VarnholdResourceProvider& resourceProvider);

  static void Describe(platform::Description<WorldScenery>& type);

 private:
  void Awake() override;

  platform::Weak<platform::Image> _ground;
  platform::Weak<platform::Image> _landmark;

  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
};

}  // namespace client
