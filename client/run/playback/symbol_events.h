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
  explicit SymbolPlayback(const AnimationStage& stage) : _stage(stage) {}

  // These wait for the animation's end only if the symbol's content says so.
  platform::Task<> PlaySpawn(engine::InstanceId id, platform::Ref<const engine::IGameEvent> event) const;
  platform::Task<> PlayDestruction(engine::InstanceId id, platform::Ref<const engine::IGameEvent> event) const;
  // Lets effects that still run on a destroyed symbol end, because they would make it grow again.
  void TakeLeave(engine::InstanceId id) const;
  platform::Task<> PlayCounterChange(platform::Ref<const engine::CounterChangedEvent> event) const;

 private:
  const AnimationStage& _stage;
  const platform::Ref<const BoardAnimations> _animations = BoardAnimations::Load();
};

class EntityCreatedEventHandler final : public BaseSpinEventHandler<engine::EntityCreatedEvent> {
 public:
  EntityCreatedEventHandler(const SymbolPlayback& playback, const VarnholdResourceProvider& resourceProvider)
      : _playback(playback), _resourceProvider(resourceProvider) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::EntityCreatedEvent> event, SpinContext& context) override;

  const SymbolPlayback& _playback;
  const VarnholdResourceProvider& _resourceProvider;
};

class EntityDestroyedEventHandler final : public BaseSpinEventHandler<engine::EntityDestroyedEvent> {
 public:
  explicit EntityDestroyedEventHandler(const SymbolPlayback& playback) : _playback(playback) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::EntityDestroyedEvent> event,
                                  SpinContext& context) override;

  const SymbolPlayback& _playback;
};

// Plays the old form's destruction and then the new form's arrival. The counter keeps its value.
class EntityTransformedEventHandler final : public BaseSpinEventHandler<engine::EntityTransformedEvent> {
 public:
  EntityTransformedEventHandler(const SymbolPlayback& playback, const VarnholdResourceProvider& resourceProvider,
                                AudioLinkManager& audioLink)
      : _playback(playback), _resourceProvider(resourceProvider), _audioLink(audioLink) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::EntityTransformedEvent> event,
                                  SpinContext& context) override;

  const SymbolPlayback& _playback;
  const VarnholdResourceProvider& _resourceProvider;
  AudioLinkManager& _audioLink;
};

class CounterChangedEventHandler final : public BaseSpinEventHandler<engine::CounterChangedEvent> {
 public:
  explicit CounterChangedEventHandler(const SymbolPlayback& playback) : _playback(playback) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CounterChangedEvent> event,
                                  SpinContext& context) override;

  const SymbolPlayback& _playback;
};

class SymbolBoostedEventHandler final : public BaseSpinEventHandler<engine::SymbolBoostedEvent> {
 public:
  explicit SymbolBoostedEventHandler(ISymbolBoostFlow& flow) : _flow(flow) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::SymbolBoostedEvent> event, SpinContext& context) override;

  ISymbolBoostFlow& _flow;
};

}  // namespace client
