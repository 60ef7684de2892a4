/*
 * Checks what the premium shop shows a player: bundles with their prices, free chests, the piggy
 * bank and single relics. Each test changes the content or the player's shop data and then calls
 * View, which maps the current state anew.
 */
#include "engine/dto/premium_shop_dto.h"

#include "engine/config/rewards/atomic_rewards.h"
#include "engine/config/shop/bundles.h"
#include "tests/support/relic_bench.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;

struct ShopView : testing::Test, RelicBench {
  PremiumShopDTO View() { return PremiumShopDTO::Create(Data, Get<GameMetadataController>(), Context()); }

  // Refers to the player's own data, so changes made through it are what View maps.
  PlayerPremiumShopData& Data = Player.PremiumShopData;
};

TEST_F(ShopView, BundlesCostGemsOrNameTheirProduct) {
  const auto forGems = Make<PremiumShopHardCurrencyBundleMetadata>();
  forGems->Id = Guid::New();
  forGems->Price = 60;
  const auto offer = Make<PremiumShopSpecialOfferIAPBundleMetadata>();
  offer->StoreId.Id = "kit";
  // Both bundles can share one reward, since the test looks at nothing but their number.
  forGems->RewardsContainer = offer->RewardsContainer = Make<RemoveRewardAdsLogic>();
  Content.ShopBundles = {forGems, offer};
  Load();

  using testing::FieldsAre, testing::SizeIs;
  EXPECT_THAT(View().BundleDtos, testing::ElementsAre(FieldsAre(forGems->Id, 60, std::nullopt, SizeIs(1)),
                                                      FieldsAre(offer->Id, 0, "kit", SizeIs(1))));
}

TEST_F(ShopView, ShowsFreeChestsAndThePiggyBankOnceThereAreAny) {
  // A chest with another id than the shop's free one isn't counted, however many the player has.
  Data.IncreaseChestAmount(Guid::New(), 5);
  EXPECT_EQ(View().FreeChestsAmount, 0);
  EXPECT_FALSE(View().PiggyBank);

  Configure(&GameConfigMetadata::PiggyBankConfig).SavingLimit = 300;
  Data.IncreaseChestAmount(RelicShop->FreeRelicChestConfig.ChestId, 2);
  Data.PiggyBank = {PiggyBankInstance{40}, Clock.Now};
  EXPECT_EQ(View().FreeChestsAmount, 2);
  EXPECT_THAT(View().PiggyBank, testing::Optional(testing::FieldsAre(40, 300, Clock.Now)));
}

TEST_F(ShopView, OffersRelicsAtThePlayersLevelAndLeavesOutThoseThatContentHasLost) {
  RelicShop->DirectPurchaseConfig.RelicAmountMultiplier.Set(RarityType::Common, {1});
  const Guid owned = AddRelic(HeroType::Knight).Id, unowned = AddRelic(HeroType::Knight).Id;
  Own(owned, 1);
  // The id in the middle belongs to no relic. It is left out without an error, and the other two
  // keep their order.
  Data.IndividualEquipments = {owned, Guid::New(), unowned};

  using testing::_, testing::FieldsAre;
  EXPECT_THAT(View().IndividualEquipments, testing::ElementsAre(FieldsAre(owned, _, 10), FieldsAre(unowned, _, 3)));
}

}  // namespace

}  // namespace engine
