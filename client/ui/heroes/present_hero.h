// Shows the portrait of the run's hero in an image.
#pragma once

#include "platform/scene/component.h"

namespace client {

class PlayerDataController;
class VarnholdResourceProvider;

class PresentHero final : public platform::Component {
 public:
  void Inject(const PlayerDataController& playerData, const VarnholdResourceProvider& resources);

  static void Describe(platform::Description<PresentHero>&) {}
};

}  // namespace client
