// Plays an event that says that a component of an item has acted: the component's animation towards its targets,
// between two animations of the whole board.
#pragma once

#include "client/run/animation/board_animations.h"
#include "client/run/machine/spin_events.h"

namespace client {

class TutorialGlobalEvents;
class VarnholdResourceProvider;

class ComponentActivatedEventHandler : public BaseSpinEventHandler<engine::ComponentActivatedEvent> {
 public:
  struct Needs {
    const AnimationStage& Stage;
    const VarnholdResourceProvider& Resources;
    TutorialGlobalEvents& TutorialEvents;
  };

  static constexpr float MaxTimeScaleToRunGlobalAnimations = 2;

  explicit ComponentActivatedEventHandler(const Needs& needs) : _needs(needs) {}

 protected:
  platform::Task<> HandleInternal(platform::Ref<const engine::ComponentActivatedEvent> event,
                                  SpinContext& context) override;

 private:
  std::vector<engine::InstanceId> TargetsOf(const engine::ComponentActivatedEvent& event,
                                            engine::InstanceId source) const;
  platform::Task<> PlayGlobalAnimations(const Cast& cast, const GlobalAnimations& usual,
                                        const GlobalAnimations& fastMode) const;

  const Needs _needs;
  const platform::Ref<const BoardAnimations> _animations = BoardAnimations::Load();
};

}  // namespace client
