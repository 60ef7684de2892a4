#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/hero_level_up.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/screens/modifiers/world_modifiers.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/orders.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/api/forecast.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/scene/scenes.h"
#include "platform/text/localization.h"
#include "robot/legibility.h"
#include "robot/overlaps.h"
#include "robot/sight.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using testing::Contains;

TEST(StageEnd, PaysWhatTheEngineHasAwardedAndAnnouncesTheNextStage) {
  Save save;
  save.WithDearerTollsFrom(2).WithTheStagePaid().Game().StageData.RemainingStageSpins = 2;
  GamePlayer player(save);
  GameDataController& game = player.Get<GameDataController>();
  VisualResource<std::int64_t>& experience = player.Get<PlayerDataController>().PlayerExperience();
  std::vector<std::int64_t> shownMarks;
  const platform::Subscription watching =
      game.MidRunShopCurrency().Visual().Subscribe([&](std::int64_t marks) { shownMarks.push_back(marks); });

  player.Tap("spin");
  player.Until("Paid");
  EXPECT_TRUE(player.Sees("Stage 1 of World 1"));
  EXPECT_GT(experience.Data().Value(), 0) << "the milestone has been claimed";
  EXPECT_EQ(experience.Visual().Value(), 0);
  EXPECT_EQ(shownMarks.size(), 1u);
  player.Until([&] { return player.CanTap("Sail on"); }, "all has landed");
  EXPECT_EQ(experience.Visual().Value(), experience.Data().Value());
  ASSERT_EQ(shownMarks.size(), 2u) << "once for the stage and its spins";
  EXPECT_EQ(shownMarks.back(), game.MidRunShopCurrency().Data().Value());
  player.Tap("Sail on");
  robot::Autoplay(player).Until([&] { return player.IsOpen("DifficultyStageModifiers"); });
  player.Until(fmt::format("{} in 4 spins", player.Get<SpecialStageContext>().GetToll(1).Coins));
  player.Tap("Go!");
  player.Until("The board grows to 4×4!");
  player.Until([&] { return player.CanTap("spin"); }, "the next stage has begun");
  EXPECT_FALSE(player.Get<ScenesController>().GetLoadedSceneController("StageEndMap"));
}

TEST(StageEnd, TheNextStageIsAlsoAnnouncedIfTheGameWasClosedOnTheWayToIt) {
  GamePlayer player(Save().WithTheStagePaid());
  player.Tap("spin");
  player.Until([&] { return player.CanTap("Sail on"); }, "the stage's page can be left");
  player.Restart();
  robot::Autoplay(player).Until([&] { return player.IsOpen("DifficultyStageModifiers"); });
  EXPECT_EQ(player.Get<GameDataController>().SpinsAmountDoneInThisStage().Value(), 0);
  player.Tap("Go!");
  player.Until([&] { return player.CanTap("spin"); }, "the next stage has begun");
  player.Restart();
  player.Wait(2);
  EXPECT_TRUE(player.CanTap("spin")) << "it was announced before";
}

TEST(StageEnd, GivesTheTokensThatItHasBroughtAsTheNextStageBegins) {
  GamePlayer player(Save().AfterStages(7).WithTheStagePaid());
  player.Tap("spin");
  robot::Autoplay(player).Until([&] { return player.IsOpen("DifficultyStageModifiers"); });
  player.Until([&] { return player.CanTap("Go!"); }, "it can be left");
  EXPECT_TRUE(player.Sees("Cormorant")) << "who waits there";
  const ClientRewards rewards =
      platform::Node::World().Find("cursesArea")->Parent()->GetInChildren<RewardRow>()->Rewards();
  for (const ClientRewardType token : {ClientRewardType::RerollToken, ClientRewardType::RemoveToken})
    EXPECT_EQ(std::ranges::count(rewards, token, &ClientRewardData::ClientRewardType), 1);
  player.Tap("Go!");
  player.Until([&] { return player.CanTap("spin"); }, "all has flown to its place");
}

TEST(StageEnd, LetsFlorinsFlyWithoutAnAmountBecauseTheCounterHasThemAlready) {
  GamePlayer player(Save().AfterStages(2).WithTheStagePaid());
  player.Tap("spin");
  robot::Autoplay(player).Until([&] { return player.IsOpen("DifficultyStageModifiers"); });
  player.Tap("Go!");
  const auto hasFlown = [&player] {
    EXPECT_THAT(robot::VisibleTexts(), testing::Each(testing::Not(testing::StartsWith("+"))));
    return player.CanTap("spin");
  };
  player.Until(hasFlown, "all has flown to its place");
}

