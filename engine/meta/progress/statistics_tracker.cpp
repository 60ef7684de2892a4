/*
 * Turns game signals into counters and records on the player. At the end of a spin each entity is
 * tallied by its type and by its groups, and the tallies are then merged into the gains of the run
 * and the lifetime records. Records go through RaiseTo and so can only rise, while counters are
 * added to.
 */
#include "engine/meta/progress/statistics_tracker.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Guid;
using platform::OrderedMap;

namespace {

// The totals of all entities of one type, or of one group, in one spin.
struct SpinTally {
  std::int32_t Instances = 0;
  std::int32_t MaxCounter = 0;
  std::int64_t Gain = 0;

  // Three entities with counters 2, 5 and 0 and gains 10, 20 and 0 give 3 instances, a highest
  // counter of 5 and a gain of 30.
  void Add(const IEntityDecorator& entity) {
    ++Instances;
    MaxCounter = std::max(MaxCounter, entity.WrappedEntity().Counter());
    // An entity without a container still counts as an instance but adds no gain.
    if (entity.Container) Gain += entity.Container->Gains.CalculatedResult();
  }
};

// Both arguments must have the same number type, or the template does not compile; this keeps
// 32-bit and 64-bit values from being mixed.
template <class Number>
void RaiseTo(Number& record, Number value) {
  record = std::max(record, value);
}

template <class Tracker>
void MergeTallies(const OrderedMap<Guid, SpinTally>& spin, OrderedMap<Guid, std::int64_t>& gainsOfRun,
                  OrderedMap<Guid, Tracker>& lifetime) {
  for (const auto& [id, tally] : spin) {
    Tracker& record = lifetime[id];
    RaiseTo(record.MaxInstancesAmount, tally.Instances);
    RaiseTo(record.MaxCounter, tally.MaxCounter);
    RaiseTo(record.MaxSpinGain, tally.Gain);
    // The run's gain is raised first and then compared: 40 so far and 30 from this spin make 70,
    // which becomes the record if the old one was lower.
    RaiseTo(record.MaxGameGain, gainsOfRun[id] += tally.Gain);
    record.LifeTimeGain = SafeLongAddition(record.LifeTimeGain, tally.Gain);
  }
}

StatisticsTracker& StatisticsOf(const IContext& context) { return context.Player()->Progress.StatisticsTracker; }

// Needs a running game, since the hero is taken from it.
WorldStatisticsTracker& HeroStatisticsOf(const IGameContext& context) {
  return StatisticsOf(context).HeroStatistics[context.Game()->InGameHeroType].WorldStatisticsTracker;
}

void UpdateMaxWorldBalance(const IGameContext& context) {
  RaiseTo(HeroStatisticsOf(context).MaxBalance, context.Game()->StageData.Balance);
}

// Counts offers, not picks, so an entity listed twice in one picker counts twice.
void CountAppearances(StatisticsTracker& statistics, const EntityPickInputState& picker) {
  for (const auto& offered : picker.EntityMetadataReferencesList) {
    ++statistics.EntitiesStatistics[offered->EntityId()].AppearedInPickerAmount;
  }
}

}  // namespace

void StatisticsTrackerController::OnSignalReceived(const NewGameStartedSignal& signal) {
  const Game& game = *signal.Context.Game();
  if (!game.IsTournamentGame(_content)) return;
  ++StatisticsOf(signal.Context).TournamentHeroSpecificStatistics[game.InGameHeroType].AmountOfTournamentRunsStarted;
}

void StatisticsTrackerController::OnSignalReceived(const SpinEndedSignal& signal) {
  StatisticsTracker& statistics = StatisticsOf(signal.Context);
  Board& board = *signal.Context.Board();
  ++statistics.SpinAmount;
  RaiseTo(statistics.MaxSpinGain, board.CalculateTotalGain());

  OrderedMap<Guid, SpinTally> entities;
  OrderedMap<Guid, SpinTally> groups;
  for (const IEntityDecorator& entity : board.CurrentEntities()) {
    entities[entity.TypeId()].Add(entity);
    // An entity in two groups adds its full gain to both, so the group gains can sum to more than
    // the entities earned.
    for (const Guid& group : _content.GetGroupIdsForEntityId(entity.TypeId())) groups[group].Add(entity);
  }
  GameStatisticsTracker& run = signal.Context.Game()->GameSessionData.GameStatistics;
  MergeTallies(entities, run.GameGainByEntity, statistics.EntitiesStatistics);
  MergeTallies(groups, run.GameGainByGroup, statistics.GroupsStatistics);
  UpdateMaxWorldBalance(signal.Context);
}

void StatisticsTrackerController::OnSignalReceived(const EntityPickedSignal& signal) {
  StatisticsTracker& statistics = StatisticsOf(signal.Context);
  CountAppearances(statistics, signal.InputState);
  // A picker that ends without a pick still has its offers counted above.
  if (signal.PickedEntity) ++statistics.EntitiesStatistics[signal.PickedEntity->TypeId()].SelectedInPickerAmount;
}

void StatisticsTrackerController::OnSignalReceived(const EntityRemovedSignal& signal) {
  ++StatisticsOf(signal.Context).EntityRemovedAmount;
}

void StatisticsTrackerController::OnSignalReceived(const RerolledPickerSignal& signal) {
  ++StatisticsOf(signal.Context).RerolledAmount;
  CountAppearances(StatisticsOf(signal.Context), signal.InputState);
}

void StatisticsTrackerController::OnSignalReceived(const GameOverSignal& signal) {
  RaiseTo(HeroStatisticsOf(signal.Context).BestStageNumber, signal.Context.Game()->GameSessionData.StagesCompleted);
  // The balance may have changed since the last spin ended, so it is compared once more.
  UpdateMaxWorldBalance(signal.Context);
}

void StatisticsTrackerController::OnSignalReceived(const ChestOpenedSignal& signal) {
  StatisticsOf(signal.Context).IncreaseAmountOfChestOpened(signal.ChestId, 1);
}

void StatisticsTrackerController::OnSignalReceived(const QuestCompletedSignal& signal) {
  ++StatisticsOf(signal.Context).QuestStatistics[signal.QuestId].AmountOfQuestsCompleted;
}

}  // namespace engine
