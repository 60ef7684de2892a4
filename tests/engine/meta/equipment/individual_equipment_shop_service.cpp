/*
 * Fills the shop's offers of single relics from a small, fully known set of content, and checks
 * when they are drawn again. The first test forces a refresh, the second lets handled commands
 * trigger it while the clock moves.
 */
#include "engine/meta/equipment/individual_equipment_shop_service.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/dto/responses/response.h"
#include "engine/model/notifications/equipment.h"
#include "tests/support/game_bench.h"

namespace engine {

TEST(SingleRelicOffers, PreferWhatIsMissingAndFallToLowerRarities) {
  using enum RarityType;
  GameBench bench;
  const auto shop = platform::Make<RelicShopConfig>();
  shop->AmountOfHeroRelics = 2;
  shop->AmountOfGenericRelics = 3;
  // Both kinds of offer always start from Epic, so a relic of another rarity can only come from
  // the fallback.
  shop->HeroRelicRarityChances =
      shop->GenericRelicRarityChances = {platform::Make<WeightedChance<RarityType>>(1, Epic)};
  bench.Configure(&GameConfigMetadata::PremiumShopConfig).RelicShopConfig = shop;

  bench.Content.Relics.clear();
  const auto define = [&](RarityType rarity, std::optional<HeroType> hero, std::optional<int> ownedAtLevel) {
    RelicEntityMetadata& relic = *bench.Content.Relics.emplace_back(platform::Make<RelicEntityMetadata>());
    relic.Id = platform::Guid::New();
    relic.Rarity = rarity;
    relic.HeroType = hero;
    if (ownedAtLevel) bench.Player.RelicData.Relics.Set(relic.Id, {.TypeId = relic.Id, .Level = *ownedAtLevel});
    return relic.Id;
  };
  const auto owned = define(Epic, {}, 3);
  const auto missing = define(Epic, {}, {});
  const auto common = define(Common, {}, {});
  const auto ofHero = define(Rare, HeroType::StartingHero, {});
  define(Epic, {}, 4);                 // at its highest level
  define(Epic, HeroType::Knight, {});  // a locked hero
  define(Legendary, HeroType::StartingHero, {});
  bench.Load();

  bench.Get<IndividualEquipmentShopService>().ForceRefreshEquipmentsInShop(bench.Player);
  // For the generic offers, the missing Epic comes before the owned one, and the third falls to
  // Common. The first hero offer falls from Epic to Rare. The second finds nothing down to Common,
  // which gives the warning and leaves four offers out of five. Legendary is never reached, as the
  // search only goes down.
  EXPECT_EQ(bench.Player.PremiumShopData.IndividualEquipments, platform::OrderedSet({ofHero, missing, owned, common}));
  EXPECT_THAT(bench.Debug.Messages, testing::ElementsAre("Warning: No equipment found for rarity: Common"));
}

TEST(SingleRelicOffers, AreDrawnOnceADayAndNotAgainWhenTheClockGoesBack) {
  GameBench bench;
  // The hours add up to 0, 11, 12, 11 and 13 after the start, and the new day begins between 11
  // and 12. Notifications accumulate over the loop, so a count that stays at 2 means no new draw.
  for (const auto [hoursLater, draws] : {std::pair(0, 1u), {11, 1u}, {1, 2u}, {-1, 2u}, {2, 2u}}) {
    bench.Clock.Now += platform::TimeSpan::FromHours(hoursLater);
    bench.Send<CommandHandledSignal>(BaseNonGameResponse());
    EXPECT_EQ(bench.NotificationsOf<NewIndividualEquipmentsAvailableInShopNotification>().size(), draws);
  }
}

}  // namespace engine