TEST(StageEnd, AHardStageCanBeReadOfInEachLanguage) {
  for (const char* const language : {"English", "Spanish"}) {
    for (const int stagesBehind : {6, 8, 9}) {
      SCOPED_TRACE(fmt::format("{}, after {} stages", language, stagesBehind));
      GamePlayer player(Save().AfterStages(stagesBehind), {.Language = language});
      ShowStageModifiersPopup(player.Get<ScenesController>()).Forget();
      player.Until([&] { return player.CanTap("exitButton"); }, "it is announced");
      player.Wait(0.5f);
      EXPECT_THAT(robot::IllegibleTexts(), testing::IsEmpty());
    }
  }
}

TEST(StageEnd, OnePickFollowsAnotherWithoutTheBoardBetween) {
  Save save;
  save.WithTheStagePaid().Game().StageData.RemainingStageSpins = 2;
  const engine::IGameContext& run = save.Context();
  const auto& rivals = *save.Get<engine::GameMetadataController>().GetQuestionMarkEventById(
      *platform::Guid::Parse("ee98e055-789c-4620-b5ec-6a058d225da0"));
  rivals.Options.front()->PerformChoice(run);  // its rivals owe a pick to players with a spin to spare
  save.Get<engine::GameSignalController>().SendSignal(engine::NewStageStartedSignal{run});
  GamePlayer player(save);
  const auto isBoardCovered = [] {
    return static_cast<bool>(robot::FindShown(*platform::TheScenes().Find("Game"), "bagOnCover"));
  };
  player.Tap("spin");
  player.Tap("Sail on");
  player.Tap("option1");
  EXPECT_TRUE(isBoardCovered());
  player.Tap("option1");
  player.Wait(0.1f);
  EXPECT_FALSE(isBoardCovered()) << "where the last one lands";
}

TEST(StageEnd, ItsPageStaysUntilItIsLeft) {
  GamePlayer player(Save().WithTheStagePaid());
  player.Tap("spin");
  player.Until("Paid");
  player.Wait(10);
  player.Tap({540, 1730});
  player.Wait(2);
  EXPECT_FALSE(player.IsOpen("Picker"));
  player.Tap("Sail on");
  player.Until([&] { return player.CanTap("option1"); }, "the stage's pick");
}

TEST(StageEnd, CelebratesTheLevelThatItBrings) {
  GamePlayer player(Save().WithTheStagePaid().Then([](Save& save) { save.Player().Progress.XpData.Xp = 18; }));
  PlayerDataController& shown = player.Get<PlayerDataController>();
  const std::int64_t level = shown.PlayerLevelIndex().Data().Value();
  player.Tap("spin");
  player.Until("Paid");
  EXPECT_EQ(shown.PlayerLevelIndex().Visual().Value(), level);
  player.Until("Level up!");
  player.Until("New");  // the new relic
  player.Tap("Continue");
  player.Until("Now open!");
  player.Tap("Continue");
  player.Until([&] { return player.CanTap("option1"); }, "the stage's pick, with no more to read");
  EXPECT_EQ(shown.PlayerLevelIndex().Visual().Value(), level + 1);
}

TEST(StageEnd, ATabBelowItsPageOpensAndDoesNotLeaveIt) {
  GamePlayer player(Save().AtLevel(4).WithTheStagePaid());
  player.Tap("spin");
  player.Until([&] { return player.CanTap("Sail on"); }, "it can be left");
  player.Tap("shopTab");
  player.UntilOpen("Shop");
  const auto& florins = player.Get<PlayerDataController>().SoftCurrency();
  EXPECT_EQ(florins.Visual().Value(), florins.Data().Value()) << "whoever shops sees what is paid";
  player.Tap("returnBackButton");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("Paid"));
  player.Tap("Sail on");
  player.Until([&] { return player.CanTap("option1"); }, "the stage's pick");
}

