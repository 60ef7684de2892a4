#include "client/contracts/screens/rewards.h"

#include <gmock/gmock.h>

#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/unlock_sequence.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/chests/gatcha_blob.h"
#include "client/state/shop/shop_context.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/progress/progress_bar_model.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/rarity.h"
#include "platform/text/localization.h"
#include "robot/legibility.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using enum ClientRewardType;
using testing::ElementsAre;

std::size_t TilesAnywhere() {
  return platform::Node::World().GetAllInChildren<RewardItemDisplay>(platform::Inactive::Include).size();
}

TEST(Rewards, AddUpByKindAndChestsByWhichTheyAre) {
  const platform::Guid basket = platform::Guid::New(), trunk = platform::Guid::New();
  const ClientRewards rewards{{EquipmentChest, 1, {}, basket}, {SoftCurrency, 5},      {Equipment, 1, basket},
                              {EquipmentChest, 2, {}, trunk},  {Equipment, 1, basket}, {SoftCurrency, 7},
                              {EquipmentChest, 3, {}, basket}};
  std::vector<std::pair<ClientRewardType, std::int64_t>> sums;
  for (const ClientRewardData& sum : Aggregate(rewards)) sums.emplace_back(sum.ClientRewardType, sum.Amount);
  using testing::Pair;
  EXPECT_THAT(sums, ElementsAre(Pair(SoftCurrency, 12), Pair(EquipmentChest, 4), Pair(EquipmentChest, 2),
                                Pair(Equipment, 1), Pair(Equipment, 1)));
}

TEST(Rewards, ABarFillsEachLevelThatItPasses) {
  const auto model = ProgressBarModel::Create({1, 4}, {3, 2}, {}, [](std::int32_t level) { return 10 * level; });
  using Item = ProgressBarModelItem;
  EXPECT_THAT(model.ProgressBarItems, ElementsAre(Item{1, 4, 10, 10}, Item{2, 0, 20, 20}, Item{3, 0, 2, 30}));
}

TEST(Rewards, ASummaryLeavesNothingBehindAlsoOfWhatFliesNowhere) {
  GamePlayer player;
  const std::size_t tiles = TilesAnywhere();
  const platform::Task<> summary = ShowGenericRewardDisplayPopup(
      player.Get<ScenesController>(), {{HardCurrency, 10}, {RemoveInterstitialAds, 1}, {RerollToken, 2}});
  player.Until([&] { return TilesAnywhere() == tiles + 3; }, "all are shown");
  player.Until([&] { return summary.IsCompleted(); }, "all have flown");
  player.Wait(0.1f);
  EXPECT_EQ(TilesAnywhere(), tiles);
}

// The robot fails at any logged error, in this test and in the next ones.
TEST(Rewards, ASummaryBetweenTwoRunsWaitsForTheNext) {
  GamePlayer player(Save().AtLevel(1));
  ScenesController& scenes = player.Get<ScenesController>();
  const platform::Task<> replaced = player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true});
  player.Until([&] { return !GameDataController::IsInGame(); }, "the run has gone");
  const platform::Task<> summary = ShowGenericRewardDisplayPopup(scenes, {{HardCurrency, 10}});
  Finish(player, summary);
  EXPECT_TRUE(scenes.GetLoadedSceneController(SceneConsts::TopBar));
}

TEST(Rewards, APageCanBeLeftWhileItsSummaryAppears) {
  GamePlayer player(Save().AtLevel(1));
  ScenesController& scenes = player.Get<ScenesController>();
  const std::size_t tiles = TilesAnywhere();
  const platform::Task<> summary = ShowGenericRewardDisplayPopup(scenes, {{HardCurrency, 10}, {SoftCurrency, 5}});
  player.Until([&] { return TilesAnywhere() == tiles + 2; }, "both are shown");
  Finish(player, scenes.UnloadScene("GenericRewardDisplay"));
  player.Wait(3);
}

