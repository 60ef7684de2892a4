#include "client/contracts/screens/chests.h"

#include <gmock/gmock.h>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/chests/gatcha_blob.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/screens/spare/card_window.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/chests/gacha_level.h"
#include "client/state/equipment/relic_slots.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/chests/chest_confirm_popup.h"
#include "client/ui/chests/chest_contents.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/hero_metadata.h"
#include "platform/scene/template.h"
#include "robot/sight.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

const engine::RelicShopConfig& RelicShop(const Save& save) {
  return *save.Content.GameConfig->PremiumShopConfig->RelicShopConfig;
}

struct ChestPlayer : GamePlayer {
  explicit ChestPlayer(Save& save) : GamePlayer(save) {}

  PlayerDataController& Data() const { return Get<PlayerDataController>(); }
  PurchasableChestModel Trunk() const { return Get<ShopContext>().ShopOrderedPurchasableChestModels().front(); }
  platform::Guid Basket() const { return Get<ShopContext>().FreeChestGuid(); }
  platform::Task<bool> Open(platform::Guid chest, bool onlyIfHasFree = false) {
    return ShowGatchaScene(Get<ScenesController>(), chest, onlyIfHasFree);
  }
  void OpenTheLid() {
    Until("Tap to open");
    Tap("screenButton");
  }
  void SkipToTheEnd() {
    OpenTheLid();
    Tap("skipToSummaryButton");
  }
  void ExpectNothingHeldBack() const {
    EXPECT_EQ(Data().SoftCurrency().Visual().Value(), Data().SoftCurrency().Data().Value());
    auto& experience = Get<GachaLevelContext>().GachaExperience();
    EXPECT_EQ(experience.Visual().Value(), experience.Data().Value());
  }
};

TEST(Chests, TheCardWindowGoesOnToASecondChestAndHoldsNothingBack) {
  ChestPlayer player(Save().WithGems(300));
  const auto first = player.Get<PurchaseChestHandler>().TryPurchaseChest(*player.Trunk().ChestAsset, false, false);
  const ChestOpenWindow::Opening opening = Finish(player, first);
  platform::Node& stage =
      player.Get<ScenesController>().GetLoadedSceneController(SceneConsts::NavigationBar)->GetNode();
  const auto shown = platform::Template<ChestOpenWindow>("chests/card_window").Instantiate(stage).Show(opening);
  const std::int64_t gems = player.Data().HardCurrency().Data().Value();
  for (const char* const choice : {"getMoreChestButton", "continueButton"}) {
    const auto hasCome = [&] {
      if (player.CanTap("screenButton")) player.Tap("screenButton");
      return player.CanTap(choice);
    };
    player.Until(hasCome, choice);
    player.Tap(choice);
  }
  player.Until([&] { return shown.IsCompleted(); }, "the window has closed");
  EXPECT_EQ(player.Data().HardCurrency().Data().Value(), gems - *opening->NextPrice);
  player.ExpectNothingHeldBack();
}

TEST(Chests, EachIsPaidOnceAndMissingGemsAreSoldForTheNext) {
  ChestPlayer player(Save().WithGems(170));
  const platform::Task<bool> opened = player.Open(player.Trunk().ChestId());
  player.Wait(0.5f);
  EXPECT_FALSE(Finish(player, player.Open(player.Trunk().ChestId()))) << "a second tap on its tile";
  EXPECT_GT(player.Data().SoftCurrency().Data().Value(), 0);
  EXPECT_EQ(player.Data().SoftCurrency().Visual().Value(), 0) << "that would spoil the surprise";
  player.SkipToTheEnd();
  player.Tap("tryBuyAnotherChestButton");
  player.SkipToTheEnd();
  player.Tap("tryBuyAnotherChestButton");
  player.Tap("Buy");
  player.SkipToTheEnd();
  EXPECT_EQ(player.Data().HardCurrency().Data().Value(), 170 - 3 * 80 + 200);
  player.Tap("Collect");

  EXPECT_TRUE(Finish(player, opened));
  player.ExpectNothingHeldBack();
  EXPECT_EQ(EventsSent(player, "offers_exposure").size(), 3u) << "two bought and one declined";
}

TEST(Chests, WhoTapsOnInHasteBuysNoOther) {
  ChestPlayer player(Save().WithGems(300));
  const auto gems = [&] { return player.Data().HardCurrency().Data().Value(); };
  player.Open(player.Trunk().ChestId()).Forget();
  player.SkipToTheEnd();
  const platform::Scene& chest = *platform::TheScenes().Find("GatchaScreen");
  const std::int64_t left = gems();
  for (int taps = 0; taps < 20; ++taps) {
    const auto button = robot::FindShown(chest, "tryBuyAnotherChestButton");
    player.Tap(button ? button->WorldRect().Center() : platform::Vector2{});
    player.Wait(0.25f);
  }
  EXPECT_EQ(gems(), left);
  player.Tap("tryBuyAnotherChestButton");
  player.Until([&] { return gems() < left; }, "a tap after a rest counts");
}

