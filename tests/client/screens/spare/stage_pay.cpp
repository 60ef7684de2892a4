#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/screens/spare/milestone_track.h"
#include "client/screens/spare/next_payment.h"
#include "client/screens/spare/pay_window.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(MilestoneTrack, ShowsTheNextStageAlwaysAndStopsAtTheSecondChestOrTheFourthColumn) {
  using enum MilestoneType;
  const struct {
    TrackMilestones Given, Shown;
  } cases[] = {
      {{{1, ChestRegular}, {2, BestScore}}, {{2, CurrentStage}, {3, NextStageEmpty}}},
      {{{3, ChestRegular}, {4, ChestRegular}, {5, ChestRegular}, {3, QuestionMark}},
       {{2, CurrentStage}, {3, ChestRegular}, {3, QuestionMark}, {4, ChestRegular}}},
      {{{5, ChestRegular}, {6, RelicPicker}}, {{2, CurrentStage}, {3, NextStageEmpty}, {5, ChestRegular}}},
      {{{9, BestScore}, {5, MidRunShopAppear}, {7, RelicPicker}},
       {{2, CurrentStage}, {3, NextStageEmpty}, {5, MidRunShopAppear}, {7, RelicPicker}}},
  };
  for (const auto& [given, shown] : cases) EXPECT_EQ(LayOutTrack(2, given), shown);
}

TEST(StagePay, TheWindowHandsTheExperienceOverOnlyWhenThePlayerGoesOn) {
  GamePlayer player(Save().AfterStages(1));
  VisualResource<std::int64_t>& experience = player.Get<PlayerDataController>().PlayerExperience();
  const std::int64_t before = experience.Data().Value();
  platform::Hold held = HoldShownValues(experience);
  experience.SetData(before + 1);
  const auto data = platform::Make<StageCompletedData>();
  data->NewStageIndex = data->BestScoreStageIndexWithHero = 1;
  data->XPAwarded = {1, 1};
  data->UnlockedEntities = {player.Get<VarnholdResourceProvider>().GetAllSymbols().front()->Id()};

  const platform::Task<> window =
      ShowStageCompletedPayPopup(player.Get<ScenesController>(), {data, [&] { held.Dispose(); }});
  player.Until([&] { return player.CanTap("Continue"); }, "the track has been shown");
  EXPECT_TRUE(player.Sees("Stage 1 cleared!"));
  EXPECT_TRUE(player.Sees("After Stage"));
  EXPECT_TRUE(player.Sees("New symbols: 1"));
  EXPECT_TRUE(
      platform::Node::World().Find("symbolUnlockedContentContainer")->GetInChildren<EntityUIOptionController>());
  EXPECT_EQ(experience.Visual().Value(), before);
  player.Tap("Continue");
  player.Until([&] { return window.IsCompleted(); }, "it has closed");
  window.Result();

  experience.SetData(before + 2);
  EXPECT_EQ(experience.Visual().Value(), before + 2) << "nothing holds it any more";
}

TEST(StagePay, TheChestThatIsUpNextIsNamed) {
  GamePlayer player(Save().AfterStages(1));
  const auto data = platform::Make<StageCompletedData>();
  data->NewStageIndex = data->BestScoreStageIndexWithHero = 9;
  const platform::Task<> window = ShowStageCompletedPayPopup(player.Get<ScenesController>(), {data, [] {}});
  player.Until("Legendary Chest");
  player.Tap("Continue");
  Finish(player, window);
}

TEST(StagePay, EachFactorRaisesTheExperienceInTurnAndThePlayerMayLeaveInBetween) {
  Save save;
  save.AtLevel(4).Player().ConsecutiveLogins->ConsecutiveLogins = 1;
  GamePlayer player(save);
  player.Skip(24);
  player.Restart();
  player.Play(0);
  const auto data = platform::Make<StageCompletedData>();
  data->NewStageIndex = data->BestScoreStageIndexWithHero = 1;
  data->XPAwarded = {
      .FinalExperienceGiven = 90,
      .BaseExperienceGiven = 10,
      .ConsecutiveLoginMultiplier = 2,
      .HighestStageExperienceMultiplier = 3,
      .AdditiveXpMultiplierDetailsDtos = {platform::Make<engine::StartingXpDetailsDto>(),
                                          platform::Make<engine::EntityBaseXpDetailsDto>(0.5f, platform::Guid())}};
  const auto show = [&] { return ShowStageCompletedPayPopup(player.Get<ScenesController>(), {data, [] {}}); };

  const platform::Task<> watched = show();
  for (const char* const step : {"Stars +10", "×3", "Stars +30", "×2", "Stars +60", "×1.5", "Stars +90"})
    player.Until(step);
  player.Tap("Continue");
  Finish(player, watched);

  const platform::Task<> hurried = show();
  player.Tap("Continue");
  Finish(player, hurried);
  player.Wait(4);
}

TEST(StagePay, TheNextPaymentNamesOnlyWhatWasGained) {
  GamePlayer player;
  const auto data = platform::Make<StageCompletedData>();
  data->RerollTokenRewardCount = 2;
  data->NewBoardSize = {6, 5};
  data->NextRarityInsurance = engine::RarityType::Epic;
  data->CountToNextRarity = 3;

  const platform::Task<> popup = ShowNextGamePaymentPopup(player.Get<ScenesController>(), data);
  player.Until("The board grows to 6X5!");
  player.Until("next special pick: 3");
  EXPECT_TRUE(player.Sees("+2"));
  EXPECT_FALSE(player.Sees("+0"));
  player.Tap("Continue");
  player.Until([&] { return popup.IsCompleted(); }, "it has closed");
}

}  // namespace
}  // namespace client
