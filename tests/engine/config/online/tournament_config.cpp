/*
 * Checks the tournament configuration: rewards by rank, the validity report, excluded symbols and
 * the daily rotation of modifiers. The fixture puts its own copy of the default configuration into
 * the content, so tests edit that copy and see the effect at once through the validator or the
 * modifier provider.
 */
#include "engine/config/online/tournament_config.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/rewards/atomic_rewards.h"
#include "engine/contracts/tournament.h"
#include "tests/support/game_bench.h"
#include "tests/support/recorded_checks.h"

namespace engine {

namespace {

using platform::DateTime;
using platform::Make;
using testing::HasSubstr;

struct Tournament : testing::Test, GameBench {
  Tournament() {
    Content.TournamentConfig = Config;
    Load();
  }

  static TournamentRewardsEntry Band(std::int32_t from, std::int32_t to) {
    return {from, to, Make<RemoveRewardAdsLogic>()};
  }

  platform::Ref<TournamentConfig> Config = Make<TournamentConfig>(*Content.TournamentConfig);
  // Refers into Config, so it must be declared after it.
  TournamentGlobalMetadata& Global = Config->TournamentGlobalMetadata;
};

// The bands are given out of order, yet ranks 0 and 4 both find the second entry. Rank 5 falls in
// the gap between 4 and 6, which passes validation but yields no reward.
TEST_F(Tournament, ABandHoldsBothItsEndsAndGapsPayNothing) {
  Config->RewardsEntries = {Band(6, 9), Band(0, 4)};
  EXPECT_EQ(FirstFailureOf(*Config, Services), "");
  for (const std::int32_t rank : {0, 4}) EXPECT_EQ(Config->GetRewardForRank(rank), Config->RewardsEntries[1].Reward);
  for (const std::int32_t rank : {-1, 5, 10}) EXPECT_FALSE(Config->GetRewardForRank(rank));
}

TEST_F(Tournament, ReportsAllThatIsWrongAtOnce) {
  // The first two bands share rank 4. The report is expected to list them by starting rank, not in
  // the order given here.
  Config->RewardsEntries = {Band(4, 9), Band(0, 4), {10, 10, Make<ProgressionBoosterRewardLogic>()}};
  // Overwriting the last hero's entry with the first causes two failures: one hero appears twice
  // and another is missing.
  Config->HeroesSpecificMetadata.back() = Config->HeroesSpecificMetadata.front();
  Global.DailyModifiers.assign(2, {{}, {platform::Guid::New()}});
  Global.AmountOfModifiersToSelect = 2;
  Global.TournamentWorldId = {};

  const std::string report = FirstFailureOf(*Config, Services);
  for (const char* const failure :
       {"overlap:\n from rank index: 0, to rank index: 4\nfrom rank index: 4, to rank index: 9\n",
        "RewardsEntries[2].Reward: failed to validate reward: EndlessEnergyDuration", "can only be specified once",
        "must be specified once", "0000 at index 1", "must hold 2 modifiers", "must be valid modifiers",
        "must be a valid world"}) {
    EXPECT_THAT(report, HasSubstr(failure));
  }
}

TEST_F(Tournament, OnlyAHerosOwnListMayExcludeTheHerosSymbols) {
  // The validator looks the symbol up in the content, hence the Load before the first check.
  const auto symbol = Content.Symbols.emplace_back(Make<SymbolEntityMetadata>());
  symbol->Id = platform::Guid::New();
  symbol->HeroPoolType = HeroType::Knight;
  Load();
  Config->HeroesSpecificMetadata = {
      {HeroType::StartingHero, {}}, {HeroType::Knight, {symbol->Id}}, {HeroType::CrimeWorld, {}}};
  EXPECT_EQ(FirstFailureOf(*Config, Services), "");

  // The same id goes into the global list and into the list of CrimeWorld at index 2. Both are
  // wrong for a Knight symbol, and both must be reported together.
  Config->HeroesSpecificMetadata[2].ExcludedEntityIds = Global.ExcludedEntityIds = {symbol->Id};
  EXPECT_THAT(FirstFailureOf(*Config, Services),
              testing::AllOf(HasSubstr("have no hero pool type"), HasSubstr("HeroesSpecificMetadata[2]")));
}

TEST_F(Tournament, SetsOfModifiersTakeTurnsByTheDay) {
  Global.DailyModifiers.resize(3);
  const auto setOf = [&](DateTime start) {
    // Gets the index from the address, which works only because the provider returns a reference
    // into this very vector.
    return &Get<ITournamentModifierProvider>().GetTournamentModifiers(start) - Global.DailyModifiers.data();
  };
  // The turn passes at midnight UTC: one minute before it the last of three sets applies, and
  // after it the first.
  EXPECT_EQ(setOf(DateTime::Utc(2024, 12, 19, 23, 59)), 2);
  EXPECT_EQ(setOf(DateTime::Utc(2024, 12, 20)), 0);
  EXPECT_EQ(setOf(DateTime::Utc(2024, 12, 21)), 1);
  Global.DailyModifiers.clear();
  // With no sets there is nothing to choose from, so the provider throws.
  EXPECT_THROW(setOf(Clock.Now), platform::Exception);
}

}  // namespace

}  // namespace engine