TEST(Chests, ThatAreOwnedOpenOneByOneAndAfterTheLastTheNextHasItsPrice) {
  Save save;
  save.WithGems(100).Player().PremiumShopData.ChestAmountByType = {{RelicShop(save).Chests[0].ChestId, 2}};
  ChestPlayer player(save);
  const platform::Task<bool> opened = player.Open(player.Trunk().ChestId());
  player.SkipToTheEnd();
  player.Until([&] { return player.CanTap("Open the next (1)"); }, "the other is offered");
  EXPECT_FALSE(player.CanTap("tryBuyAnotherChestButton"));
  EXPECT_THAT(EventsSent(player, "offers_exposure"), testing::IsEmpty());
  player.Tap("Open the next (1)");
  player.SkipToTheEnd();
  player.Until([&] { return player.CanTap("tryBuyAnotherChestButton"); }, "another is for sale");
  player.Tap("Collect");
  EXPECT_TRUE(Finish(player, opened));
  EXPECT_EQ(player.Data().HardCurrency().Data().Value(), 100);
  player.ExpectNothingHeldBack();
}

TEST(Chests, ThreeRewardsRiseAtATimeAndInTheEndAllAreShown) {
  Save save;
  const platform::Guid gift =
      *save.Get<engine::GameMetadataController>().GetHeroByType(engine::HeroType::Knight)->UnlockChestId;
  save.Player().PremiumShopData.ChestAmountByType = {{gift, 1}};
  ChestPlayer player(save);
  const auto opened = [] {
    return std::ranges::count_if(platform::Node::World().GetAllInChildren<GatchaBlob>(),
                                 [](const auto& blob) { return blob->IsBlobOpen(); });
  };
  const platform::Task<bool> shown = player.Open(gift);
  player.OpenTheLid();
  player.Tap("openBlobButton");
  player.Wait(1);
  EXPECT_EQ(opened(), 1);
  EXPECT_FALSE(player.Sees("Tap to go on"));
  for (const int rewards : {3, 2}) {
    player.Tap("openNextButton");
    player.Until("Tap to go on");
    EXPECT_EQ(opened(), rewards);
    player.Tap("screenButton");
  }
  player.Until([&] { return player.CanTap("Collect"); }, "it can be left");
  EXPECT_EQ(platform::Node::World().GetAllInChildren<SummaryElement>().size(), 5u);
  player.Tap("Collect");
  EXPECT_TRUE(Finish(player, shown));
}

TEST(Chests, TheGameMayBeClosedDuringAReveal) {
  ChestPlayer player(Save().WithGems(300));
  player.Open(player.Trunk().ChestId()).Forget();
  player.OpenTheLid();
  player.Restart();
  EXPECT_EQ(player.Data().HardCurrency().Visual().Value(), 300 - player.Trunk().Price);
  EXPECT_GT(player.Data().SoftCurrency().Visual().Value(), 0);
}

TEST(Chests, NothingIsShownOrPaidWithoutTheMeans) {
  ChestPlayer player(Save().WithGems(79));
  EXPECT_FALSE(Finish(player, player.Open(player.Trunk().ChestId())));
  player.Until("You don't have enough gems.");
  EXPECT_FALSE(Finish(player, player.Open(player.Trunk().ChestId(), /*onlyIfHasFree=*/true)));
  EXPECT_EQ(player.Data().HardCurrency().Data().Value(), 79);
  EXPECT_TRUE(player.CanTap("spin"));
}

TEST(Chests, TheSecondFreeOneCostsAnAdvertAndThenThereIsAWait) {
  Save save;
  save.AtLevel(3);
  save.Player().PremiumShopData.ChestAmountByType = {{RelicShop(save).FreeRelicChestConfig.ChestId, 2}};
  ChestPlayer player(save);
  player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
  ASSERT_EQ(ChestsInStock(player.Data(), player.Basket()), 2);

  const platform::Task<bool> opened = player.Open(player.Basket());
  player.SkipToTheEnd();
  player.Tap("tryWatchAdButton");
  player.SkipToTheEnd();
  player.Until("The next basket comes within a day");
  player.Tap("collectButton");
  EXPECT_TRUE(Finish(player, opened));
  EXPECT_FALSE(Finish(player, player.Open(player.Basket())));

  ChestConfirmPopup& popup = platform::Template<ChestConfirmPopup>("chests/confirmation")
                                 .Instantiate(platform::Node::World(), platform::TheScenes().Global());
  const auto confirmed =
      popup.ShowConfirmPopUp(player.Get<ShopContext>().ChestIdToPurchasableChestModels().At(player.Basket()));
  player.Until("Next in");
  EXPECT_FALSE(player.CanTap("confirmButton"));
  player.Pause();
  player.Skip(RelicShop(save).FreeRelicChestConfig.CoolDown.TotalHours() + 0.1);
  player.Resume();
  player.Tap("confirmButton");
  EXPECT_TRUE(Finish(player, confirmed));
}

