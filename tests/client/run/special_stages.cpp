#include <fmt/format.h>

#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "engine/api/forecast.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(SpecialStages, TheIconTellsAllThatTheStageHolds) {
  GamePlayer player(Save().AtLevel(6).AfterStages(1).Then([](Save& save) {
    save.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(engine::HeroType::StartingHero).LastUnlockedStage = 0;
  }));
  const auto& types = player.Get<SpecialStageContext>().SpecialStageDisplayTypes().Value();
  ASSERT_THAT(types, testing::Contains(SpecialStageDisplayType::NewHighScore));
  player.Tap("stageIcon");
  for (const SpecialStageDisplayType type : types) {
    player.Until(SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(type)->RewardLocalizedDescription());
  }
}

TEST(SpecialStages, TheIconTellsWhatFollowsAPaidOneAlsoIfTheGameWasClosedOnIt) {
  GamePlayer player(Save().AfterStages(2).Then([](Save& save) { save.CompleteStage(); }));
  EXPECT_THAT(player.Get<SpecialStageContext>().SpecialStageDisplayTypes().Value(),
              testing::Contains(SpecialStageDisplayType::RelicPicker));
}

TEST(SpecialStages, TheIconOfAHardOneOpensItsAnnouncement) {
  GamePlayer player(Save().AfterStages(7));
  const auto seesGoal = [&] {
    return player.Sees(fmt::format("in {} spins", player.Get<GameDataController>().RemainingSpins().Value()));
  };
  player.Tap("Stall");
  player.UntilOpen("DifficultyStageModifiers");
  player.Until("Weasel");
  EXPECT_TRUE(seesGoal());
  player.Tap("Go!");
  player.Play(1);
  player.Tap("Stall");
  player.Until("Weasel");
  EXPECT_FALSE(seesGoal()) << "a part of the toll is paid";
}

TEST(SpecialStages, NothingFollowsTheLastOfAWorld) {
  GamePlayer player(Save().AtLevel(6));
  const auto last = static_cast<std::int32_t>(player.Get<GameDataController>().WorldStagesCount()) - 1;
  EXPECT_TRUE(player.Get<SpecialStageContext>().GetEndEvent(last - 2));
  EXPECT_FALSE(player.Get<SpecialStageContext>().GetEndEvent(last));
}

TEST(SpecialStages, TollsTellWhatTheRunHasAgreedToFromALaterOneOn) {
  Save save;
  const auto usual = [&](int stage) { return engine::GetToll(save.Context(), stage).Coins; };
  const std::int64_t second = usual(1), third = usual(2);
  GamePlayer player(save.WithDearerTollsFrom(3));
  const auto& shown = player.Get<SpecialStageContext>();
  EXPECT_EQ(shown.GetToll(1).Coins, second);
  EXPECT_NEAR(static_cast<double>(shown.GetToll(2).Coins), 1.5 * static_cast<double>(third), 1);
}

TEST(SpecialStages, AWagerOnTheNextTollLeavesTheOthersAsTheyAre) {
  Save save;
  const auto tolls = [&save] {
    return std::pair(engine::GetToll(save.Context(), 1).Coins, engine::GetToll(save.Context(), 2).Coins);
  };
  const auto [second, third] = tolls();
  const auto dearer = platform::Make<engine::NumericValueGameModifier>();
  dearer->Type = engine::NumericParameterType::StageCurrencyCost;
  dearer->ToAdd = 1;
  const auto wager = platform::Make<engine::TemporalStageGameModifier>();
  wager->Modifiers = {dearer};
  engine::GameStageData& stage = save.Game().StageData;
  stage.WasAwarded = true;
  save.Game().ActiveModifiers.RegisterModifier(save.Context(), wager);
  EXPECT_EQ(tolls(), std::pair(2 * second, third));

  stage.WasAwarded = false;
  ++stage.StageMetaDataIndex;
  save.Game().ActiveModifiers.RegisterModifier(save.Context(), dearer);
  EXPECT_EQ(tolls(), std::pair(2 * second, third));
}

}  // namespace
}  // namespace client
