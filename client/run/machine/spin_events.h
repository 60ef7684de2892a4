// Plays the engine's events, one after the other, each with the handler for its class. Each folder adds its handlers to
// the run's scope:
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

// An event that the client adds itself, when the spin's coins have reached the stage's toll.
struct StageCostReachedClientEvent final : engine::IGameEvent {
  StageCostReachedClientEvent() : IGameEvent(engine::UnknownEventSourceContext()) {}
};

// Held while animations play during which the player can only wait. Taps then count as a sign that the game is too slow
// for them.
struct AnimationSpeedRageContext {
  SharedResourceAccess ListenToRageGate;
};

class ISpinEventHandler {
 public:
  virtual ~ISpinEventHandler() = default;
  virtual std::type_index EventType() const = 0;
  // True for events of the handler's class and of classes derived from it.
  virtual bool Handles(const engine::IGameEvent& event) const = 0;
  virtual platform::Task<> Handle(platform::Ref<const engine::IGameEvent> event, SpinContext& context) = 0;
};

class SpinEventHandlerBase : public ISpinEventHandler {
 public:
  struct Needs {
    AnimationSpeedRageContext& AnimationSpeed;
  };

  // Handlers with an Inject of their own must call this one.
  void Inject(const Needs& needs) { _needs = needs; }

 protected:
  virtual bool IsBlockingInput() const { return true; }
  platform::Hold BlockInput();

 private:
  platform::Late<Needs> _needs;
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

// Does nothing, because the board has shown the spin's totals already.
class SpinEndedEventHandler final : public BaseSpinEventHandler<engine::SpinEndedEvent> {
  platform::Task<> HandleInternal(platform::Ref<const engine::SpinEndedEvent>, SpinContext&) override { co_return; }
};

class SpinEventsController final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    AudioLinkManager& Audio;
    SpinContext& Spin;
    ScenesController& Scenes;
    std::span<ISpinEventHandler* const> Handlers;
  };

  // Injected after construction, because some handlers play events themselves.
  void Inject(const Needs& needs) { _needs = needs; }
  // From then on, transformations that only an answer's data contains are played, too.
  void Initialize() override;
  void Dispose() override { _transformations.Dispose(); }

  // If an event has no handler or its handler fails, that is reported and the event is skipped.
  platform::Task<> Handle(platform::Ref<const engine::IGameEvent> event, SpinContext& context);
  platform::ReadOnlyReactiveProperty<bool> IsPlayingEvents() const {
    return _isPlayingEvents.OnSharedResourceAccessStatusChange();
  }

  // Until the hold ends, this handler gets the events of the usual one.
  platform::Hold OverrideHandler(ISpinEventHandler& handler);

  // Throws if there is no such handler.
  template <class T>
  T& GetHandler() const {
    return dynamic_cast<T&>(*Find([](ISpinEventHandler& one) { return dynamic_cast<T*>(&one) != nullptr; }));
  }

 private:
  platform::Ptr<ISpinEventHandler> Find(platform::FunctionRef<bool(ISpinEventHandler&)> isWanted) const;
  void PlayGenericSound(const engine::IGameEvent& event, std::type_index eventType);

  platform::Subscription _transformations;
  platform::Late<Needs> _needs;
  std::vector<ISpinEventHandler*> _overrides;  // ordered from the newest to the oldest
  SharedResourceAccess _isPlayingEvents;
};

}  // namespace client