TEST(StageEnd, AMilestoneIsClaimedOnceItsStagesAreCleared) {
  GamePlayer player(Save().AfterStages(3));
  player.Get<EngineHost>().Store().GetPlayerState()->Progress.ClaimedStageMilestones.Clear();
  Finish(player, player.Get<IMetaEngineBridge>().RefreshPlayerData());
  engine::ConcreteRewards rewards;
  const auto claim = [&](std::int32_t stages) {
    return Finish(player, player.Get<StageCompletedDataFactory>().ClaimCurrentStageReward(0, stages, rewards));
  };
  EXPECT_FALSE(claim(4));
  EXPECT_TRUE(claim(3));
  EXPECT_EQ(rewards.size(), 1u);
  EXPECT_FALSE(claim(3)) << "it has been claimed";
}

TEST(StageEnd, ARunBeginsWithItsWorldsRulesIfThatHasAny) {
  for (const std::size_t world : {0, 1}) {
    GamePlayer player(Save().InWorld(world));
    const platform::Task<bool> greeting = ShowModifiersContentPopup(player.Get<ScenesController>());
    if (world > 0) {
      player.Until("This world gives you a");
      EXPECT_FALSE(player.Sees("Only for today's race"));
      player.Tap("closeButton");
    }
    player.Until([&] { return greeting.IsCompleted(); }, "it has closed");
    EXPECT_EQ(greeting.Result(), world > 0);
  }
}

TEST(StageEnd, TheRunMayGoAtAnyMomentOfIt) {
  for (const float seconds : {0.5f, 2.0f, 2.8f, 3.6f}) {
    SCOPED_TRACE(seconds);
    GamePlayer player(Save().WithTheStagePaid());
    player.Tap("spin");
    player.Until("Paid");
    player.Wait(seconds);
    const platform::Task<> unloaded = player.Get<ScenesController>().UnloadGame();
    player.Until([&] { return unloaded.IsCompleted(); }, "the run has gone");
    player.Wait(3);
  }
}

TEST(LevelUp, PresentsAllThatItOpensOneForEachTap) {
  GamePlayer player;
  const platform::Task<bool> shown = ShowHeroLevelUp(
      player.Get<ScenesController>(), {0, 1, {{UnlockFeaturesType::Shop, UnlockFeaturesType::RelicTab}}, {}, {}});
  for (const char* const what : {"Level up!", "Open chests to find relics"}) {
    player.Until(what);
    player.Tap("Continue");
  }
  player.Until("Look over your relics");
  player.Tap("Continue");
  player.Until([&] { return shown.IsCompleted(); }, "that was all");
}

TEST(LevelUp, AnAdvertDoublesTheCurrenciesOnceAndASkippedOneLeavesTheChoice) {
  using enum sandbox::SimulatedAdverts::Outcome;
  GamePlayer player(Save().AtLevel(3));
  player.ExpectError("GenericCrashlyticsException: Showing ad Failed");
  player.ExpectError("HeroLevelUpView: failed to show ad");
  player.Get<sandbox::SimulatedAdverts>().Script = {Skip, Watch};
  const auto gemsInTheEngine = [&] {
    const auto refresh = player.Get<GameEngineBridge>().RequestRefreshGameState();
    player.Until([&] { return refresh.IsCompleted(); }, "the engine answers");
    player.Get<PlayerDataController>().SetNewPlayerData(refresh.Result()->Player);
    return player.Get<PlayerDataController>().HardCurrency().Data().Value();
  };
  const std::int64_t gems = gemsInTheEngine();

  const Doubling doubling{Grant("doubling"), {{engine::MetaGameResourceType::HardCurrency, 7}}};
  const platform::Task<bool> doubled =
      ShowHeroLevelUp(player.Get<ScenesController>(), {2, 4, {}, {{ClientRewardType::HardCurrency, 7}}, {doubling}});
  player.Until("Double it");
  EXPECT_FALSE(player.CanTap("Double it")) << "by a finger that taps on";
  player.Until([&] { return player.CanTap("Double it"); }, "it asks");
  EXPECT_FALSE(player.CanTap("heroesTab")) << "which would open behind it";
  player.Tap("Double it");
  player.Wait(1);
  player.Tap("Tap to continue");
  EXPECT_FALSE(doubled.IsCompleted());
  player.Tap("Double it");
  player.Until([&] { return doubled.IsCompleted(); }, "it has closed");

  EXPECT_TRUE(doubled.Result());
  EXPECT_EQ(gemsInTheEngine(), gems + 7);
}

