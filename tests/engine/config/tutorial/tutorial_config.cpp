/*
 * Checks when a scripted tutorial applies, which spin it scripts next, and how a faulty script is
 * reported. The fixture builds a small world, loads it into the bench's content and writes a valid
 * script for it. The tests then move the player's progress or spoil a copy of the script. Script
 * numbers for runs, stages and spins start at 1, while the player's progress counts what is
 * already finished, so the two differ by one.
 */
#include "engine/config/tutorial/tutorial_config.h"

#include "engine/config/worlds/world.h"
#include "engine/foundations/assert_exception.h"
#include "platform/core/json.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

using platform::Make;

TutorialSpinConfig Spin(std::int32_t number, SimpleVector2Int cell = {}) {
  TutorialSpinConfig spin;
  spin.SpinNumber = number;
  spin.PlacementConstraints = BoardPlacementConstraints{{{cell, nullptr}}};
  return spin;
}

// Two runs in a world of two stages with three spins each, on a board of 3 by 2. Each run scripts its very last spin.
struct Tutorial : testing::Test, GameBench {
  Tutorial() {
    const auto stage = Make<StageMetadata>();
    stage->Spins = 3;
    // The board is limited by both sizes, each axis taking the smaller value: 3 by 9 here and 5 by
    // 2 for the world give 3 by 2.
    stage->BoardSize = {3, 9};
    World->Id = platform::Guid::New();
    // Both entries are the same stage object, so a change to one would show in the other.
    World->StagesTemplate.Stages = {stage, stage};
    World->TargetStagesToComplete = 2;
    World->MaxOrDefaultBoardSize = {5, 2};
    Content.Worlds.push_back(World);
    Load();

    Script.TutorialWorldId = World->Id;
    for (const std::int32_t number : {1, 2}) {
      TutorialGameConfig& game = Script.TutorialGames.emplace_back();
      game.GameNumber = number;
      game.TutorialStages.emplace_back().StageNumber = 2;
      // The furthest valid corner, as cells count from 0: x runs to 2 and y to 1.
      game.TutorialStages[0].TutorialSpins = {Spin(3, {2, 1})};
    }
  }

  std::string FailureOf(const TutorialConfig& script) {
    try {
      Get<IAssertTool>().AssertIntegrity(script, nullptr, false);
      return "";
    } catch (const AssertException& failure) {
      return failure.Message();
    }
  }

  platform::Ref<WorldMetadata> World = Make<WorldMetadata>();
  TutorialConfig Script;
};

TEST_F(Tutorial, LastsForAsManyRunsAsItHas) {
  // One finished run means the second is being played, which the script still covers. After two
  // finished runs the tutorial is over.
  Player.Progress.StatisticsTracker.GamesPlayed = 1;
  EXPECT_TRUE(Script.IsInTutorial(Context()));
  Player.Progress.StatisticsTracker.GamesPlayed = 2;
  EXPECT_FALSE(Script.IsInTutorial(Context()));

  Player.Progress.StatisticsTracker.GamesPlayed = 0;
  // Without a world the tutorial is off, even for a player who has not finished a run.
  Script.TutorialWorldId = {};
  EXPECT_FALSE(Script.IsInTutorial(Context()));
}

TEST_F(Tutorial, FindsTheSpinThatComesNext) {
  Player.Progress.StatisticsTracker.GamesPlayed = 1;
  // Two spins done means that spin 3 comes next, but in the first stage, for which nothing is
  // scripted. Completing a stage leads to stage 2, where spin 3 is found.
  Game->StageData.CurrentStageSpinNumber = 2;
  EXPECT_FALSE(Script.GetTutorialSpinConfig(Context()));
  Game->GameSessionData.StagesCompleted = 1;
  // Compares addresses, since the result must point into the script itself and not to an equal
  // spin of the first run.
  EXPECT_EQ(Script.GetTutorialSpinConfig(Context()).Get(), &Script.TutorialGames[1].TutorialStages[0].TutorialSpins[0]);
  Game->StageData.CurrentStageSpinNumber = 1;
  EXPECT_FALSE(Script.GetTutorialSpinConfig(Context()));
}

TEST_F(Tutorial, SaysWhatIsWrongWithAScript) {
  EXPECT_EQ(FailureOf(Script), "");

  using Game = TutorialGameConfig;
  // Each case spoils only the second run, so the valid first one provides the duplicate for number
  // 1 and makes 2 the next number expected. The cell with x 3 is just outside a board 3 wide.
  const std::pair<void (*)(Game&), const char*> cases[] = {
      {[](Game& game) { game.GameNumber = 1; }, "GameNumber must be unique, duplicate found at 1."},
      {[](Game& game) { game.GameNumber = 4; }, "GameNumber must be sequential with no gaps; expected 2, got 4."},
      {[](Game& game) { game.TutorialStages.push_back(game.TutorialStages[0]); }, "StageNumber must be unique"},
      {[](Game& game) { game.TutorialStages[0].StageNumber = 3; }, "smaller than TargetStagesToComplete: 2."},
      {[](Game& game) { game.TutorialStages[0].TutorialSpins.push_back(Spin(3)); }, "SpinNumber must be unique"},
      {[](Game& game) { game.TutorialStages[0].TutorialSpins = {Spin(4)}; }, "smaller than total stage spins: 3."},
      {[](Game& game) { game.TutorialStages[0].TutorialSpins = {Spin(1, {3, 0})}; },
       "this stage: x: 3, y: 2\nthe following coordinate is out of bounds: x: 3, y: 0"},
      {[](Game& game) { game.TutorialStages[0].TutorialSpins[0].PlacementConstraints.reset(); },
       "PlacementConstraints or PickMetadata must be set."},
  };
  for (const auto& [spoil, message] : cases) {
    TutorialConfig spoilt = Script;
    spoil(spoilt.TutorialGames[1]);
    EXPECT_THAT(FailureOf(spoilt), testing::HasSubstr(message));
  }

  // The target of 2 stages is unchanged, so stage 2 passes that limit and fails only when the
  // stage itself is looked up.
  World->StagesTemplate.Stages.pop_back();
  EXPECT_THAT(FailureOf(Script), testing::HasSubstr("Stage 2: the tutorial world has no such stage."));
}

TEST_F(Tutorial, IsAlsoReadUnderItsFormerName) {
  // The reference stays null if the type name is not recognised, so its truth value tells whether
  // the module name was accepted.
  const auto read = [](const std::string& module) {
    platform::Ref<const TutorialConfig> config;
    platform::ReadJson(R"({"$type": "Varnhold.Core.Data.Metadata.TutorialConfig, )" + module + R"("})", config);
    return config;
  };
  EXPECT_TRUE(read("Varnhold.Core.Data"));
  EXPECT_FALSE(read("Varnhold.Elsewhere"));
}

}  // namespace

}  // namespace engine
