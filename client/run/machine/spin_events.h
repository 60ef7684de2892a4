// Plays what the engine says has happened, an event at a time, each by the handler of its class. A folder appends its
// handlers to the run's scope:
//
//   scope.Append<ISpinEventHandler, CounterChangedEventHandler>();
#pragma once

#include <span>
#include <typeindex>
#include <utility>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "engine/model/events/game_events.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class AudioLinkManager;
class ScenesController;
class SpinContext;

// The client's own: the spin has brought the balance up to the stage's cost.
struct StageCostReachedClientEvent final : engine::IGameEvent {
  StageCostReachedClientEvent() : IGameEvent(engine::UnknownEventSourceContext()) {}
};

// Held while animations play that the player can only watch: taps then count as impatience.
struct AnimationSpeedRageContext {
  SharedResourceAccess ListenToRageGate;
};

class ISpinEventHandler {
 public:
  virtual ~ISpinEventHandler() = default;
  virtual std::type_index EventType() const = 0;
  // Those of that class, and of classes derived from it.
  virtual bool Handles(const engine::IGameEvent& event) const = 0;
  virtual platform::Task<> Handle(platform::Ref<const engine::IGameEvent> event, SpinContext& context) = 0;
};

class SpinEventHandlerBase : public ISpinEventHandler {
 public:
  // A handler that has an Inject of its own calls this one.
  void Inject(AnimationSpeedRageContext& rage) { _animationSpeedRageContext = rage; }

 protected:
  virtual bool IsBlockingInput() const { return true; }
  platform::Hold BlockInput();

 private:
  platform::Ptr<AnimationSpeedRageContext> _animationSpeedRageContext;
};

template <class T>
class BaseSpinEventHandler : public SpinEventHandlerBase {
 public:
  std::type_index EventType() const final { return typeid(T); }
  bool Handles(const engine::IGameEvent& event) const final { return dynamic_cast<const T*>(&event) != nullptr; }

  platform::Task<> Handle(platform::Ref<const engine::IGameEvent> event, SpinContext& context) final {
    const platform::Hold blocked = IsBlockingInput() ? BlockInput() : platform::Hold();
    co_await HandleInternal(event.As<const T>(), context);
  }

 protected:
  virtual platform::Task<> HandleInternal(platform::Ref<const T> event, SpinContext& context) = 0;
};

// The board has shown the spin's totals by then.
class SpinEndedEventHandler final : public BaseSpinEventHandler<engine::SpinEndedEvent> {
  platform::Task<> HandleInternal(platform::Ref<const engine::SpinEndedEvent>, SpinContext&) override { co_return; }
};

class SpinEventsController final : public platform::IInitializable, public platform::IDisposable {
 public:
  SpinEventsController(AudioLinkManager& audioLink, SpinContext& spinContext, ScenesController& scenes)
      : _audioLink(audioLink), _spinContext(spinContext), _scenes(scenes) {}
  // Not by constructor, since handlers play events in turn.
  void Inject(std::span<ISpinEventHandler* const> handlers) { _spinEventHandlers = handlers; }
  // From then on it also plays the transformations that only an answer has told of.
  void Initialize() override;
  void Dispose() override { _transformations.Dispose(); }

  // An event that nobody handles, or whose handler fails, is reported and skipped.
  platform::Task<> Handle(platform::Ref<const engine::IGameEvent> event, SpinContext& context);
  platform::ReadOnlyReactiveProperty<bool> IsPlayingEvents() const {
    return _isPlayingEvents.OnSharedResourceAccessStatusChange();
  }

  // It takes the place of the usual handler of its events until the hold ends.
  platform::Hold OverrideHandler(ISpinEventHandler& handler);

  // Throws if there is none.
  template <class T>
  T& GetHandler() const {
    return dynamic_cast<T&>(*Find([](ISpinEventHandler& one) { return dynamic_cast<T*>(&one) != nullptr; }));
  }

 private:
  platform::Ptr<ISpinEventHandler> Find(platform::FunctionRef<bool(ISpinEventHandler&)> isWanted) const;
  void PlayGenericSound(const engine::IGameEvent& event, std::type_index eventType);

  AudioLinkManager& _audioLink;
  SpinContext& _spinContext;
  ScenesController& _scenes;
  platform::Subscription _transformations;
  std::span<ISpinEventHandler* const> _spinEventHandlers;
  std::vector<ISpinEventHandler*> _overrides;  // the newest first
  SharedResourceAccess _isPlayingEvents;
};

}  // namespace client
