#include "client/contracts/screens/chests.h"

#include <gmock/gmock.h>

#include <set>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/chests/card_window.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/screens/quests/harvest.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/chests/gacha_level.h"
#include "client/state/equipment/relic_slots.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/chests/chest_confirm_popup.h"
#include "client/ui/chests/chest_contents.h"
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
  void SkipToTheEnd() {
    Until([this] { return CanTap("openNextButton"); }, "the first bubbles have come");
    Tap(CanTap("skipToSummaryButton") ? "skipToSummaryButton" : "openNextButton");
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

TEST(Chests, EachIsPaidOnceAtTheShopsPriceAndRevealedAfreshAfterASkip) {
  ChestPlayer player(Save().WithGems(300));
  const platform::Task<bool> opened = player.Open(player.Trunk().ChestId());
  player.Wait(0.5f);
  EXPECT_FALSE(Finish(player, player.Open(player.Trunk().ChestId()))) << "a second tap on its tile";
  EXPECT_GT(player.Data().SoftCurrency().Data().Value(), 0);
  EXPECT_EQ(player.Data().SoftCurrency().Visual().Value(), 0) << "that would spoil the surprise";
  player.SkipToTheEnd();
  player.Tap("tryBuyAnotherChestButton");

  player.Tap("openBlobButton");
  EXPECT_FALSE(player.Sees("All yours!"));
  player.Tap("openNextButton");
  player.Tap("Collect");

  EXPECT_TRUE(Finish(player, opened));
  EXPECT_EQ(player.Data().HardCurrency().Visual().Value(), 300 - 2 * 80);
  player.ExpectNothingHeldBack();
  EXPECT_EQ(EventsSent(player, "offers_exposure").size(), 2u) << "one bought and one declined";

  const platform::Task<bool> again = player.Open(player.Trunk().ChestId());
  player.Until([&] { return player.CanTap("openNextButton"); }, "it is paid and open");
  EXPECT_EQ(player.Data().HardCurrency().Data().Value(), 300 - 3 * 80);
  player.SkipToTheEnd();
  player.Until([&] { return player.CanTap("collectButton"); }, "it is empty");
  EXPECT_FALSE(player.CanTap("tryBuyAnotherChestButton")) << "a fourth can't be paid";
}

TEST(Chests, AllThatWaitOpenInARowAndThoseOfAKindTogetherButAHerosGift) {
  Save save;
  save.AtLevel(3);
  const auto& chests = RelicShop(save).Chests;
  const platform::Guid notForSale =
      *save.Get<engine::GameMetadataController>().GetHeroByType(engine::HeroType::Knight)->UnlockChestId;
  save.Player().PremiumShopData.ChestAmountByType = {{chests[0].ChestId, 2}, {notForSale, 1}, {chests[1].ChestId, 2}};
  ChestPlayer player(save);
  const platform::Task<bool> opened = player.Open(player.Trunk().ChestId());
  player.Tap("Open the next (2)");
  player.Tap("Collect");
  EXPECT_TRUE(Finish(player, opened));
  player.ExpectNothingHeldBack();
}

TEST(Chests, TogetherTheyGiveEachRelicOnceAndTheBestLastAndLeaveTheFinestChests) {
  Save save;
  for (const auto& chest : RelicShop(save).Chests)
    save.Player().PremiumShopData.ChestAmountByType.Set(chest.ChestId, 3);
  ChestPlayer player(save);
  const std::int64_t promised = ChestsInStock(player.Data(), player.Get<ShopContext>()).AmountAtOnce;
  const auto opening = Finish(player, player.Get<PurchaseChestHandler>().OpenAllInStock());
  EXPECT_EQ(opening->Chests, promised);
  EXPECT_EQ(opening->Chests, 12);
  EXPECT_EQ(opening->GetGatchaActionInput(), GatchaActionInputType::OfferOpenAnotherChest);
  const auto finest = Finish(player, player.Get<PurchaseChestHandler>().OpenAllInStock());
  EXPECT_EQ(finest->Chests, 3);
  EXPECT_EQ(finest->GetGatchaActionInput(), GatchaActionInputType::NotPurchasable)
      << "after a gift nothing is for sale";
  std::vector<engine::RarityType> rarities;
  std::set<platform::Guid> relics;
  for (const ClientRewardData& reward : opening->Rewards) {
    if (!reward.TypeId) continue;
    EXPECT_TRUE(relics.insert(*reward.TypeId).second);
    rarities.push_back(player.Get<VarnholdResourceProvider>().GetEquipment(*reward.TypeId)->Rarity());
  }
  EXPECT_GT(rarities.size(), 5u);
  EXPECT_TRUE(std::ranges::is_sorted(rarities));
}

TEST(Chests, AmongManyOnlyNewAndLegendaryRelicsSayWhatTheyDo) {
  for (const bool ownsAll : {false, true}) {
    Save save;
    if (ownsAll) save.OwningEveryRelic();
    for (auto& [id, relic] : save.Player().RelicData.Relics) relic.ReplicasAmount = 1;
    for (const auto& chest : RelicShop(save).Chests)
      save.Player().PremiumShopData.ChestAmountByType.Set(chest.ChestId, 5);
    ChestPlayer player(save);
    const ChestStock stock = ChestsInStock(player.Data(), player.Get<ShopContext>());
    const platform::Task<> opened = OpenChestsTogether(
        player.Get<ScenesController>(), {stock.Chests.begin(), stock.Chests.begin() + stock.AmountAtOnce},
        [](platform::DisposalList&) -> platform::Task<ClientRewards> { co_return {}; });
    player.Until([&] { return player.CanTap("collectButton"); }, "all is told");
    std::set<std::string> ofLegendary, ofOthers;  // some say the same
    for (const auto& relic : player.Get<VarnholdResourceProvider>().GetAllEquipments())
      (relic->Rarity() == engine::RarityType::Legendary ? ofLegendary : ofOthers).insert(relic->Gist());
    const std::vector<std::string> texts = robot::VisibleTexts();  // a relic on offer below tells more
    const auto isTold = [&](const std::string& gist) {
      return !ofLegendary.contains(gist) && std::ranges::count(texts, gist) > 0;
    };
    EXPECT_EQ(std::ranges::any_of(ofOthers, isTold), !ownsAll);
    player.Tap("collectButton");
    Finish(player, opened);
  }
}

TEST(Chests, ThatHaveWaitedAreTakenAtOneTapWhichTellsOfAll) {
  Save save;
  for (const auto& chest : RelicShop(save).Chests)
    save.Player().PremiumShopData.ChestAmountByType.Set(chest.ChestId, 1);
  ChestPlayer player(save);
  const platform::Task<ClientRewards> collected = player.Get<Harvest>().Collect();
  player.Until("Tap to open");  // a boss's treasure is among them
  player.Tap("screenButton");
  player.Tap("Collect");
  EXPECT_EQ(GetMetaGameResources(Finish(player, collected)).At(engine::MetaGameResourceType::SoftCurrency),
            player.Data().SoftCurrency().Data().Value());
}

TEST(Chests, OpenedTogetherTheyBringThePrizeThatOpeningThemHasEarned) {
  Save save;
  const platform::Guid ofChests = *platform::Guid::Parse("0677f7d6-8ef0-5a5e-aafa-fefee823ac03");
  save.AtLevel(8).Player().Achievements->GetAchievementProgressData(ofChests) = {.Id = ofChests, .CurrentProgress = 4};
  save.Player().PremiumShopData.ChestAmountByType.Set(RelicShop(save).Chests.front().ChestId, 3);
  ChestPlayer player(save);
  const Harvest& harvest = player.Get<Harvest>();
  player.Play(0);
  const platform::Task<ClientRewards> collected = harvest.Collect();
  robot::Autoplay(player).Until([&] { return collected.IsCompleted(); });
  EXPECT_EQ(harvest.Count(), 0);
}

TEST(Chests, CountWhatComesAlongOnceItIsSeen) {
  Save save;
  const platform::Guid ofChests = *platform::Guid::Parse("0677f7d6-8ef0-5a5e-aafa-fefee823ac03");
  save.AtLevel(8).Player().Achievements->GetAchievementProgressData(ofChests) = {.Id = ofChests, .CurrentLevel = 1};
  save.Player().PremiumShopData.ChestAmountByType.Set(RelicShop(save).Chests.front().ChestId, 3);
  ChestPlayer player(save);
  const auto& gems = player.Data().HardCurrency();
  const std::int64_t before = gems.Visual().Value();
  const platform::Task<ClientRewards> collected = player.Get<Harvest>().Collect();
  player.Until([&] { return player.CanTap("screenButton"); }, "the chests are shown");
  EXPECT_GT(gems.Data().Value(), before);
  EXPECT_EQ(gems.Visual().Value(), before);
  robot::Autoplay(player).Until([&] { return collected.IsCompleted(); });
  EXPECT_EQ(gems.Visual().Value(), gems.Data().Value());
}

TEST(Chests, WhatHasBeenSeenInBubblesIsNotListedAgain) {
  ChestPlayer player(Save().AtLevel(3));
  const platform::Task<bool> opened = player.Open(player.Basket());
  player.Tap("openNextButton");
  player.Until([&] { return player.CanTap("Collect"); }, "it can be left");
  EXPECT_TRUE(player.Sees("100")) << "its florins";
  EXPECT_FALSE(player.Sees("All yours!"));
  player.Tap("Collect");
  EXPECT_TRUE(Finish(player, opened));
}

TEST(Chests, ShowTheWelcomeParcelsFiveRelicsTogether) {
  Save save;
  const platform::Guid parcel = RelicShop(save).RelicChestFtueConfig.FtueChestId;
  save.Player().PremiumShopData.ChestAmountByType = {{parcel, 1}};
  ChestPlayer player(save);
  const platform::Task<bool> opened = player.Open(parcel);
  player.Tap("openNextButton");
  player.Until([&] { return player.CanTap("Collect"); }, "it can be left");
  for (const char* const relic : {"Creel", "Old Boots", "Eel Pie", "Wicker Basket", "Compost Heap"})
    EXPECT_TRUE(player.Sees(relic)) << relic;
}

TEST(Chests, TheGameMayBeClosedDuringAReveal) {
  ChestPlayer player(Save().WithGems(300));
  player.Open(player.Trunk().ChestId()).Forget();
  player.Until([&] { return player.CanTap("openNextButton"); }, "it is open");
  player.Restart();
  EXPECT_EQ(player.Data().HardCurrency().Visual().Value(), 300 - player.Trunk().Price);
  EXPECT_GT(player.Data().SoftCurrency().Visual().Value(), 0);
  player.BeGreeted();
  player.SkipToTheEnd();
  player.Tap("Collect");
  player.UntilClosed("GatchaScreen");
  player.Restart();
  player.BeGreeted();
  EXPECT_FALSE(player.IsOpen("GatchaScreen"));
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
  player.Until("The next free basket comes within a day.");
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

TEST(Chests, ANewLevelOfTheShopIsAnnouncedOnceAllIsCollected) {
  Save save;
  save.WithGems(500).Since(14).Player().PremiumShopData.XpData.Xp = 99;
  ChestPlayer player(save);
  const platform::Task<bool> opened = player.Open(player.Basket());
  player.SkipToTheEnd();
  player.Tap("gachaProgressBarController");
  player.Tap("leftButton");
  player.Until("Shop level 1");
  EXPECT_FALSE(player.CanTap("leftButton"));
  player.Tap("close");
  player.Tap("collectButton");
  player.Until("Shop level 2");
  player.Tap("Continue");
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
  player.Tap("clickArea");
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
