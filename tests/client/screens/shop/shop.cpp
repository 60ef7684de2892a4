#include "client/contracts/screens/shop.h"
#include "client/ui/rewards/reward_item_display.h"

#include <fmt/format.h>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/screens/shop/purchases.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/hero_metadata.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using sandbox::SimulatedAdverts;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

void SeeTheChestOpened(GamePlayer& player) {
  player.UntilOpen("GatchaScreen");
  robot::Autoplay(player).Until([&] { return !player.IsOpen("GatchaScreen"); });
}

struct Shop : testing::Test {
  void Enter(ShopSectionType section, std::int64_t gems = 500) {
    Player.emplace(Saved.AtLevel(4).WithGems(gems));
    GemsAtEntrance = Data().HardCurrency().Data().Value();
    Finish(*Player, ShowShopAndCloseNavBarScenes(Player->Get<ScenesController>(),
                                                 AnalyticsOffersExposureSourceType::TopBar, section));
    Player->Wait(1);
  }
  PlayerDataController& Data() { return Player->Get<PlayerDataController>(); }
  std::vector<engine::IndividualEquipmentDTO> Offers() { return Data().PremiumShopDto().Value()->IndividualEquipments; }
  void TapWare(const std::string& name) {
    Player->Tap(name);
    Player->Wait(0.5f);
  }
  void StayAwayFor(float hours) {
    Player->Pause();
    Player->Wait(hours * 3600);
    Player->Resume();
  }
  std::string NameOf(const engine::IndividualEquipmentDTO& offer) {
    return Player->Get<VarnholdResourceProvider>().GetEquipment(offer.Id)->Name();
  }
  // Returns the change of the gems in the top bar, after its counter has stopped.
  std::int64_t GemsGained() {
    Player->Wait(2);
    EXPECT_EQ(Data().HardCurrency().Visual().Value(), Data().HardCurrency().Data().Value());
    return Data().HardCurrency().Visual().Value() - GemsAtEntrance;
  }

  Save Saved;
  std::optional<GamePlayer> Player;
  std::int64_t GemsAtEntrance = 0;
};

TEST_F(Shop, ARelicIsPaidOnceAndStaysOnItsShelfAsSold) {
  Enter(ShopSectionType::PermaItems);
  const auto offer = Offers().front();
  TapWare(NameOf(offer));
  Player->Tap("close");
  TapWare(NameOf(offer));
  Player->Tap("confirmButton");
  Player->Until("Sold");
  // The relic flies to its tab although that is hidden.
  Player->Until([] { return !platform::Node::World().GetAllInChildren<RewardItemDisplay>().empty(); }, "it flies off");
  EXPECT_FALSE(Player->CanTap(NameOf(offer)));
  EXPECT_FALSE(Finish(*Player, Player->Get<ShopPurchases>().BuyEquipment(offer)));

  EXPECT_EQ(GemsGained(), -offer.hardCurrencyPrice);
  EXPECT_TRUE(Player->Get<IEquipmentContext>().Owned().Find(offer.Id));
  EXPECT_THAT(EventsSent(*Player, "buy_equipment"),
              ElementsAre(HasSubstr("GemCost=" + std::to_string(offer.hardCurrencyPrice))));
}

TEST_F(Shop, BoughtCopiesFillTheRelicsBar) {
  Saved.OwningEveryRelic();
  Enter(ShopSectionType::PermaItems);
  const auto offer = Offers().front();
  const auto relic = Player->Get<IEquipmentContext>().Owned().At(offer.Id);
  const auto bar = [&](std::int64_t gain) {
    return fmt::format("{}/{}", relic->ReplicasAmount() + gain, relic->LevelUpCost()->ReplicaAmountCost);
  };
  TapWare(NameOf(offer));
  EXPECT_TRUE(Player->Sees(bar(0)));
  Player->Tap("confirmButton");
  Player->Until(bar(offer.ReplicasReward));
}