TEST(Rewards, WhatIsPaidWhileTheyFlyShowsOnceTheLastHasArrived) {
  GamePlayer player(Save().WithCoins(100));
  PlayerDataController& data = player.Get<PlayerDataController>();
  const auto fly = [&](std::int64_t coins) {
    return AcquireVisualResource({SoftCurrency, coins}, data, nullptr, /*reduceExisting=*/false);
  };
  const auto answer = [&](std::int64_t coins) {
    data.ExternalUpdateResources(
        {{{engine::MetaGameResourceType::SoftCurrency, coins}, {engine::MetaGameResourceType::HardCurrency, 0}}},
        /*autoSetVisualCurrency=*/false);
  };
  platform::Hold first = fly(10), second = fly(5);
  answer(115);
  answer(65);
  first.Dispose();
  second.Dispose();
  EXPECT_EQ(data.SoftCurrency().Visual().Value(), 65);

  platform::Hold third = fly(10);
  answer(95);
  third.Dispose();
  EXPECT_EQ(data.SoftCurrency().Visual().Value(), 95);
  player.Wait(0.1f);
}

TEST(Rewards, ATileTellsARelicsRarityALanternsHoursAndHowManySpins) {
  GamePlayer player(Save().OwningEveryRelic());
  const auto& [id, relic] = *player.Get<IEquipmentContext>().Owned().begin();
  const std::pair<ClientRewardData, std::string> cases[] = {
      {{Equipment, 3, id}, EnumLocalization::GetText(relic->RarityType())},
      {{.ClientRewardType = InGameResourceGainBooster, .Amount = 1, .Duration = platform::TimeSpan::FromHours(2)},
       "2h"},
      {{SpinToken, 3}, "3"}};
  for (const auto& [reward, caption] : cases) {
    const auto tile = player.Get<RewardIconResourceProvider>().ProvideVisualModel(ClientRewards{reward}, {}, {},
                                                                                  /*isAlreadySetInData=*/false);
    EXPECT_THAT(tile->DisplayText, testing::HasSubstr(caption));
    if (reward.ClientRewardType == Equipment) EXPECT_EQ(tile->CopiesAmount(), 3);
  }
}

TEST(Rewards, ANewRelicIsNamedAndExplainedLegiblyAsItsBubbleOpens) {
  Save save;
  for (auto& [id, relic] : save.OwningEveryRelic().Player().RelicData.Relics) relic.ReplicasAmount = 1;
  GamePlayer player(save);
  platform::Node& stage =
      player.Get<ScenesController>().GetLoadedSceneController(SceneConsts::NavigationBar)->GetNode();
  for (const char* const language : {"English", "Spanish"}) {
    platform::TheLocalization().SetLanguage(language);
    for (const auto& relic : player.Get<VarnholdResourceProvider>().GetAllEquipments()) {
      GatchaBlob& bubble = platform::Template<GatchaBlob>("chests/blob").Instantiate(stage);
      bubble.Show({Equipment, 1, relic->Id()});
      bubble.Open();
      player.Wait(0.6f);
      EXPECT_TRUE(player.Sees(relic->Name()));
      EXPECT_THAT(robot::IllegibleTexts(bubble.GetNode()), testing::IsEmpty()) << relic->Name();
      bubble.GetNode().Destroy();
    }
  }
}

TEST(Rewards, UnlockedFeaturesArePresentedOneForEachTap) {
  GamePlayer player;
  UnlockEntitiesAndFeaturesSequenceModel unlocked;
  for (const auto& feature : platform::NamedValues<UnlockFeaturesType>()) unlocked.Unlocks.emplace_back(feature.Value);
  const platform::Task<> sequence = ShowUnlockSequence(player.Get<ScenesController>(), unlocked);
  const auto isShown = [&player] {
    EXPECT_FALSE(player.Sees("New symbol!")) << "before the first is set";
    return player.Sees("Now open!");
  };
  player.Until(isShown, "the first is shown");
  for (std::size_t taps = 0; taps < unlocked.Unlocks.size(); ++taps) {
    EXPECT_FALSE(sequence.IsCompleted());
    player.Tap("Continue");
    player.Wait(1);
  }
  EXPECT_TRUE(sequence.IsCompleted());
}

}  // namespace
}  // namespace client
