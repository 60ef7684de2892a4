// The signals that the engine sends. A signal exists only while it is sent, and doesn't own what it refers to. The
// registration of the receivers determines which services receive it, and in which order.
#pragma once

#include <cstdint>
#include <span>

#include "engine/contracts/context.h"
#include "platform/core/guid.h"

namespace engine {

struct EntityPickInputState;
class IBoardContainer;
class IConcreteRewardData;
class IGameModifier;
class IResponse;
class Symbol;
class SymbolMetadataReferences;
struct PickEntityRequest;
enum class ComponentLifecycleType : std::int32_t;

// ---- Requests

struct CommandReceivedSignal {
  const IContext& Context;
};
struct CommandHandledSignal {
  const IContext& Context;
  const IResponse& Response;
};

// ---- A run and its stages

// Sent after the active run was stored as the player's last one. So it is both the previous and the active run.
struct ActiveGameChangedSignal {
  const IGameContext& Context;
  engine::Game& PreviousGame;
  engine::Game& ActiveGame() const { return *Context.Game(); }
};
struct NewGameStartedSignal {
  const IGameContext& Context;
};
struct NewStageStartedSignal {
  const IGameContext& Context;
};
struct StageCompletedSignal {
  const IGameContext& Context;
  std::int32_t StageCompletedIndex;  // in the world's list of stages
};
// The run has completed its world and continues with endless stages.
struct CompletedRequiredStagesSignal {
  const IGameContext& Context;
};
struct GameOverSignal {
  const IGameContext& Context;
  bool DidWin;
};
// The hero has got further than in any run before.
struct GameProgressUpdatedSignal {
  const IGameContext& Context;
};

// ---- Inside a spin

struct SpinStartedSignal {
  IGameSpinContext& Context;
};
// Sent after the last phase, before the spin is paid.
struct PreSpinEndedSignal {
  IGameSpinContext& Context;
};
struct SpinEndedSignal {
  IGameSpinContext& Context;
  std::int64_t AmountGainedThisSpin;
  std::int32_t SpinNumberCompleted;  // counted within the stage
};
struct EntityCreatedSignal {
  IGameSpinContext& Context;
  IEntityDecorator& CreatedEntity;
};
// The destroyed entity is still in its cell.
struct EntityDestroyedSignal {
  IGameSpinContext& Context;
  IEntityDecorator& DestroyedEntity;
};
struct EntitiesMergedSignal {
  IGameSpinContext& Context;
  std::span<const platform::Ptr<IEntityDecorator>> MergeSeries;
};
struct CellMultipliedSignal {
  IGameSpinContext& Context;
  IBoardContainer& TargetBoardContainer;
  float MultipliedBy;
  IGameLogicController& Logic() const { return Context.Logic(); }
  platform::Ptr<IEntityDecorator> SourceEntity() const { return Context.Source(); }
};
// Also sent when a counter was lowered. The amount is negative then.
struct CounterIncreasedSignal {
  IGameSpinContext& Context;
  std::int32_t IncreasedBy;
  platform::Ptr<IEntityDecorator> AffectedEntity() const { return Context.Target(); }
};
struct ResolvedEntitySignal {
  const IGameContext& Context;
  IEntityDecorator& Entity;
  ComponentLifecycleType LifeCycle;
};

// ---- Changes to symbols by the player

struct EntityPickedSignal {
  const IGameContext& Context;
  const PickEntityRequest& Request;
  platform::Ptr<IEntityDecorator> PickedEntity;  // absent if the player skipped the picker
  const EntityPickInputState& InputState;        // the picker that the player has answered
};
struct RerolledPickerSignal {
  const IGameContext& Context;
  const EntityPickInputState& InputState;  // the picker after the reroll
};
struct EntityRemovedSignal {
  const IGameContext& Context;
  const Symbol& EntityRemoved;
};
struct SymbolBoostedSignal {
  const IGameContext& Context;
  const engine::SymbolMetadataReferences& SymbolMetadataReferences;
};
struct SymbolUpgradedSignal {
  const IGameContext& Context;
};

// ---- The run's rules

struct ModifierAddedSignal {
  const IGameContext& Context;
  const IGameModifier& GameModifier;
};
struct ModifierRemovedSignal {
  const IGameContext& Context;
  const IGameModifier& GameModifier;
};

// ---- Between runs

// Sent before the new player's data is converted and checked.
struct NewPlayerLoggedInSignal {
  const IContext& Context;
};
struct PlayerLoggedInSignal {
  const IGameContext& Context;
};
struct PlayerLeveledUpSignal {
  const IGameContext& Context;
  std::int32_t PreviousLevel;
  std::int32_t CurrentLevel;
};
struct NewRewardWasAddedSignal {
  const IGameContext& Context;
  std::span<const platform::Ref<IConcreteRewardData>> Rewards;
};
struct QuestCompletedSignal {
  const IGameContext& Context;
  platform::Guid QuestId;
};
struct DailyRewardClaimedSignal {
  const IGameContext& Context;
};
struct ChestOpenedSignal {
  const IGameContext& Context;
  std::span<const platform::Ref<IConcreteRewardData>> Rewards;
  std::int64_t LifeTimeAmountChestsOpened;  // including this one
  platform::Guid ChestId;
};
struct PermaItemLeveledUpSignal {
  const IGameContext& Context;
  platform::Guid AffectedEntity;
};
struct PermaItemStateChangedSignal {
  const IGameContext& Context;
  platform::Guid PermaItemId;
  bool IsPermaItemInEffect;
};
struct NewTournamentStartedSignal {
  const IContext& Context;
};

}  // namespace engine
