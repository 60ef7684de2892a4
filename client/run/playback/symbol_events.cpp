#include "client/run/playback/symbol_events.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/items/slot_item.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/model/entity/entity_dto.h"
#include "platform/core/log.h"
#include "platform/motion/tween.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

namespace {

Ptr<const EntityVisualData> VisualDataOf(const std::optional<AnimatedEntity>& entity) {
  return entity && entity->SlotItem() ? &entity->SlotItem()->SymbolInstance().Asset.VisualData() : nullptr;
}

}  // namespace

Task<> SymbolPlayback::PlaySpawn(engine::InstanceId id, Ref<const engine::IGameEvent> event) const {
  const std::optional<AnimatedEntity> root = _needs.Stage.Find(id);
  const Ptr<const EntityVisualData> look = VisualDataOf(root);
  if (!look) co_return;
  KillTweensOf(root->Transform());  // the old form's destroy animation would go on to shrink this one
  const Task<> play = BoardAnimations::OwnOr(look->SpawnAnimation, _animations->Spawn)
                          ->Play({*root, {}, Make<AnimationContext>(_needs.Stage, event, look->SpawnSoundParam)});
  if (look->AwaitSpawnAnimation) co_await play;
}

void SymbolPlayback::TakeLeave(engine::InstanceId id) const {
  if (const std::optional<AnimatedEntity> root = _needs.Stage.Find(id); VisualDataOf(root)) root->Item()->TakeLeave();
}

Task<> SymbolPlayback::PlayDestruction(engine::InstanceId id, Ref<const engine::IGameEvent> event) const {
  const std::optional<AnimatedEntity> root = _needs.Stage.Find(id);
  const Ptr<const EntityVisualData> look = VisualDataOf(root);
  if (!look) co_return;
  const Task<> play = BoardAnimations::OwnOr(look->DestroyAnimation, _animations->Destroy)
                          ->Play({*root, {}, Make<AnimationContext>(_needs.Stage, event, look->DestroySoundParam)});
  if (look->AwaitDestroyAnimation) co_await play;
}

Task<> SymbolPlayback::PlayCounterChange(Ref<const engine::CounterChangedEvent> event) const {
  const engine::InstanceId id = event->TargetInstanceId;
  const std::optional<AnimatedEntity> root = _needs.Stage.Find(id);
  // Relics get their new value here, because the mirror has it only after the next answer, which comes late after a
  // stage's last spin.
  if (root && !root->SlotItem()) root->Item()->SetCounter(event->NewCounterValue);
  const Ptr<const EntityVisualData> look = VisualDataOf(root);
  if (!look || !_needs.Stage.SpinContext.GetSymbol(id)) co_return;
  co_await BoardAnimations::OwnOr(look->CounterChangedAnimation, _animations->CounterChanged)
      ->Play({*root, {}, Make<AnimationContext>(_needs.Stage, event)});
}

Task<> EntityCreatedEventHandler::HandleInternal(Ref<const engine::EntityCreatedEvent> event, SpinContext& context) {
  const engine::InGameEntityDTO& created = *event->CreatedItem;
  const engine::EntityType type = _needs.Resources.GetEntity(created.MetadataReferences.EntityId)->EntityType();
  if (type != engine::EntityType::Symbol)
    co_return Log::Error(Format("Unable to handle entity created of type {0}", type));
  context.AddSymbol(created, event->PositionOnBoard);
  if (event->PositionOnBoard) co_await _needs.Playback.PlaySpawn(created.InstanceId, event);
}

Task<> EntityDestroyedEventHandler::HandleInternal(Ref<const engine::EntityDestroyedEvent> event,
                                                   SpinContext& context) {
  const engine::InstanceId id = event->DestroyedEntityId;
  if (!context.GetSymbol(id, /*withDestroyed=*/true)) {
    co_return Log::Error(Format("Unable to destroy, source is null: {0}", id.ToString()));
  }
  _needs.Playback.TakeLeave(id);
  co_await _needs.Playback.PlayDestruction(id, event);
  context.DestroySymbol(id);
}

Task<> EntityTransformedEventHandler::HandleInternal(Ref<const engine::EntityTransformedEvent> event,
                                                     SpinContext& context) {
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event->SourceContext);
  if (!source) {
    co_return CrashlyticsBridge::LogException("EntityTransformedEvent source context is not EntityEventSourceContext");
  }
  const engine::InstanceId id = source->SourceInstanceId;
  const Ref<const SymbolInstance> old = context.GetSymbol(id);
  // The engine lets the new form act before it reports the transformation. By then the symbol may have been destroyed.
  if (!old && context.GetSymbol(id, /*withDestroyed=*/true)) co_return;
  if (!old) co_return Log::Error(Format("Not found entity {0} for Transform Entity", id.ToString()));
  co_await _needs.Playback.PlayDestruction(id, event);
  // If this is the symbol's last form in this spin, it is taken from the engine's board, where it has the right
  // counter.
  const Ptr<const engine::InGameEntityDTO> last = context.GetAfterSpin(id);
  const bool isItsLastForm = last && last->MetadataReferences.EntityId == event->NewMetadataId;
  context.ReplaceSymbolType(
      id, isItsLastForm ? SymbolInstance::Create(*last, _needs.Resources)
                        : Make<SymbolInstance>(id, old->Counter, *_needs.Resources.GetSymbol(event->NewMetadataId),
                                               old->BoosterId, old->IsUpgraded));
  _needs.Audio.PlaySound(AudioLinkType::GenericSpawnSound);
  co_await _needs.Playback.PlaySpawn(id, event);
}

Task<> CounterChangedEventHandler::HandleInternal(Ref<const engine::CounterChangedEvent> event, SpinContext& context) {
  co_await _needs.Playback.PlayCounterChange(event);
  context.UpdateCounter(event->TargetInstanceId, event->NewCounterValue);
}

Task<> SymbolBoostedEventHandler::HandleInternal(Ref<const engine::SymbolBoostedEvent> event, SpinContext& context) {
  const Ref<const SymbolInstance> symbol = context.GetSymbol(event->BoostedSymbolId);
  // The engine may choose a symbol that is being destroyed. Then there is nothing to show.
  if (!symbol && context.GetSymbol(event->BoostedSymbolId, /*withDestroyed=*/true)) co_return;
  if (!symbol) {
    co_return CrashlyticsBridge::LogException(Format(
        "Not found entity for SymbolBoostedEvent, instanceId Given To Boost: {0}", event->BoostedSymbolId.ToString()));
  }
  co_await _needs.BoostFlow.ShowSymbolBoostAnimationOnBoardOrInventory(symbol, event->BoosterId);
}

}  // namespace client
