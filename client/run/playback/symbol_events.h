// Events of symbols that are created, destroyed or changed during a spin. Each handler updates the spin context and
// plays the symbol's animation, if the symbol is visible.
#pragma once

#include "client/run/animation/board_animations.h"
#include "client/run/machine/spin_events.h"

namespace client {

class ISymbolBoostFlow;
class VarnholdResourceProvider;

// Functions that several of these handlers use.
class SymbolPlayback final {
 public:
  struct Needs {
    const AnimationStage& Stage;
  };
  explicit SymbolPlayback(const Needs& needs) : _needs(needs) {}

  // These wait for the animation's end only if the symbol's content says so.
  platform::Task<> PlaySpawn(engine::InstanceId id, platform::Ref<const engine::IGameEvent> event) const;
  platform::Task<> PlayDestruction(engine::InstanceId id, platform::Ref<const engine::IGameEvent> event) const;
  // Lets effects that still run on a destroyed symbol end, because they would make it grow again.
  void TakeLeave(engine::InstanceId id) const;
  platform::Task<> PlayCounterChange(platform::Ref<const engine::CounterChangedEvent> event) const;

 private:
  const Needs _needs;
  const platform::Ref<const BoardAnimations> _animations = BoardAnimations::Load();
};

class EntityCreatedEventHandler final : public BaseSpinEventHandler<engine::EntityCreatedEvent> {
 public:
  struct Needs {
    const SymbolPlayback& Playback;
    const VarnholdResourceProvider& Resources;
  };
  explicit EntityCreatedEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::EntityCreatedEvent> event, SpinContext& context) override;

  const Needs _needs;
};

class EntityDestroyedEventHandler final : public BaseSpinEventHandler<engine::EntityDestroyedEvent> {
 public:
  struct Needs {
    const SymbolPlayback& Playback;
  };
  explicit EntityDestroyedEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::EntityDestroyedEvent> event,
                                  SpinContext& context) override;

  const Needs _needs;
};

// Plays the old form's destruction and then the new form's arrival. The counter keeps its value.
class EntityTransformedEventHandler final : public BaseSpinEventHandler<engine::EntityTransformedEvent> {
 public:
  struct Needs {
    const SymbolPlayback& Playback;
    const VarnholdResourceProvider& Resources;
    AudioLinkManager& Audio;
  };
  explicit EntityTransformedEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::EntityTransformedEvent> event,
                                  SpinContext& context) override;

  const Needs _needs;
};

class CounterChangedEventHandler final : public BaseSpinEventHandler<engine::CounterChangedEvent> {
 public:
  struct Needs {
    const SymbolPlayback& Playback;
  };
  explicit CounterChangedEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CounterChangedEvent> event,
                                  SpinContext& context) override;

  const Needs _needs;
};

class SymbolBoostedEventHandler final : public BaseSpinEventHandler<engine::SymbolBoostedEvent> {
 public:
  struct Needs {
    ISymbolBoostFlow& BoostFlow;
  };
  explicit SymbolBoostedEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::SymbolBoostedEvent> event, SpinContext& context) override;

  const Needs _needs;
};

}  // namespace client
