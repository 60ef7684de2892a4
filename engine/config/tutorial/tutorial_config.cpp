/*
 * Finds the script for a player's next tutorial stage or spin, and checks that the scripts fit the
 * tutorial world. A lookup goes from the number of games played to a game, then to a stage and a
 * spin, and gives null at the first level without a match. The progress counters hold what is
 * already done while script numbers start at 1, so each lookup adds 1. Validation descends from
 * the config to the spins; limits that depend on the world are checked from the top, where the
 * world is known.
 */
#include "engine/config/tutorial/tutorial_config.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/game_container.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"
#include "platform/core/json.h"

namespace engine {

using platform::Object;
using platform::Ptr;

namespace {

// The result points into the vector, so it is valid only while the vector is neither changed nor
// destroyed. If a number occurs twice, the first entry wins, and a later one could never be found.
template <class Entry>
Ptr<const Entry> FindNumbered(const std::vector<Entry>& entries, std::int32_t Entry::* number, std::int64_t wanted) {
  const auto found = std::ranges::find(entries, wanted, number);
  return found == entries.end() ? nullptr : &*found;
}

// Compares addresses, not values: with the numbers 1, 2, 2, the search for the third entry ends at
// the second, so the third fails. The entry must be a reference into the same vector; a copy would
// fail even with a unique number.
template <class Entry>
bool IsFirstOfItsNumber(const Entry& entry, const std::vector<Entry>& entries, std::int32_t Entry::* number) {
  return FindNumbered(entries, number, entry.*number).Get() == &entry;
}

void ValidatePlacementConstraints(IAssertTool& assert, const TutorialSpinConfig& spin, const StageMetadata& stage,
                                  const WorldMetadata& world, const TutorialStageConfig& tutorialStage,
                                  Ptr<const Object> source) {
  // A spin may script the picker alone, and then there are no cells to check.
  if (!spin.PlacementConstraints) return;
  SimpleVector2Int size = world.MaxOrDefaultBoardSize;
  // The smaller extent counts on each axis. A 5 by 4 world with a 4 by 6 stage gives 4 by 4, so x
  // = 3 is the last valid column and x = 4 is out of bounds.
  if (stage.BoardSize) size = {std::min(size.x, stage.BoardSize->x), std::min(size.y, stage.BoardSize->y)};
  for (const auto& [cell, allowed] : spin.PlacementConstraints->Constraints) {
    assert.IsTrue(cell.x >= 0 && cell.x < size.x && cell.y >= 0 && cell.y < size.y,
                  fmt::format("[StageNumberToBoardForcedPlacementConfig]\nStageNumber: {}\nSpinNumber: {}\n"
                              "Board Size in this stage: {}\nthe following coordinate is out of bounds: {}",
                              tutorialStage.StageNumber, spin.SpinNumber, size.ToString(), cell.ToString()),
                  source);
  }
}

void AssertFitsWorld(IAssertTool& assert, const TutorialStageConfig& script, const WorldMetadata& world,
                     Ptr<const Object> source) {
  // The last target stage may still have a script: with a target of 10, stage 10 passes and stage
  // 11 fails.
  assert.IsTrue(script.StageNumber <= world.TargetStagesToComplete,
                fmt::format("Stage {}: StageNumber must be smaller than TargetStagesToComplete: {}.",
                            script.StageNumber, world.TargetStagesToComplete),
                source);
  // Script numbers start at 1 and stage indices at 0, so stage 1 is looked up at index 0.
  const auto stage = world.StageAt(script.StageNumber - 1);
  assert.IsNotNull(stage, fmt::format("Stage {}: the tutorial world has no such stage.", script.StageNumber), source);
  for (const TutorialSpinConfig& spin : script.TutorialSpins) {
    // The limit is the spin count from content, before the modifiers of a run change it.
    assert.IsTrue(spin.SpinNumber <= stage->Spins,
                  fmt::format("Stage {}, Spin {}: SpinNumber must be smaller than total stage spins: {}.",
                              script.StageNumber, spin.SpinNumber, stage->Spins),
                  source);
    ValidatePlacementConstraints(assert, spin, *stage, world, script, source);
  }
}

}  // namespace

// Needs a game config whose TutorialConfig is set, since it is dereferenced here. A config without
// a tutorial is expressed by an empty TutorialWorldId instead.
bool IsInTutorial(const IContext& context) {
  return context.Container().GetInstance<GameMetadataController>().GameConfig().TutorialConfig->IsInTutorial(context);
}

// With three tutorial games, a player who has played 0, 1 or 2 games is in the tutorial, and one
// who has played 3 is not. The size of the list decides here, not the GameNumber of its entries.
bool TutorialConfig::IsInTutorial(const IContext& context) const {
  return !TutorialWorldId.IsEmpty() && context.Player()->Progress.StatisticsTracker.GamesPlayed < TutorialGames.size();
}

// A player with no games played gets the game numbered 1; with two stages completed, the stage
// numbered 3 is sought in it. The context must hold a run once a game was found, because the
// completed stages are read from it.
Ptr<const TutorialStageConfig> TutorialConfig::GetTutorialStageConfig(const IGameContext& context) const {
  if (!IsInTutorial(context)) return nullptr;
  const auto game = FindNumbered(TutorialGames, &TutorialGameConfig::GameNumber,
                                 context.Player()->Progress.StatisticsTracker.GamesPlayed + 1);
  if (!game) return nullptr;
  return FindNumbered(game->TutorialStages, &TutorialStageConfig::StageNumber,
                      context.Game()->GameSessionData.StagesCompleted + 1);
}

// Builds on the stage lookup, so being outside the tutorial and having no script for the stage
// both end in null here. After four spins in the current stage, the spin numbered 5 is sought.
Ptr<const TutorialSpinConfig> TutorialConfig::GetTutorialSpinConfig(const IGameContext& context) const {
  const auto stage = GetTutorialStageConfig(context);
  if (!stage) return nullptr;
  return FindNumbered(stage->TutorialSpins, &TutorialSpinConfig::SpinNumber,
                      context.Game()->StageData.CurrentStageSpinNumber + 1);
}

void TutorialConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                         Ptr<const Object> source) const {
  // An empty id switches the tutorial off, so the games are not checked at all, even if some are
  // listed.
  if (TutorialWorldId.IsEmpty()) return;
  const auto world = container.GetInstance<GameMetadataController>().GetWorldById(TutorialWorldId);
  assert.IsNotNull(world, "TutorialWorld not found.", source);
  assert.IsFalse(TutorialGames.empty(), "TutorialGames must be set.", source);
  for (const TutorialGameConfig& game : TutorialGames) {
    assert.AssertIntegrity(game, source, false);
    assert.IsTrue(IsFirstOfItsNumber(game, TutorialGames, &TutorialGameConfig::GameNumber),
                  fmt::format("GameNumber must be unique, duplicate found at {}.", game.GameNumber), source);
    for (const TutorialStageConfig& stage : game.TutorialStages) AssertFitsWorld(assert, stage, *world, source);
  }
  // The order in the list matters too: 2, 1 has unique numbers but fails at the first entry, and
  // 1, 3 fails with 2 expected. Numbers that run from 1 to the list's size keep IsInTutorial,
  // which counts entries, in step with the lookup by GameNumber.
  for (std::int32_t expected = 1; const TutorialGameConfig& game : TutorialGames) {
    assert.IsTrue(
        game.GameNumber == expected,
        fmt::format("GameNumber must be sequential with no gaps; expected {}, got {}.", expected, game.GameNumber),
        source);
    ++expected;
  }
}

