// What happened during a request, for the client to play back one by one. Events are created only if the answer
// contains them, and they never change afterwards.
//
// An activation and all its effects share an id: the EventId of the ComponentActivatedEvent is the
// CorrelatedComponentActivationEventId in the sources of the other events.
#pragma once

#include <cstdint>
#include <optional>
#include <typeinfo>
#include <utility>
#include <variant>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/board/cell_dto.h"
#include "engine/model/events/event_source.h"

namespace engine {

class BaseEntity;
class IGameComponent;

struct IGameEvent : platform::Object {
  platform::Guid EventId = platform::Guid::New();
  EventSourceContext SourceContext;

 protected:
  explicit IGameEvent(EventSourceContext source) : SourceContext(source) {}
};

// ---- Activations

struct BaseMultipleTargetsEvent : IGameEvent {
  using TargetList = std::variant<std::vector<InstanceId>, std::vector<SimpleVector2Int>, std::monostate>;

  // At least one of these two is absent.
  platform::Ptr<const std::vector<InstanceId>> TargetInstanceIds() const {
    return std::get_if<std::vector<InstanceId>>(&_targets);
  }
  platform::Ptr<const std::vector<SimpleVector2Int>> TargetCellCoords() const {
    return std::get_if<std::vector<SimpleVector2Int>>(&_targets);
  }

 protected:
  BaseMultipleTargetsEvent(EventSourceContext source, TargetList targets)
      : IGameEvent(source), _targets(std::move(targets)) {}

 private:
  TargetList _targets;
};

// A component of an entity has acted.
struct ComponentActivatedEvent : BaseMultipleTargetsEvent {
  ComponentActivatedEvent(const EntityEventSourceContext& entitySource, const IGameComponent& component,
                          TargetList targets);

  const std::type_info& Component;  // the component's class
  platform::Guid ComponentId;
};

// An activation with additional data for its playback.
template <class T>
struct ComplexComponentActivatedEvent final : ComponentActivatedEvent {
  ComplexComponentActivatedEvent(const EntityEventSourceContext& entitySource, const IGameComponent& component,
                                 TargetList targets, T extraData)
      : ComponentActivatedEvent(entitySource, component, std::move(targets)), ExtraData(std::move(extraData)) {}

  T ExtraData;
};

// ---- Entities

struct CounterChangedEvent final : IGameEvent {
  CounterChangedEvent(EventSourceContext source, std::int32_t oldCounterValue, std::int32_t newCounterValue,
                      InstanceId targetInstanceId)
      : IGameEvent(source),
        TargetInstanceId(targetInstanceId),
        OldCounterValue(oldCounterValue),
        NewCounterValue(newCounterValue) {}

  InstanceId TargetInstanceId;
  std::int32_t OldCounterValue;
  std::int32_t NewCounterValue;
};

struct EntityCreatedEvent final : IGameEvent {
  EntityCreatedEvent(EventSourceContext source, const BaseEntity& createdItem,
                     std::optional<SimpleVector2Int> positionOnBoard);

  platform::Ref<InGameEntityDTO> CreatedItem;
  std::optional<SimpleVector2Int> PositionOnBoard;
};

struct EntityDestroyedEvent final : IGameEvent {
  EntityDestroyedEvent(EventSourceContext source, InstanceId destroyedEntityId)
      : IGameEvent(source), DestroyedEntityId(destroyedEntityId) {}

  InstanceId DestroyedEntityId;
};

// The source entity has turned into another entity of content.
struct EntityTransformedEvent final : IGameEvent {
  EntityTransformedEvent(EventSourceContext source, const platform::Guid& newMetadataId)
      : IGameEvent(source), NewMetadataId(newMetadataId) {}

  platform::Guid NewMetadataId;
};

struct SymbolBoostedEvent final : IGameEvent {
  SymbolBoostedEvent(EventSourceContext source, InstanceId boostedSymbolId, const platform::Guid& boosterId)
      : IGameEvent(source), BoostedSymbolId(boostedSymbolId), BoosterId(boosterId) {}

  InstanceId BoostedSymbolId;
  platform::Guid BoosterId;
};

// ---- The board

struct BoardSizeChangedEvent final : IGameEvent {
  BoardSizeChangedEvent(EventSourceContext source, SimpleVector2Int newBoardSize)
      : IGameEvent(source), NewBoardSize(newBoardSize) {}

  SimpleVector2Int NewBoardSize;
};

struct CellMultipliedEvent final : IGameEvent {
  CellMultipliedEvent(EventSourceContext source, CellDTO targetCell, float multiplier)
      : IGameEvent(source), TargetCell(std::move(targetCell)), Multiplier(multiplier) {}

  CellDTO TargetCell;
  float Multiplier;
};

struct CellValueChangedEvent final : IGameEvent {
  CellValueChangedEvent(EventSourceContext source, CellDTO targetCell, std::int64_t previousValue,
                        std::int64_t newValue)
      : IGameEvent(source), TargetCell(std::move(targetCell)), PreviousValue(previousValue), NewValue(newValue) {}

  CellDTO TargetCell;
  std::int64_t PreviousValue;
  std::int64_t NewValue;
  std::int64_t Delta() const { return NewValue - PreviousValue; }
};

// ---- The run

struct InGameCurrencyAddedEvent final : IGameEvent {
  InGameCurrencyAddedEvent(EventSourceContext source, std::int32_t amountAdded, engine::SourceType sourceType)
      : IGameEvent(source), AmountAdded(amountAdded), SourceType(sourceType) {}

  std::int32_t AmountAdded;
  engine::SourceType SourceType;
};

struct LuckIncreasedByEntityEvent final : IGameEvent {
  LuckIncreasedByEntityEvent(EventSourceContext source, const platform::Guid& entityId, float increasedBy)
      : IGameEvent(source), EntityId(entityId), IncreasedBy(increasedBy) {}

  platform::Guid EntityId;  // in content
  float IncreasedBy;
};

struct SpinEndedEvent final : IGameEvent {
  SpinEndedEvent() : IGameEvent(UnknownEventSourceContext()) {}
};

struct StageCompletedEvent final : IGameEvent {
  StageCompletedEvent() : IGameEvent(UnknownEventSourceContext()) {}

  std::int64_t NextStageCost = 0;
  std::int32_t NextStageSpinsCount = 0;
  std::int32_t RemoveSymbolTokenRewardAmount = 0;
  std::int32_t RerollTokensRewardAmount = 0;
  std::optional<SimpleVector2Int> NewBoardSize;  // absent if the size doesn't change
  std::int32_t InGameCurrencyAwarded = 0;
  ConcreteRewards StageEndRewards;
};

// The player has completed the stages that the world requires. The run goes on.
struct CompletedRequiredStagesEvent final : IGameEvent {
  CompletedRequiredStagesEvent() : IGameEvent(UnknownEventSourceContext()) {}
};

}  // namespace engine
