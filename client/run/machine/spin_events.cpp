#include "client/run/machine/spin_events.h"

#include <fmt/format.h>

#include <memory>

#include "client/integration/mirrors/spin_context.h"
#include "client/run/machine/safety_net.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/core/log.h"
#include "platform/core/type_name.h"

namespace client {

using namespace platform;

namespace {

bool DestroysItself(const engine::IGameEvent& event) {
  const auto* const destroyed = dynamic_cast<const engine::EntityDestroyedEvent*>(&event);
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event.SourceContext);
  return destroyed && source && source->SourceInstanceId == destroyed->DestroyedEntityId;
}

}  // namespace

Hold SpinEventHandlerBase::BlockInput() {
  const auto holds = std::make_shared<DisposalList>();
  _needs->AnimationSpeed.ListenToRageGate.Acquire().AddTo(*holds);
  GameEventSystemSingleton::instance()->LockGameEventSystem().AddTo(*holds);
  return Hold([holds] { holds->Dispose(); });
}

void SpinEventsController::Initialize() {
  _transformations =
      _needs->Spin.SymbolTransformed().Subscribe([this](const auto& event) { Handle(event, _needs->Spin).Forget(); });
}

Task<> SpinEventsController::Handle(Ref<const engine::IGameEvent> event, SpinContext& context) {
  const Hold playing = _isPlayingEvents.Acquire();
  const engine::IGameEvent& played = *event;
  const Ptr<ISpinEventHandler> handler = Find([&played](ISpinEventHandler& one) { return one.Handles(played); });
  if (!handler) {
    Log::Error(fmt::format("No type found for {0} {1}", event->ToString(), ShortTypeName(typeid(played))));
    co_return;
  }
  PlayGenericSound(played, handler->EventType());
  const SafetyNet net(_needs->Scenes);
  co_await net.Carries(handler->Handle(event, context), ShortTypeName(typeid(played)));
}

Hold SpinEventsController::OverrideHandler(ISpinEventHandler& handler) {
  _overrides.insert(_overrides.begin(), &handler);
  return Hold([this, &handler] { std::erase(_overrides, &handler); });
}

Ptr<ISpinEventHandler> SpinEventsController::Find(FunctionRef<bool(ISpinEventHandler&)> isWanted) const {
  for (const std::span<ISpinEventHandler* const> handlers : {std::span(_overrides), _needs->Handlers}) {
    for (ISpinEventHandler* const handler : handlers) {
      if (isWanted(*handler)) return handler;
    }
  }
  return nullptr;
}

void SpinEventsController::PlayGenericSound(const engine::IGameEvent& event, std::type_index eventType) {
  if (DestroysItself(event)) return _needs->Audio.PlaySound(AudioLinkType::GenericDestroySelfSound);
  static const std::map<std::type_index, AudioLinkType> sounds{
      {typeid(engine::EntityCreatedEvent), AudioLinkType::GenericSpawnSound},
      {typeid(engine::ComponentActivatedEvent), AudioLinkType::GenericMultiplySound},
      {typeid(engine::CellValueChangedEvent), AudioLinkType::GenericAddsSound},
      {typeid(engine::EntityDestroyedEvent), AudioLinkType::GenericDestroySound},
      {typeid(engine::CounterChangedEvent), AudioLinkType::GenericCounterChangeSound},
      {typeid(engine::BaseMultipleTargetsEvent), AudioLinkType::GenericMultiplySound}};
  if (const auto sound = sounds.find(eventType); sound != sounds.end()) _needs->Audio.PlaySound(sound->second);
}

}  // namespace client
