// Shows the portrait of the run's hero in an image.
#pragma once

#include "platform/scene/component.h"

namespace client {

class PlayerDataController;
class VarnholdResourceProvider;

class PresentHero final : public platform::Component {
 public:
  struct Needs {
    const PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs);

  static void Describe(platform::Description<PresentHero>&) {}
};

}  // namespace client
