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
  static constexpr float MaxTimeScaleToRunGlobalAnimations = 2;

  ComponentActivatedEventHandler(const AnimationStage& stage, const VarnholdResourceProvider& resourceProvider,
                                 TutorialGlobalEvents& tutorialGlobalEvents)
      : _stage(stage), _resourceProvider(resourceProvider), _tutorialGlobalEvents(tutorialGlobalEvents) {}

 protected:
  platform::Task<> HandleInternal(platform::Ref<const engine::ComponentActivatedEvent> event,
                                  SpinContext& context) override;

 private:
  std::vector<engine::InstanceId> TargetsOf(const engine::ComponentActivatedEvent& event,
                                            engine::InstanceId source) const;
  platform::Task<> PlayGlobalAnimations(const Cast& cast, const GlobalAnimations& usual,
                                        const GlobalAnimations& fastMode) const;

  const AnimationStage& _stage;
  const VarnholdResourceProvider& _resourceProvider;
  TutorialGlobalEvents& _tutorialGlobalEvents;
  const platform::Ref<const BoardAnimations> _animations = BoardAnimations::Load();
};

}  // namespace client
