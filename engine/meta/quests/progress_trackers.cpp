/*
 * Decides for each tracker whether and by how much a signal moves its progress. ForEachTracker
 * supplies the trackers one at a time, and the handlers here check the signal against the
 * tracker's data and then call Increment, Set or SetIfHigher on it. None of them stores progress
 * itself; the update service behind the tracker does.
 */
#include "engine/meta/quests/progress_trackers.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

// Gains of 5, -2 and 8 give a highest gain of 8 and a sum of 11. If none is above 0, the highest
// stays 0.
struct CountedGains {
  std::int64_t Highest = 0;
  std::int64_t Sum = 0;

  void Add(const IBoardContainer& container) {
    const std::int64_t gain = container.Gains.CalculatedResult();
    Highest = std::max(Highest, gain);
    Sum = SafeLongAddition(Sum, gain);
  }
};

// Relics count only if the tracker names them.
CountedGains GainsFor(const ISymbolRelatedProgressTrackerMetadata& tracker, const IGameSpinContext& context) {
  CountedGains gains;
  // Without named targets the cells are read directly; with targets the board's entities are
  // filtered, and each match adds the gain of its container.
  if (!tracker.TargetEntities) {
    for (const Cell* const cell : context.Board()->Cells()) gains.Add(*cell);
    return gains;
  }
  for (const IEntityDecorator& entity : context.Board()->CurrentEntities()) {
    if (tracker.IsSymbolValid(context, entity.WrappedEntity())) gains.Add(*entity.Container);
  }
  return gains;
}

}  // namespace

void DestroyCountProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                    const EntityDestroyedSignal& signal) {
  if (tracker.Data.IsSymbolValid(signal.Context, signal.DestroyedEntity.WrappedEntity())) tracker.Increment();
}

void RemoveCountProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                   const EntityRemovedSignal& signal) {
  if (tracker.Data.IsSymbolValid(signal.Context, signal.EntityRemoved)) tracker.Increment();
}

void WorldCompletedProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                      const GameOverSignal& signal) {
  if (signal.DidWin) tracker.Increment();
}

void OpenChestsProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                  const ChestOpenedSignal& signal) {
  // Find returns null for a chest the tracker doesn't list, and then nothing is added.
  if (const auto* const amount = tracker.Data.ChestIdToProgressAmount.Find(signal.ChestId)) tracker.Increment(*amount);
}

void PickEntitiesByRarityProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                            const EntityPickedSignal& signal) {
  const auto& wanted = tracker.Data;
  // The type is checked on the picker and not on the entity that was picked from it.
  if (!signal.PickedEntity || !wanted.RelevantEntityTypes.Contains(signal.InputState.PickMetadata->EntityType()))
    return;
  const RarityType rarity = signal.PickedEntity->EntityMetadata().Rarity;
  // The comparison follows the order of the enum's values, so that order is part of the rule.
  if (rarity == wanted.RarityType || (rarity > wanted.RarityType && wanted.IncreaseTargetForHigherRarities)) {
    tracker.Increment();
  }
}

void QuestCompletionCountProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                            const QuestCompletedSignal& signal) {
  if (!_content.GetQuestById(signal.QuestId)) {
    return _debug.Log("can't find quest with Id" + signal.QuestId.ToString(), DebugMessageType::Warning);
  }
  // A finished quest becomes claimable before its signal is sent, so this list already contains
  // it. With 3 quests required and none claimable at first, two completions add nothing and the
  // third adds 1, if none is claimed in between.
  const auto claimable = signal.Context.Player()->QuestsData.value().GetAllClaimableQuest();
  if (std::ssize(claimable) >= tracker.Data.NumberOfQuestsToComplete) tracker.Increment();
}

void PlayerLevelProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                   const PlayerLeveledUpSignal& signal) {
  tracker.SetIfHigher(signal.CurrentLevel);
}

void ReachStageProgressTrackerService::TryHandleProgressionSignal(const Tracker& tracker,
                                                                  const NewStageStartedSignal& signal) {
  // The stage that has just started is not completed yet: after 4 completed stages the player has
  // reached stage 5.
  tracker.SetIfHigher(signal.Context.Game()->GameSessionData.StagesCompleted + 1);
}

void SymbolCountProgressTrackerService::OnSignalReceived(const SpinEndedSignal& signal) {
  ForEachTracker(signal, [&](const Tracker& tracker) { CountSymbols(tracker, *signal.Context.Board()); });
}

void SymbolCountProgressTrackerService::OnSignalReceived(const SpinStartedSignal& signal) {
  ForEachTracker(signal, [&](const Tracker& tracker) { CountSymbols(tracker, *signal.Context.Board()); });
}

void SymbolCountProgressTrackerService::CountSymbols(const Tracker& tracker, Board& board) {
  std::int64_t count = 0;
  for (const IEntityDecorator& entity : board.CurrentEntities()) {
    if (tracker.Data.IsSymbolValid(tracker.Context, entity.WrappedEntity())) ++count;
  }
  // As long as the target is higher, boards with 3, 5 and 4 matching symbols leave the progress at
  // 5.
  tracker.SetIfHigher(count);
}

void GainInGameCurrencyProgressTrackerService::OnSignalReceived(const SpinEndedSignal& signal) {
  ForEachTracker(signal, [&](const Tracker& tracker) {
    const CountedGains gains = GainsFor(tracker.Data, signal.Context);
    // Spins that earn 30 and then 50 give 50 for Spin and 80 for Game or Total.
    switch (tracker.Data.GainType) {
      case CurrencyGainType::Symbol:
        return tracker.SetIfHigher(gains.Highest);
      case CurrencyGainType::Spin:
        return tracker.SetIfHigher(gains.Sum);
      case CurrencyGainType::Game:
      case CurrencyGainType::Total:
        return tracker.Increment(gains.Sum);
    }
    // Reached only by a value without a case above; ForEachTracker logs the exception and goes on
    // with the next tracker.
    throw platform::ArgumentException("There is no such way to count coins", "GainType");
  });
}

void GainInGameCurrencyProgressTrackerService::OnSignalReceived(const NewGameStartedSignal& signal) {
  ForEachTracker(signal, [](const Tracker& tracker) {
    // This reset is what separates Game from Total, which are counted alike at the end of a spin.
    if (tracker.Data.GainType == CurrencyGainType::Game) tracker.Set(0);
  });
}

}  // namespace engine
