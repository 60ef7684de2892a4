#include "client/run/playback/symbol_events.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/items/slot_item.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/game_time.h"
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
  const std::optional<AnimatedEntity> root = _stage.Find(id);
  const Ptr<const EntityVisualData> look = VisualDataOf(root);
  if (!look) co_return;
  KillTweensOf(root->Transform());  // the end of its old form, which would shrink this one
  const bool isFirst = IsFirstOfALegendaryKind(id), isMoment = isFirst || HasGrownUp(id);
  const Hold unhurried = isMoment ? GameTime::TakeTime() : Hold();
  const BoardAnimations::Asset& usual = isFirst    ? _animations->SpawnOfLegend
                                        : isMoment ? _animations->SpawnOfGrownUp
                                                   : _animations->Spawn;
  const Task<> play = BoardAnimations::OwnOr(look->SpawnAnimation, usual)
                          ->Play({*root, {}, Make<AnimationContext>(_stage, event, look->SpawnSoundParam)});
  if (look->AwaitSpawnAnimation || isMoment) co_await play;
}

// Its coming is a moment of the run, which the bustle must not hide.
bool SymbolPlayback::IsFirstOfALegendaryKind(engine::InstanceId id) const {
  const SymbolAsset& kind = _stage.SpinContext.GetSymbol(id)->Asset;
  const auto isSuch = [&kind](const auto& entry) { return entry.second->Asset.Id() == kind.Id(); };
  return kind.Rarity() == engine::RarityType::Legendary && !kind.IsCurse() &&
         std::ranges::count_if(_stage.SpinContext.Symbols(), isSuch) == 1;
}

// A run may have worked for it since its beginning.
bool SymbolPlayback::HasGrownUp(engine::InstanceId id) const {
  const SymbolAsset& kind = _stage.SpinContext.GetSymbol(id)->Asset;
  if (kind.Rarity() < engine::RarityType::Epic || kind.IsCurse()) return false;
  const auto* const former = _stage.SpinContext.FormerSymbols().Find(id);
  const auto hasBecomeIt = [&](const auto& gone) { return _stage.SpinContext.WhatBecameOf(gone.first) == id; };
  return (former && (*former)->Asset.Rarity() < kind.Rarity()) ||
         std::ranges::any_of(_stage.SpinContext.DestroyedSymbols(), hasBecomeIt);
}

Task<> SymbolPlayback::PlayDestruction(engine::InstanceId id, Ref<const engine::IGameEvent> event) const {
  const std::optional<AnimatedEntity> root = _stage.Find(id);
  const Ptr<const EntityVisualData> look = VisualDataOf(root);
  if (!look) co_return;
  root->Item()->TakeLeave();
  const Hold unhurried = look->AwaitDestroyAnimation ? GameTime::TakeTime() : Hold();
  const Task<> play = BoardAnimations::OwnOr(look->DestroyAnimation, _animations->Destroy)
                          ->Play({*root, {}, Make<AnimationContext>(_stage, event, look->DestroySoundParam)});
  if (look->AwaitDestroyAnimation) co_await play;
}

void SymbolPlayback::PlayShedding(engine::InstanceId id, Ref<const engine::IGameEvent> event) const {
  if (const std::optional<AnimatedEntity> root = _stage.Find(id); VisualDataOf(root)) {
    _animations->Destroy->Play({*root, {}, Make<AnimationContext>(_stage, event)}).Forget();
  }
}

Task<> SymbolPlayback::PlayCounterChange(Ref<const engine::CounterChangedEvent> event) const {
  const engine::InstanceId id = event->TargetInstanceId;
  const std::optional<AnimatedEntity> root = _stage.Find(id);
  // The mirror learns of a relic's only with the next answer, which after a stage's last spin comes late.
  if (root && !root->SlotItem()) root->Item()->SetCounter(event->NewCounterValue);
  const Ptr<const EntityVisualData> look = VisualDataOf(root);
  if (!look || !_stage.SpinContext.GetSymbol(id)) co_return;
  co_await BoardAnimations::OwnOr(look->CounterChangedAnimation, _animations->CounterChanged)
      ->Play({*root, {}, Make<AnimationContext>(_stage, event)});
}

Task<> EntityCreatedEventHandler::HandleInternal(Ref<const engine::EntityCreatedEvent> event, SpinContext& context) {
  const engine::InGameEntityDTO& created = *event->CreatedItem;
  const engine::EntityType type = _resourceProvider.GetEntity(created.MetadataReferences.EntityId)->EntityType();
  if (type != engine::EntityType::Symbol)
    co_return Log::Error(Format("Unable to handle entity created of type {0}", type));
  context.AddSymbol(created, event->PositionOnBoard);
  context.NoteNewcomer(created.InstanceId);
  if (!event->PositionOnBoard) co_return;
  co_await _playback.PlaySpawn(created.InstanceId, event);
}

Task<> EntityDestroyedEventHandler::HandleInternal(Ref<const engine::EntityDestroyedEvent> event,
                                                   SpinContext& context) {
  const engine::InstanceId id = event->DestroyedEntityId;
  if (!context.GetSymbol(id, /*withDestroyed=*/true)) {
    co_return Log::Error(Format("Unable to destroy, source is null: {0}", id.ToString()));
  }
  co_await _playback.PlayDestruction(id, event);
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
  // A new form acts before it is announced, and may have met its end by that.
  if (!old && context.GetSymbol(id, /*withDestroyed=*/true)) co_return;
  if (!old) co_return Log::Error(Format("Not found entity {0} for Transform Entity", id.ToString()));
  _playback.PlayShedding(id, event);
  // Whatever it has already would else look like a gift of the next answer.
  const Ptr<const engine::InGameEntityDTO> last = context.GetAfterSpin(id);
  const bool isItsLastForm = last && last->MetadataReferences.EntityId == event->NewMetadataId;
  context.ReplaceSymbolType(
      id, isItsLastForm
              ? SymbolInstance::Create(*last, _resourceProvider)
              : Make<SymbolInstance>(id, 0, *_resourceProvider.GetSymbol(event->NewMetadataId), std::nullopt, false));
  _audioLink.PlaySound(AudioLinkType::GenericSpawnSound);
  co_await _playback.PlaySpawn(id, event);
}

Task<> CounterChangedEventHandler::HandleInternal(Ref<const engine::CounterChangedEvent> event, SpinContext& context) {
  const Task<> play = _playback.PlayCounterChange(event);
  // Of changes that are played together, the last one counts, and not the one whose animation is the longest.
  context.UpdateCounter(event->TargetInstanceId, event->NewCounterValue);
  co_await play;
}

Task<> SymbolBoostedEventHandler::HandleInternal(Ref<const engine::SymbolBoostedEvent> event, SpinContext& context) {
  const Ref<const SymbolInstance> symbol = context.GetSymbol(event->BoostedSymbolId);
  // Chance may choose one that is on its way out.
  if (!symbol && context.GetSymbol(event->BoostedSymbolId, /*withDestroyed=*/true)) co_return;
  if (!symbol) {
    co_return CrashlyticsBridge::LogException(Format(
        "Not found entity for SymbolBoostedEvent, instanceId Given To Boost: {0}", event->BoostedSymbolId.ToString()));
  }
  co_await _flow.ShowSymbolBoostAnimationOnBoardOrInventory(symbol, event->BoosterId);
}

}  // namespace client