TEST_F(Shop, MidnightBringsNewRelicsAndAnOpenQuestionBuysNoneOfThem) {
  Enter(ShopSectionType::PermaItems);
  const auto offer = Offers().front();
  TapWare(NameOf(offer));
  const auto day = [&] { return Data().PremiumShopDto().Value()->LastIndividualEquipmentsRefreshDate; };
  // The shop may offer the same relic again by chance.
  for (int nights = 0; std::ranges::count(Offers(), offer.Id, &engine::IndividualEquipmentDTO::Id) > 0; ++nights) {
    ASSERT_LT(nights, 9);
    const auto before = day();
    StayAwayFor(24);
    Player->Until([&] { return day() > before; }, "midnight");
  }

  Player->Tap("confirmButton");
  EXPECT_EQ(GemsGained(), 0);
}

TEST_F(Shop, ARelicThatOnlyTheShelfStillOffersIsNotAskedFor) {
  Enter(ShopSectionType::PermaItems);
  TapWare(NameOf(Offers().front()));
  Player->Get<EngineHost>().Store().GetPlayerState()->PremiumShopData.IndividualEquipments.Clear();
  Player->Tap("confirmButton");
  EXPECT_EQ(GemsGained(), 0);
}

TEST_F(Shop, AnAdvertDrawsOtherRelicsOnceADay) {
  Enter(ShopSectionType::PermaItems);
  Player->Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Watch};
  Player->Tap("rerollItems");
  Player->Until("Not available");
  EXPECT_FALSE(Player->CanTap("rerollItems"));
  for (const auto& offer : Offers()) EXPECT_TRUE(Player->Sees(NameOf(offer)));
}

TEST_F(Shop, NoAdvertIsAskedOfAPlayerForWhomNoRelicIsLeft) {
  Enter(ShopSectionType::PermaItems);
  Player->Until([&] { return Player->CanTap("rerollItems"); }, "an advert is ready");
  Player->Get<EngineHost>().Store().GetPlayerState()->PremiumShopData.IndividualEquipments.Clear();
  Finish(*Player, Player->Get<ShopPurchases>().RefreshPlayerData());
  EXPECT_FALSE(Player->CanTap("rerollItems"));
}