TEST(Chests, PromiseANextLevelOfTheShopOnlyIfThereIsOne) {
  for (const bool isLast : {false, true}) {
    Save save;
    const auto levels = static_cast<std::int32_t>(save.Content.GameConfig->PremiumShopConfig->XpToLevelUp.size());
    save.Player().PremiumShopData.XpData.Level = isLast ? levels : levels - 1;
    ChestPlayer player(save);
    const auto confirmed = platform::Template<ChestConfirmPopup>("chests/confirmation")
                               .Instantiate(platform::Node::World(), platform::TheScenes().Global())
                               .ShowConfirmPopUp(player.Trunk());
    player.Until(player.Trunk().ChestAsset->Name());
    player.Wait(0.5f);
    EXPECT_EQ(player.Sees("the shop's next level"), !isLast);
    player.Tap("close");
    Finish(player, confirmed);

    player.Open(player.Basket()).Forget();
    player.SkipToTheEnd();
    player.Until([&] { return player.CanTap("collectButton"); }, "the bars have come to rest");
    EXPECT_EQ(player.Sees("When this is full"), !isLast);
  }
}

TEST(Chests, ANewLevelOfTheShopIsAnnouncedAsItsBarReachesIt) {
  Save save;
  save.Player().PremiumShopData.XpData.Xp = 99;
  ChestPlayer player(save);
  const platform::Task<bool> opened = player.Open(player.Basket());
  player.SkipToTheEnd();
  player.Until("Shop level 2");
  EXPECT_FALSE(player.CanTap("collectButton"));
  player.Tap("Continue");
  player.Tap("gachaProgressBarController");
  player.Tap("leftButton");
  player.Until("Shop level 1");
  EXPECT_FALSE(player.CanTap("leftButton"));
  player.Tap("close");
  player.Tap("collectButton");
  EXPECT_TRUE(Finish(player, opened));
  player.ExpectNothingHeldBack();
}

TEST(Chests, ARelicsSheetStaysOverTheSummaryWhereTheShopCannotOpen) {
  Save save;
  save.OwningEveryRelic().WithGems(500);
  for (auto& [id, relic] : save.Player().RelicData.Relics) relic.ReplicasAmount = 1000, relic.Level = 3;
  ChestPlayer player(save);
  const platform::Task<bool> opened = player.Open(player.Basket());
  player.SkipToTheEnd();
  player.Until([&] { return player.CanTap("collectButton"); }, "the bars have come to rest");
  player.Tap(platform::Node::World().GetAllInChildren<SummaryElement>().front()->GetNode().WorldRect().Center());
  player.Tap("upgradeButton");
  player.Until("Not enough florins");
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("upgradeButton"));
  player.Tap("close");
  player.Tap("collectButton");
  EXPECT_TRUE(Finish(player, opened));
}

TEST(Chests, ANewHerosGiftLeadsIntoARunWithThem) {
  ChestPlayer player(Save().JustRisenTo(3));
  robot::Autoplay(player).Until([&] { return player.CanTap("Open their gift"); });
  player.Tap("Open their gift");
  player.SkipToTheEnd();
  player.Tap("playNewHeroButton");
  player.Until(
      [&] {
        const auto run = GameDataController::Instance().Value();
        return run && run->CurrentHero() == engine::HeroType::Knight;
      },
      "the knight's run is open");
  player.Play(1);
  EXPECT_GE(player.Get<RelicMetaContext>().RelicAmount(engine::HeroType::Knight), 2);
}

TEST(Chests, TheChancesAreThoseOfContent) {
  ChestPlayer player(Save().WithGems(0));
  const auto basket =
      GachaLevelInfoModel::Create(0, *player.Get<VarnholdResourceProvider>().GetRelicChestAsset(player.Basket()));
  EXPECT_EQ(basket.RelicsAmountText, "1");
  EXPECT_EQ(basket.TokensAmount, "150");
  EXPECT_EQ(basket.GemsAmount, "");
  ASSERT_EQ(basket.GachaInfoPerRarity.size(), 2u);
  EXPECT_FLOAT_EQ(basket.GachaInfoPerRarity.at(engine::RarityType::Rare).Percentage, 0.4f);
  EXPECT_EQ(basket.GachaInfoPerRarity.at(engine::RarityType::Rare).Replications, "5 - 6");
}

}  // namespace
}  // namespace client