TEST(LevelUp, OnlyWhatCouldBeDoubledWaitsForTheTap) {
  GamePlayer player;
  const platform::Guid relic = Save().Content.Relics.front()->Id;
  const Doubling doubling{Grant("doubling"), {{engine::MetaGameResourceType::SoftCurrency, 100}}};
  const auto shown = [&](ClientRewards rewards) {
    return ShowHeroLevelUp(player.Get<ScenesController>(), {0, 1, {}, std::move(rewards), {doubling}});
  };
  const platform::Task<bool> withFlorins =
      shown({{ClientRewardType::Equipment, 1, relic}, {ClientRewardType::SoftCurrency, 100}});
  player.Until("New");
  player.Until([&] { return player.CanTap("Double it"); }, "it can be doubled");
  EXPECT_FALSE(player.Sees("New"));
  EXPECT_TRUE(player.Sees("for relics"));
  player.Tap("Continue");
  Finish(player, withFlorins);

  const platform::Task<bool> withoutFlorins = shown({{ClientRewardType::Equipment, 1, relic}});
  player.Until([&] { return player.CanTap("Continue"); }, "it can go on");
  EXPECT_FALSE(player.CanTap("Double it"));
  player.Tap("Continue");
  Finish(player, withoutFlorins);
}

TEST(LevelUp, TheButtonThatGoesOnKeepsItsPlaceBesideAnOffer) {
  GamePlayer player(Save().AtLevel(3));
  const Doubling doubling{Grant("doubling"), {{engine::MetaGameResourceType::HardCurrency, 7}}};
  const auto placeToGoOn = [&](HeroLevelUpProgressModel model) {
    const platform::Task<bool> shown = ShowHeroLevelUp(player.Get<ScenesController>(), std::move(model));
    player.Until([&] { return player.CanTap("Continue"); }, "it can go on");
    player.Wait(0.5f);
    const platform::Vector2 place = robot::FindTappable("Continue").value().Point;
    player.Tap("Continue");
    player.Until([&] { return shown.IsCompleted(); }, "it has closed");
    return place.Y;
  };
  const ClientRewards gems{{ClientRewardType::HardCurrency, 7}};
  const float beside = placeToGoOn({2, 3, {}, gems, {doubling}});
  EXPECT_NEAR(placeToGoOn({2, 3, {}, gems, {}}), beside, 1);
}

TEST(LevelUp, ThatAnotherDeviceHasDoubledIsNotDoubledHere) {
  platform::Guid levelUp;
  GamePlayer player(Save().JustRisenTo(2).Then([&](Save& save) {
    levelUp = save.Player().ClaimableNotifications.front()->Id;
    save.Player().ServedGrants.Add("doubling of level-up " + levelUp.ToString() + "/Resources");
  }));
  player.Until([&] { return player.CanTap("Continue"); }, "it can be left");
  EXPECT_FALSE(player.CanTap("Double it"));

  // The advert was watched before the other device's save came.
  const auto& gems = player.Get<PlayerDataController>().HardCurrency().Data();
  const std::int64_t before = gems.Value();
  const Goods doubling{.Resources = {{engine::MetaGameResourceType::HardCurrency, 7}}};
  const Grant grant("doubling of level-up " + levelUp.ToString());
  EXPECT_FALSE(Finish(player, player.Get<Deliveries>().Give(platform::Make<Order>(grant, doubling))));
  EXPECT_EQ(gems.Value(), before);
}

TEST(LevelUp, IsDoubledOnceAlsoIfTheGameIsClosedOnIt) {
  const auto coinsAfter = [](bool isClosed) {
    GamePlayer player(Save().JustRisenTo(2));
    const auto coins = [&] { return player.Get<PlayerDataController>().SoftCurrency().Data().Value(); };
    player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
    player.Until([&] { return player.CanTap("Double it"); }, "it asks");
    const std::int64_t before = coins();
    player.Tap("Double it");
    player.Until([&] { return coins() > before; }, "it is paid");
    if (isClosed) {
      player.Restart();
      player.Until("Level up!");
      player.Until([&] { return player.CanTap("Continue"); }, "it can be left");
      EXPECT_FALSE(player.CanTap("Double it"));
    }
    std::int64_t mostShown = 0;
    const platform::Subscription counter = player.Get<PlayerDataController>().SoftCurrency().Visual().Subscribe(
        [&](std::int64_t shown) { mostShown = std::max(mostShown, shown); });
    player.Play(0);
    EXPECT_EQ(mostShown, coins()) << "the counter has promised more";
    return coins();
  };
  EXPECT_EQ(coinsAfter(/*isClosed=*/true), coinsAfter(/*isClosed=*/false));
}

}  // namespace
}  // namespace client
