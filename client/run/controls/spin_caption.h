// What the spin button says of the spin that it brings: how many it takes, when that isn't one, and what is usually
// earned by it with the satchel as it is. That follows the player's choices, and so tells what they have made of them.
#pragma once

#include "platform/async/task.h"
#include "platform/scene/component.h"

namespace platform {
class Label;
}

namespace client {

class Appraiser;
class GameDataController;
class IMainGameStateController;
class MultipleSpinsContext;

class SpinCaption final : public platform::Component {
 public:
  void Inject(Appraiser& appraiser, const IMainGameStateController& loop, const MultipleSpinsContext& stake,
              const GameDataController& run);

  static void Describe(platform::Description<SpinCaption>& type);

 private:
  void OnEnable() override;
  platform::Task<> Tell();

  platform::Weak<platform::Label> _caption;

  platform::Ptr<Appraiser> _appraiser;
  platform::Ptr<const IMainGameStateController> _loop;
  platform::Ptr<const MultipleSpinsContext> _stake;
  platform::Ptr<const GameDataController> _run;
};

}  // namespace client