// Unlike game numbers, stage numbers may have gaps and come in any order, since a stage without a
// script simply yields null. The upper limit is checked in AssertFitsWorld, as the world isn't
// known here.
void TutorialGameConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsFalse(TutorialStages.empty(), "TutorialStages must be set.", source);
  assert.IsTrue(GameNumber > 0, "GameNumber must be greater than 0.", source);
  for (const TutorialStageConfig& stage : TutorialStages) {
    assert.AssertIntegrity(stage, source, false);
    assert.IsTrue(IsFirstOfItsNumber(stage, TutorialStages, &TutorialStageConfig::StageNumber),
                  fmt::format("StageNumber must be unique; duplicate found at {}.", stage.StageNumber), source);
  }
}

// Spin numbers follow the same rule as stage numbers: positive and unique, but not necessarily
// consecutive. Spins 1 and 4 alone are a valid script.
void TutorialStageConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsFalse(TutorialSpins.empty(), "TutorialSpins must be set.", source);
  assert.IsTrue(StageNumber > 0, "StageNumber must be greater than 0.", source);
  for (const TutorialSpinConfig& spin : TutorialSpins) {
    assert.AssertIntegrity(spin, source, false);
    assert.IsTrue(IsFirstOfItsNumber(spin, TutorialSpins, &TutorialSpinConfig::SpinNumber),
                  fmt::format("SpinNumber must be unique; duplicate found at {}.", spin.SpinNumber), source);
  }
}

