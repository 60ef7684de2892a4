/*
 * Buys, receives and opens relic chests, and checks prices, contents, shop levels and the free
 * chest. The fixture puts its own copy of the relic shop into the config and then enters, so a
 * test can change prices or waiting times through RelicShop. A chest that is bought is opened at
 * once, while a received one goes into the player's stock until a request opens it. ReceiveAndOpen
 * joins those two steps for tests that care only about the opening.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/rewards/reward_dto.h"
#include "tests/support/lobby_bench.h"

namespace engine {

namespace {

using platform::Guid;
using platform::TimeSpan;
using testing::IsEmpty;
using enum ResponseResultType;

struct Chests : testing::Test, LobbyBench {
  Chests() {
    // The shop now uses the copy, so later changes through RelicShop reach it.
    Shop.RelicShopConfig = RelicShop;
    RelicShop->Chests[0].Price.Prices = {100, 150, 200};
    RelicShop->Chests[0].Price.InfiniteEscalation = false;
    Enter(0);
  }

  platform::Ref<OpenEquipmentChestResponse> ReceiveAndOpen(const Guid& chest) {
    (*this)(Api.ClientTrustAddChestRewards({{{chest, 1}}}));
    return (*this)(Api.OpenEquipmentChest({chest}));
  }
  // A chest that the player never had has no amount, which counts as 0.
  std::int64_t Stock(const Guid& chest) { return Player().PremiumShopData.GetAmountOfChest(chest).value_or(0); }

  // The order of these members matters. The copy is made from Shop, and the ids are read from the
  // copy.
  PremiumShopConfig& Shop = Configure(&GameConfigMetadata::PremiumShopConfig);
  const platform::Ref<RelicShopConfig> RelicShop = platform::Make<RelicShopConfig>(*Shop.RelicShopConfig);
  const Guid ForSale = RelicShop->Chests[0].ChestId;
  const Guid OfHeroes = RelicShop->Chests[1].ChestId;
  const Guid Free = RelicShop->FreeRelicChestConfig.ChestId;
};

TEST_F(Chests, GetDearerInSuccessionUntilTheFirstPriceIsPaidAgain) {
  // The four purchases cost 100 + 150 + 200 + 100 = 550, and the one after them 120.
  AddGems(670);
  // Each pair holds the price paid and the next price in the reply. After the last price there is
  // none, and then the row starts again.
  const std::pair<int, std::optional<int>> purchases[] = {{100, 150}, {150, 200}, {200, {}}, {100, 150}};
  for (const auto& [price, next] : purchases) {
    const auto bought = (*this)(Api.BuyEquipmentChest({ForSale, price}));
    EXPECT_EQ(bought->NextPrice, next);
    EXPECT_THAT(bought->Rewards, testing::Not(IsEmpty()));
  }
  EXPECT_EQ(Stock(ForSale), 0);

  const std::int64_t before = Gems();
  // The next price would be 150. The difference is logged, but the purchase goes through at the
  // 120 that the client expected.
  const auto bought = (*this)(Api.BuyEquipmentChest({ForSale, 120}));
  EXPECT_THAT(TakeProblems(), Logged("discountedPrice: 150 \nDefaultPrice: 100 \nClientExpectedPrice: 120 \n"));
  std::int64_t found = 0;
  // Chests can hold gems themselves, so these are counted before the balance is compared.
  for (const auto& reward : bought->Rewards) found += reward->Type() == RewardType::HardCurrency ? reward->Amount() : 0;
  EXPECT_EQ(Gems(), before - 120 + found);
}

TEST_F(Chests, AreRefusedWhereTheyCannotBeHad) {
  AddGems(99);
  const Guid unknown = Guid::New();
  EXPECT_THAT(ExpectRefused(NotEnoughCurrency, [&] { return Api.BuyEquipmentChest({ForSale, 100}); }), IsEmpty());
  // The player has more than -1 gems and is refused all the same, so a negative price cannot pay
  // out.
  EXPECT_THAT(ExpectRefused(NotEnoughCurrency, [&] { return Api.BuyEquipmentChest({ForSale, -1}); }),
              Logged("Mismatch"));
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.BuyEquipmentChest({Free, 1}); }), Logged("not found in shop"));
  // Without one in stock the refusal logs nothing. Once one is received below, the shop is
  // searched for it and the failure is logged.
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.OpenEquipmentChest({unknown}); }), IsEmpty());

  (*this)(Api.ClientTrustAddChestRewards({{{unknown, 1}, {ForSale, -1}}}));
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.OpenEquipmentChest({unknown}); }), Logged("not found in shop"));
  // Receiving an amount of -1 leaves nothing that could be opened.
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.OpenEquipmentChest({ForSale}); }), IsEmpty());
}

TEST_F(Chests, PayWhatTheyShowAndOnlyRelicsThatThePlayerCanUse) {
  std::int64_t coins = 0;
  std::map<Guid, std::int64_t> replicas;
  for (int i = 0; i < 20; ++i) {
    // Ten chests of each kind, in turn.
    const auto opened = ReceiveAndOpen(i % 2 ? ForSale : OfHeroes);
    for (const auto& reward : opened->Rewards) {
      if (reward->Type() == RewardType::SoftCurrency) coins += reward->Amount();
      if (const auto relic = platform::As<ExtendedRewardDTO<RelicInstanceRewardData>>(reward)) {
        // The same relic can come out of several chests, so its replicas are added up by id.
        replicas[relic->ExtendedData.TypeId] += relic->Amount();
      }
    }
  }
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.OpenEquipmentChest({ForSale}); }), IsEmpty());
  EXPECT_GT(coins, 0);
  EXPECT_EQ(Coins(), coins);
  // The player started without relics, so one that no reply showed would make this count too high.
  EXPECT_EQ(Player().RelicData.Relics.Count(), replicas.size());
  for (const auto& [id, amount] : replicas) {
    EXPECT_EQ(Player().RelicData.Relics.At(id).ReplicasAmount, amount);
    const RelicEntityMetadata& relic = *Get<GameMetadataController>().GetRelicById(id);
    EXPECT_TRUE(relic.AppearsInPicker);
    // A relic that names no hero passes too, because value_or puts the starting hero in its place.
    EXPECT_EQ(relic.HeroType.value_or(HeroType::StartingHero), HeroType::StartingHero);
  }
  EXPECT_EQ(Player().Progress.StatisticsTracker.GetTotalAmountOfChestOpened(), 20);
}

TEST_F(Chests, RaiseTheShopAsFarAsItHasLevels) {
  // The numbers below hold only if each chest gives 20.
  ASSERT_EQ(Get<GameMetadataController>().GetRelicChestById(ForSale)->XpForOpening, 20);
  // The first 20 pay for both levels and leave 20 - 5 - 12 = 3. With no third level to buy, the
  // next 20 just add up to 23.
  Shop.XpToLevelUp = {5, 12};
  for (const int xp : {3, 23}) {
    ReceiveAndOpen(ForSale);
    EXPECT_EQ(Player().PremiumShopData.XpData.Level, 2);
    EXPECT_EQ(Player().PremiumShopData.XpData.Xp, xp);
  }
}

TEST_F(Chests, ComeFreeOneAtATimeUntilTheStockIsFull) {
  RelicShop->FreeRelicChestConfig.CoolDown = TimeSpan::FromHours(4);
  (*this)(Api.OpenEquipmentChest({Free}));
  // The stock has room for 2 chests.
  for (const auto [hours, stock] : {std::pair(9, 1), {2, 1}, {1, 2}, {9, 2}}) {
    // Read before the wait, so that each chest that arrives can be matched with one notification.
    // At 9 hours the marks at 4 and 8 have passed, but only one chest comes. 11 hours adds none,
    // 12 brings the second, and at 21 the stock is still full.
    const std::int64_t before = Stock(Free);
    const auto response = Wait(TimeSpan::FromHours(hours));
    EXPECT_EQ(Stock(Free), stock);
    EXPECT_EQ(std::ssize(NotificationsOf<NewFreeChestNotification>(*response)), stock - before);
  }
}

TEST_F(Chests, TheWelcomeChestMakesOneLevelFreeIfItIsTheFirstOfAll) {
  const RelicChestFtueConfig& welcome = RelicShop->RelicChestFtueConfig;
  const auto first = ReceiveAndOpen(welcome.FtueChestId);
  const auto told = NotificationsOf<FirstPermaItemChestOpened>(*first);
  // Stops the test here if nothing was told, because the next line reads the first entry.
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(told[0]->FreePermaItemUpgradeGuid, welcome.FreeUpgradeItemId);

  const std::int64_t coins = Coins();
  EXPECT_EQ((*this)(Api.LevelUpEquipment({welcome.FreeUpgradeItemId}))->Result, Ok);
  EXPECT_EQ(Coins(), coins);
  // This is no longer the first chest of all, so it brings no free level and the next one has to
  // be paid for.
  ReceiveAndOpen(welcome.FtueChestId);
  ExpectRefused(NotEnoughCurrency, [&] { return Api.LevelUpEquipment({welcome.FreeUpgradeItemId}); });
}

}  // namespace

}  // namespace engine
