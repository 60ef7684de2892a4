/*
 * Checks which relics the service picks from a pool, given rarity, ownership, hero and player
 * level. The fixture adds relics to the content and to Pool together, and Outcomes repeats a pick
 * until its possible results have shown themselves. Expectations are therefore about whole sets of
 * results and need no scripted chance.
 */
#include "engine/meta/equipment/relic_service.h"

#include "engine/config/worlds/hero_metadata.h"
#include "tests/support/relic_bench.h"

namespace engine {

namespace {

using platform::Guid;
using testing::UnorderedElementsAre;
using enum HeroType;
using enum RarityType;

struct RelicPicks : testing::Test, RelicBench {
  RelicPicks() {
    RelicShop->HeroTypeChances = {platform::Make<WeightedChance<HeroType>>(1, StartingHero),
                                  platform::Make<WeightedChance<HeroType>>(1, Knight)};
    for (auto& hero : Content.Heroes) {
      const auto copy = platform::Make<HeroMetadata>(*hero);
      // At level 0 only StartingHero is unlocked. The change goes into a copy, so the original
      // metadata stays as it was.
      copy->PlayerLevelToUnlock = hero->HeroType == StartingHero ? 0 : 5;
      hero = copy;
    }
  }

  Guid Add(std::optional<HeroType> hero, RarityType rarity) {
    const Guid id = AddRelic(hero, rarity).Id;
    Pool.Add(id);
    return id;
  }

  // All different results of many picks.
  std::vector<Guid> Outcomes(RarityType rarity, bool isNewItem, bool isGeneric = false) {
    platform::OrderedSet<Guid> picked;
    // With three equally likely relics, the chance that 50 picks miss one is about 5 in a billion.
    // A failed pick shows up as an empty id.
    for (int i = 0; i < 50; ++i) {
      picked.Add(Get<IRelicService>().TryPickRelic(Player, Pool, rarity, isNewItem, {StartingHero, Knight}, isGeneric));
    }
    return {picked.begin(), picked.end()};
  }

  platform::OrderedSet<Guid> Pool;
};

TEST_F(RelicPicks, PreferNewRelicsWhenAskedToThenUpgradableOnesThenAnyOwned) {
  const Guid a = Add(StartingHero, Epic), b = Add(StartingHero, Epic), c = Add(StartingHero, Epic);
  EXPECT_THAT(Outcomes(Epic, false), UnorderedElementsAre(a, b, c));
  Own(a, 3);
  // Without the wish for a new item, an owned relic beats the two that are missing.
  EXPECT_THAT(Outcomes(Epic, false), UnorderedElementsAre(a));
  Own(b, 2);
  // Level 2 is preferred to level 3, so b now displaces a.
  EXPECT_THAT(Outcomes(Epic, false), UnorderedElementsAre(b));
  EXPECT_THAT(Outcomes(Epic, true), UnorderedElementsAre(c));
  Own(c, 3);
  // Nothing is new any more, so the wish for a new item falls back to the upgradable b.
  EXPECT_THAT(Outcomes(Epic, true), UnorderedElementsAre(b));
}

TEST_F(RelicPicks, ComeFromHeroesThatAreAvailableAndUnlocked) {
  const Guid scribes = Add(StartingHero, Rare), knights = Add(Knight, Rare), generic = Add({}, Rare);
  // This hero is not among those passed to the pick, so the relic must not appear at either level.
  Add(CrimeWorld, Rare);
  EXPECT_THAT(Outcomes(Rare, true), UnorderedElementsAre(scribes));
  Player.Progress.XpData.Level = 5;
  EXPECT_THAT(Outcomes(Rare, true), UnorderedElementsAre(scribes, knights));
  EXPECT_THAT(Outcomes(Rare, true, true), UnorderedElementsAre(generic));
}

TEST_F(RelicPicks, FallToALowerRarityOnlyWhileHeroesHaveRelicsOfIt) {
  const Guid generic = Add({}, Epic);
  Add(StartingHero, Epic);
  // No hero has a Legendary relic in the pool, so the pick ends empty and silent, although a
  // generic Epic exists. Once a hero has one, the same call goes down to Epic and logs that.
  EXPECT_THAT(Outcomes(Legendary, true, true), UnorderedElementsAre(Guid()));
  EXPECT_THAT(Debug.Messages, testing::IsEmpty());
  Add(StartingHero, Legendary);
  EXPECT_THAT(Outcomes(Legendary, true, true), UnorderedElementsAre(generic));
  EXPECT_THAT(Debug.Messages.at(0), testing::HasSubstr("Legendary, lowering rarity"));
}

}  // namespace

}  // namespace engine
