/*
 * Checks the requests that level up, switch, sell and refresh equipment, which here means the
 * relics that a player keeps between runs. Own writes the player's record of a relic, and Hold
 * puts a relic with the same id into the active run. A request changes the record and has to carry
 * the change into the runs that hold the relic. The store of the fixture notes each run written,
 * so the tests can also see that the change was saved.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/model/data_access/memory_data_access.h"
#include "tests/support/lobby_bench.h"

namespace engine {

namespace {

using platform::Guid;
using testing::IsEmpty;
using enum ResponseResultType;

// Remembers which runs were stored, because only stored changes are still there after a restart.
struct RunStoringSpy final : MemoryDataAccess {
  using MemoryDataAccess::MemoryDataAccess;

  void SetGameState(platform::Ref<Game> game) override {
    // The id is read first, because the next line moves the game away.
    Stored.push_back(game->RunId);
    MemoryDataAccess::SetGameState(std::move(game));
  }

  // A run stored twice appears twice, so the size counts writes and not runs.
  std::vector<Guid> Stored;
};

struct Equipment : testing::Test, LobbyBench {
  Equipment() {
    // Registered before Enter, so that the player's requests already use this store.
    Services.Container().RegisterInstance<IGameDataAccess>(Store);
    Enter();
  }

  // Replaces an earlier record as a whole, so the level starts again from 0.
  PlayerRelicData& Own(const Guid& id, std::int64_t replicas) {
    Player().RelicData.Relics.Set(id, {.TypeId = id, .ReplicasAmount = replicas});
    return Player().RelicData.Relics.At(id);
  }
  Relic& Hold(const Guid& id) {
    // The relic lives behind its own pointer, so the returned reference stays good when the list
    // grows.
    Relic& relic = *Game().Inventory.Relics().emplace_back(platform::Make<Relic>(RelicMetadataReferences(id)));
    relic.InstanceId = Game().Inventory.GenerateNextInstanceId();
    return relic;
  }

  RunStoringSpy Store{Clock, Get<GameMetadataController>()};
};

TEST_F(Equipment, ALevelTakesBothReplicasAndCoinsOrNeither) {
  const Guid id = IdOf("Bookmark");  // its first level costs 3 replicas and 120 coins
  const auto levelUp = [&] { return Api.LevelUpEquipment({id}); };
  EXPECT_THAT(ExpectRefused(Fail, levelUp), Logged("can't find Equipment InstanceId"));
  // First one coin is missing, then one replica. The zeros checked after the success show that
  // neither refusal took anything.
  AddCoins(119);
  Own(id, 3);
  ExpectRefused(NotEnoughCurrency, levelUp);
  AddCoins(1);
  Own(id, 2);
  ExpectRefused(NotEnoughCurrency, levelUp);

  PlayerRelicData& relic = Own(id, 3);
  EXPECT_EQ((*this)(levelUp())->Result, Ok);
  EXPECT_EQ(std::tuple(relic.Level, relic.ReplicasAmount, Coins()), std::tuple(1, 0, 0));

  AddCoins(100'000);
  // Replicas and coins are plentiful, so only the highest level can be the reason.
  Own(id, 1000).Level = 4;
  EXPECT_THAT(ExpectRefused(Fail, levelUp), Logged("is level 4, and max level for rarity Common is 4"));
}

TEST_F(Equipment, ALevelThatChangesTheRunIsStoredWithIt) {
  const Guid id = IdOf("Oath Ring");  // which counts more in each stage, by its level
  StartRun();
  AddCoins(100'000);
  Own(id, 100);
  // The ring counts by stages, so one completed stage gives the new level something to change.
  Game().GameSessionData.StagesCompleted = 1;
  const Relic& ring = Hold(id);
  const std::int32_t before = ring.Counter();
  Store.Stored.clear();
  (*this)(Api.LevelUpEquipment({id}));
  EXPECT_GT(ring.Counter(), before);
  EXPECT_THAT(Store.Stored, testing::Contains(Game().RunId));
}

TEST_F(Equipment, IsSwitchedInEveryRunThatHoldsItAndEachIsStored) {
  const Guid id = IdOf("Creel");
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.ChangeEquipmentState({id}); }), Logged("on the player"));
  StartRun(HeroType::Knight);
  const Relic& inOtherRun = Hold(id);
  // The second run becomes the active one, while the first keeps its relic and has to be switched
  // as well.
  StartRun();
  const Relic& inActiveRun = Hold(id);
  const PlayerRelicData& owned = Own(id, 1);

  // A relic starts in effect, so the first request turns it off and the second turns it on again.
  for (const bool isOn : {false, true}) {
    Store.Stored.clear();
    EXPECT_TRUE((*this)(Api.ChangeEquipmentState({id}))->GameDto);
    EXPECT_THAT((std::vector{owned.IsInEffect, inOtherRun.InEffect, inActiveRun.InEffect}), testing::Each(isOn));
    EXPECT_EQ(Store.Stored.size(), 2u);
  }
}

TEST_F(Equipment, AnOfferIsSoldOnceAtThePriceOfTheLevelOwned) {
  const Guid id = IdOf("Bookmark");
  const auto buy = [&] { return Api.BuyIndividualEquipment({id}); };
  // 3 replicas cost 2 gems each, and a new relic costs 5 more. The price is rounded up to a multiple of 5.
  Player().PremiumShopData.IndividualEquipments = {id};
  // 3 * 2 + 5 = 11, which is rounded up to 15, so 14 gems are one too few.
  AddGems(14);
  ExpectRefused(NotEnoughCurrency, buy);
  AddGems(1);
  EXPECT_EQ((*this)(buy())->Result, Ok);
  EXPECT_EQ(Gems(), 0);
  EXPECT_EQ(Player().RelicData.Relics.At(id).ReplicasAmount, 3);
  EXPECT_TRUE(Player().PremiumShopData.BoughtIndividualEquipments.Contains(id));

  AddGems(100);
  // There are gems enough for another, so it is refused because the offer is sold.
  EXPECT_THAT(ExpectRefused(Fail, buy), IsEmpty());

  // Three quarters of 5 replicas, with a tenth off.
  Player().PremiumShopData.IndividualEquipments = {id};
  Own(id, 0).Level = 1;
  (*this)(buy());
  EXPECT_EQ(Gems(), 90);
  // Three quarters of 5 is 3.75, which is cut to 3. The price came to 10 of the 100 gems.
  EXPECT_EQ(Player().RelicData.Relics.At(id).ReplicasAmount, 3);
}

TEST_F(Equipment, OtherOffersCanBeAskedForOnceADay) {
  const auto refresh = [&] { return Api.RefreshIndividualEquipmentsInShop({}); };
  for (int day = 0; day < 2; ++day) {
    // A copy, so it still holds the old offers after the refresh.
    const auto before = Player().PremiumShopData.IndividualEquipments;
    EXPECT_EQ((*this)(refresh())->Result, Ok);
    EXPECT_NE(Player().PremiumShopData.IndividualEquipments, before);
    EXPECT_THAT(ExpectRefused(Fail, refresh), IsEmpty());
    Wait(platform::TimeSpan::FromDays(1));
  }
}

}  // namespace

}  // namespace engine
