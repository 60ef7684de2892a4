#include "engine/foundations/past.h"

#include <set>

#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"
#include "tests/support/lobby_bench.h"

namespace engine {
namespace {

using platform::DateTime;
using platform::RecordType;
using platform::TimeSpan;
using platform::Type;
using platform::TypeKind;
using platform::TypeOf;

// Finds all members that are plain dates in the types that a save can contain.
class PlainDates {
 public:
  explicit PlainDates(const Type& root) { Visit(root, ""); }
  std::set<std::string> Names;

 private:
  void Visit(const Type& type, const std::string& member) {
    if (&type == &TypeOf<DateTime>() || &type == &TypeOf<platform::DateTimeOffset>()) Names.insert(member);
    if (type.Kind == TypeKind::Optional) Visit(static_cast<const platform::OptionalType&>(type).Element(), member);
    if (type.Kind == TypeKind::List) Visit(static_cast<const platform::ListType&>(type).Element(), member);
    if (type.Kind == TypeKind::Map) Visit(static_cast<const platform::MapType&>(type).Value(), member);
    if (type.Kind == TypeKind::Record) VisitRecord(static_cast<const RecordType&>(type));
    if (type.Kind == TypeKind::Reference) VisitObjects(static_cast<const platform::ReferenceType&>(type).Declared());
  }
  void VisitRecord(const RecordType& record) {
    if (!_seen.insert(&record).second) return;
    for (const RecordType::Member& member : record.Members()) {
      Visit(member.Type(),
            std::string(record.Name().substr(record.Name().rfind('.') + 1)) + "." + std::string(member.Name));
    }
  }
  void VisitObjects(const RecordType* declared) {
    if (!declared) return;
    VisitRecord(*declared);
    for (const RecordType* const record : platform::RegisteredTypes()) {
      const auto isDeclared = [&](const RecordType::BaseClass& base) { return base.Record == declared; };
      if (std::ranges::any_of(record->Bases(), isDeclared)) VisitRecord(*record);
    }
  }

  std::set<const RecordType*> _seen;
};

// If this test names a new date that says when something happened, declare the date as a Past. Then a clock that was
// ahead does no harm.
TEST(SavedDates, ArePastUnlessTheyAreTheseEnds) {
  PlainDates dates(TypeOf<platform::Ref<Player>>());
  dates.Names.merge(PlainDates(TypeOf<platform::Ref<Game>>()).Names);
  EXPECT_THAT(dates.Names,
              testing::UnorderedElementsAre(
                  "Cooldown._cooldownEndTime", "CooldownData.Time", "PlayerBoostersData.HasInGameRewardBoosterUntil",
                  "PlayerPiggyBankData.ExpirationTimeUtc", "PlayerPremiumShopSpecialOfferData.ExpirationTimeUtc",
                  "QuestsPlayerData._questStreakResetTimeUtc",
                  // These are beginnings. As a Past, they would be moved back by a clock that is behind for one start,
                  // and a paid season would end.
                  "PlayerRetentionMilestonesData.ActivatedAtUtc", "SeasonPassData.StartDateUtc",
                  // The beginning of the list of served grants. It is only compared for equality, so it must never be
                  // moved.
                  ".Beginning",
                  // These dates come from the server.
                  "TournamentSummaryDTO.StartDate", "UnclaimedTournamentRewardsNotification.TournamentStartingDate"));
}

TEST(SavedDates, OfAClockThatWasAheadForOneStartHoldNothingUp) {
  LobbyBench bench;
  bench.Enter();
  const DateTime today = bench.Clock.Now;
  bench.Clock.Now += TimeSpan::FromDays(30);
  bench.LogIn();
  ASSERT_EQ(bench(bench.Api.TryClaimFreeGemsForRv())->Result, ResponseResultType::Ok);
  ASSERT_EQ(bench(bench.Api.ClaimDailyReward({}))->Result, ResponseResultType::OkSameInputState);
  const DateTime booster = bench.Clock.Now;
  bench.Player().BoostersData.HasInGameRewardBoosterUntil = booster;

  bench.Clock.Now = today;
  const auto login = bench.LogIn();
  bench.TakeProblems();  // the login reports the level that the bench has given
  // The client counts a day from it, and so to midnight.
  EXPECT_EQ(login->Player->PremiumShopDTO.LastIndividualEquipmentsRefreshDate.TimeOfDay(), TimeSpan());
  EXPECT_EQ(bench.Player().BoostersData.HasInGameRewardBoosterUntil, booster);
  bench.Wait(TimeSpan::FromDays(1));
  EXPECT_EQ(bench(bench.Api.TryClaimFreeGemsForRv())->Result, ResponseResultType::Ok);
  EXPECT_EQ(bench(bench.Api.ClaimDailyReward({}))->Result, ResponseResultType::OkSameInputState);
}

TEST(SavedDates, OfAClockThatWasAheadForTheFirstStartKeepNothingLocked) {
  LobbyBench bench;
  const DateTime today = bench.Clock.Now;
  bench.Clock.Now += TimeSpan::FromDays(30);
  bench.LogIn();
  bench.Clock.Now = today;
  bench.LogIn();
  EXPECT_EQ(bench.Player().CreationTime, bench.Clock.UnixTimeNow());
}

TEST(SavedDates, OfAClockThatIsPutRightWithoutAStartHoldNothingUp) {
  LobbyBench bench;
  bench.Enter();
  const DateTime today = bench.Clock.Now;
  bench.Clock.Now += TimeSpan::FromDays(30);
  bench.LogIn();
  bench.TakeProblems();  // the login reports the level that the bench has given
  ASSERT_EQ(bench(bench.Api.ClaimDailyReward({}))->Result, ResponseResultType::OkSameInputState);
  bench.Clock.Now = today;
  const auto refreshed = bench(bench.Api.RefreshPlayerData({}));
  // The client counts a day from this, too.
  EXPECT_EQ(refreshed->Player->ConsecutiveLogins->LastLoginUtcDate.TimeOfDay(), TimeSpan());
  bench.Wait(TimeSpan::FromDays(1));
  EXPECT_EQ(bench(bench.Api.ClaimDailyReward({}))->Result, ResponseResultType::OkSameInputState);
}

TEST(SavedDates, StayWhereTheServerKnowsThatTheClockIsBehind) {
  LobbyBench bench;
  bench.Enter();
  ASSERT_EQ(bench(bench.Api.ClaimDailyReward({}))->Result, ResponseResultType::OkSameInputState);
  const DateTime today = bench.Clock.Now;
  bench.Clock.ServersNow = today;
  for (const int daysBehind : {2, 0}) {
    bench.Clock.Now = today.AddDays(-daysBehind);
    bench.LogIn();
    bench.TakeProblems();  // the login reports the level that the bench has given
    EXPECT_NE(bench(bench.Api.ClaimDailyReward({}))->Result, ResponseResultType::OkSameInputState);
    bench.TakeProblems();
  }
}

}  // namespace
}  // namespace engine