TEST_F(Shop, FlorinsThatCostMoreThanThePlayerHasLeadThroughTheStore) {
  Enter(ShopSectionType::Soft, /*gems=*/0);
  const std::int64_t florins = Data().SoftCurrency().Data().Value();
  TapWare("Barrel of Florins");
  Player->Tap("confirmButton");
  Player->Tap("Buy");
  Player->Until([&] { return Data().SoftCurrency().Visual().Value() == florins + 11'000; }, "the florins are there");
  EXPECT_EQ(GemsGained(), 550 - 500);
  EXPECT_THAT(EventsSent(*Player, "buy_coins"), SizeIs(1));
}

TEST_F(Shop, AnOfferPaidWithGemsThatThePlayerHadIsNoStoreSuccess) {
  Enter(ShopSectionType::Soft);
  TapWare("Barrel of Florins");
  Player->Tap("confirmButton");
  const auto& florins = Data().SoftCurrency();
  const std::int64_t before = florins.Visual().Value();
  Player->Until([&] { return !EventsSent(*Player, "buy_coins").empty(); }, "the florins are bought");
  EXPECT_EQ(florins.Visual().Value(), before) << "they are still flying";
  Player->Wait(2);
  EXPECT_EQ(florins.Visual().Value(), before + 11'000);
  EXPECT_THAT(Journalled(*Player, {"offers_exposure", "SoftCurrency"}), testing::IsEmpty());
}

TEST_F(Shop, GemsArriveAlsoWhenTheShopHasClosedDuringTheAdvert) {
  Enter(ShopSectionType::Gems);
  Player->Tap("Ferryman's Tip");
  Finish(*Player, Player->Get<ScenesController>().UnloadScene(SceneConsts::Shop));
  Player->Wait(SimulatedAdverts::Seconds + 1);
  EXPECT_EQ(GemsGained(), 10);
}

TEST_F(Shop, FreeGemsComeBackAfterTheirWaitAndGoWhenTheClockIsSetBack) {
  Enter(ShopSectionType::Gems);
  Player->Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Watch};
  TapWare("Ferryman's Tip");
  Player->Until("01:59:55");
  EXPECT_FALSE(Player->CanTap("Ferryman's Tip"));
  StayAwayFor(2);
  Player->Until([&] { return Player->CanTap("Ferryman's Tip"); }, "the gems are free again");
  Player->Skip(-24);
  Player->Until([&] { return !Player->CanTap("Ferryman's Tip"); }, "the engine would refuse them");
}

TEST_F(Shop, AChestForGemsIsAskedForAndOneThatIsOwnedOpensAtOnce) {
  const auto& chests = Saved.Get<engine::GameMetadataController>().GameConfig().PremiumShopConfig->RelicShopConfig;
  // The player owns no other chests, because the parcel replaces a similar chest only if the player doesn't own that.
  Saved.AtLevel(4).Player().PremiumShopData.ChestAmountByType = {};
  Saved.Player().PremiumShopData.ChestAmountByType.Set(chests->RelicChestFtueConfig.FtueChestId, 1);
  Enter(ShopSectionType::Chests);
  EXPECT_FALSE(Player->Sees("Ferry Trunk"));
  Player->Tap("Welcome Parcel");
  SeeTheChestOpened(*Player);
  EXPECT_EQ(GemsGained(), 0);

  TapWare("Peat Box");
  Player->Tap("confirmButton");
  SeeTheChestOpened(*Player);
  EXPECT_EQ(GemsGained(), -35);
}

TEST_F(Shop, HasAPlaceForAHerosChestThatHasYetToBeOpened) {
  const platform::Guid gift =
      *Saved.Get<engine::GameMetadataController>().GetHeroByType(engine::HeroType::Knight)->UnlockChestId;
  Saved.AtLevel(4).Player().PremiumShopData.ChestAmountByType.Set(gift, 1);
  Enter(ShopSectionType::Chests);
  Player->Tap("Knight's Chest");
  SeeTheChestOpened(*Player);
  EXPECT_FALSE(Player->Sees("Knight's Chest"));
}

TEST_F(Shop, TheFirstChestOpensWhicheverIsTappedInTheChestsLesson) {
  const auto& config = Saved.Get<engine::GameMetadataController>().GameConfig().PremiumShopConfig->RelicShopConfig;
  const platform::Guid first = config->RelicChestFtueConfig.FtueChestId, trunk = config->Chests[0].ChestId;
  Saved.AtLevel(4).Player().PremiumShopData.ChestAmountByType = {{first, 1}, {trunk, 1}};
  Enter(ShopSectionType::Chests);
  Player->Get<TutorialGlobalData>().SetFeatureState(TutorialFeatureType::ShowChest, 30);
  Player->Tap("Ferry Trunk");
  SeeTheChestOpened(*Player);
  EXPECT_EQ(ChestsInStock(Data(), first), 0);
  EXPECT_EQ(ChestsInStock(Data(), trunk), 1);

  Player->ExpectError("GenericCrashlyticsException: FTUE chest not found in inventory");
  Player->Tap("Ferry Trunk");
  SeeTheChestOpened(*Player);
  EXPECT_EQ(ChestsInStock(Data(), trunk), 0);
}

TEST_F(Shop, OnlyTheFirstFreeChestOfAllNeedsNoAdvert) {
  Enter(ShopSectionType::Chests);
  for (const std::size_t adverts : {0, 1, 1}) {
    Player->Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Watch};
    Player->Until([&] { return Player->CanTap("Reed Basket"); }, "a free chest waits");
    Player->Tap("Reed Basket");
    Player->Tap("confirmButton");
    SeeTheChestOpened(*Player);
    if (adverts == 0) Player->Tap("declineButton");  // refuses a reminder of the next free chest
    EXPECT_THAT(Player->Get<SimulatedAdverts>().Script, SizeIs(1 - adverts));
    StayAwayFor(24);
  }
  Player->Until([&] { return Player->CanTap("Reed Basket"); }, "a free chest waits");
  const auto icon = platform::Node::World().Find("freeChest")->Find("buy")->Find("icon");
  EXPECT_TRUE(icon->IsActiveSelf());
  Player->Tap("Reed Basket");
  Player->Until("One for each advert");
  Player->Get<sandbox::SimulatedStore>().Script = {sandbox::SimulatedStore::Outcome::Buy};
  Finish(*Player, Player->Get<IAPManager>().Purchase("com.tarnzel.quillmere.ferry_pass"));
  Player->Until("Waiting for you");
  EXPECT_FALSE(icon->IsActiveSelf());
}

TEST_F(Shop, OnlyAPackThatIsPaidForBringsGems) {
  Enter(ShopSectionType::Gems);
  Player->Tap("$4.99");
  Player->Tap("Cancel");
  EXPECT_EQ(GemsGained(), 0);
  Player->Tap("$4.99");
  Player->Tap("Buy");
  EXPECT_EQ(GemsGained(), 550);
}

TEST(ShopTab, OpensAStoreThatHasFailedAtTheStart) {
  Save save;
  platform::Game game = StartingFrom(save.AtLevel(4));
  game.Start = [start = game.Start](const platform::Launch& launch) {
    start(launch);
    platform::TheScenes().Global().Get<sandbox::SimulatedStore>().FailsToInitialize = true;
  };
  robot::Options options;
  options.ExpectedErrors.push_back("GenericCrashlyticsException: Had internet but shop init failed");
  GamePlayer player(game, options);
  player.Get<sandbox::SimulatedStore>().FailsToInitialize = false;
  player.OpenTab("Shop");
  player.Wait(1);
  EXPECT_TRUE(player.Get<IAPManager>().CanPurchase().Value());
}

TEST(Newcomer, EarnsRelicsUpgradesOneAndMeetsThemInARun) {
  GamePlayer player(Save().AtLevel(1));
  robot::Autoplay autoplay(player);
  autoplay.Spins(0);
  const IEquipmentContext& relics = player.Get<IEquipmentContext>();
  const auto open = [&](std::string_view chest) {
    player.Tap(chest);
    player.Wait(1);
    if (!player.IsOpen("GatchaScreen")) player.Tap("confirmButton");  // this chest has to be bought
    SeeTheChestOpened(player);
  };

  player.Tap("Shop");
  open("Reed Basket");
  player.Tap("declineButton");  // refuses a reminder of the next free chest
  player.Tap("toGems");
  player.Tap("Bowl of Gems");
  player.Tap("Buy");
  player.Tap("toChests");
  while (relics.TotalUpgradeableEquipmentAmount().Value() == 0 || relics.Owned().Count() < 3) open("Ferry Trunk");
  player.Tap("returnBackButton");
  player.UntilOpen("Picker");  // the run offers the new relics, which would close a relic's page

  player.OpenTab("Relics");
  player.Tap("All Heroes");
  const auto ready =
      std::ranges::find_if(relics.Owned(), [](const auto& relic) { return IsUpgradable(*relic.second); });
  player.Tap(ready->second->Asset.FileStem());
  player.Tap("upgradeButton");
  player.Until("Lv 2");
  player.Tap("close");

  autoplay.Until([&] { return GameDataController::IsInGame() && player.Get<SpinContext>().Equipments().Count() > 0; });
}

}  // namespace
}  // namespace client