// A spin that scripts neither the board nor the picker is rejected, because its entry would have
// no effect. One of the two is enough.
void TutorialSpinConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsTrue(SpinNumber > 0, "SpinNumber must be greater than 0.", source);
  assert.IsTrue(PlacementConstraints || PickMetadata, "PlacementConstraints or PickMetadata must be set.", source);
  if (PickMetadata) assert.AssertIntegrity(*PickMetadata, source, false);
}

// The described names are Key and Value, as in a dictionary entry, and differ from the field
// names. Renaming a field leaves them as they are.
void BoardPlacementConstraints::Constraint::Describe(platform::Description<Constraint>& type) {
  type.Member<&Constraint::Coordinate>("Key").Member<&Constraint::AllowedEntities>("Value");
}

void BoardPlacementConstraints::Describe(platform::Description<BoardPlacementConstraints>& type) {
  type.Named("Varnhold.Core.Data.Metadata.BoardPlacementConstraints", "Varnhold.Core.Data")
      .Member<&BoardPlacementConstraints::Constraints>("Constraints");
}

void TutorialSpinConfig::Describe(platform::Description<TutorialSpinConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tutorial.TutorialSpinConfig", "Varnhold.Core.Data")
      .Member<&TutorialSpinConfig::SpinNumber>("SpinNumber")
      .Member<&TutorialSpinConfig::PlacementConstraints>("PlacementConstraints")
      .Member<&TutorialSpinConfig::PickMetadata>("PickMetadata");
}

void TutorialStageConfig::Describe(platform::Description<TutorialStageConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tutorial.TutorialStageConfig", "Varnhold.Core.Data")
      .Member<&TutorialStageConfig::StageNumber>("StageNumber")
      .Member<&TutorialStageConfig::TutorialSpins>("TutorialSpins");
}

void TutorialGameConfig::Describe(platform::Description<TutorialGameConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tutorial.TutorialGameConfig", "Varnhold.Core.Data")
      .Member<&TutorialGameConfig::GameNumber>("GameNumber")
      .Member<&TutorialGameConfig::TutorialStages>("TutorialStages");
}

void TutorialConfig::Describe(platform::Description<TutorialConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tutorial.TutorialConfig", "Varnhold.Core.Data")
      .Tagged(platform::FormerName{"Varnhold.Core.Data.Metadata.TutorialConfig, Varnhold.Core.Data"})
      .Member<&TutorialConfig::TutorialWorldId>("TutorialWorldId")
      .Member<&TutorialConfig::TutorialGames>("TutorialGames");
}

}  // namespace engine
