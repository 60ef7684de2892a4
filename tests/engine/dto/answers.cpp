/*
 * Checks the answers that the engine gives to its callers: how a status becomes a result, what one
 * response takes over from another, and how player data is mapped for display and analytics. The
 * tests are independent and mostly build their input by hand; the daily reward alone needs a
 * bench, for its metadata and its clock.
 */
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/dto/season_pass_analytics.h"
#include "engine/model/notifications/run.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

using platform::DateTime;
using platform::Make;
using platform::TimeSpan;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::Optional;
using testing::Pair;

TEST(WebResponse, TurnsAStatusIntoAResult) {
  using enum ResponseResultType;
  // The cases sit on the edges of the ranges: 199 and 300 fail while 200 and 299 pass. No status
  // at all (0) counts as a timeout, like 408, and 401, 403 and 404 have results of their own.
  const std::pair<std::int32_t, ResponseResultType> cases[] = {
      {0, TimeOut},    {199, Fail},         {200, Ok},   {299, Ok},
      {300, Fail},     {401, Unauthorized}, {402, Fail}, {403, UnAuthenticated},
      {404, NotFound}, {408, TimeOut},      {500, Fail}};
  for (const auto& [status, result] : cases) {
    const auto response = Make<GetPlayerProfileResponse>()->WithRequestResult(status);
    EXPECT_EQ(response->StatusCode, status);
    EXPECT_EQ(response->Result, result) << status;
  }
}

TEST(Response, AdoptsTheResultAndTheNotificationsOfAnother) {
  OpenEquipmentChestResponse opened;
  opened.Result = ResponseResultType::NotEnoughCurrency;
  opened.Player = Make<PlayerDTO>();
  opened.Notifications().Add(Make<RefreshStateNotification>());

  BuyEquipmentChestResponse bought;
  bought.AdoptOutcomeOf(opened);
  // This is added after the adoption and still has to show up in the other response, which makes
  // two: both must share one collection instead of holding copies.
  opened.Notifications().Add(Make<RefreshStateNotification>());

  EXPECT_EQ(bought.Result, ResponseResultType::NotEnoughCurrency);
  EXPECT_EQ(bought.Notifications().Items().size(), 2u);
  // The player isn't part of the outcome, so a response that adopts one has to set its own.
  EXPECT_FALSE(bought.Player);
}

TEST(GameResourcesDTO, ListsAlsoWhatThePlayerNeverHad) {
  GameResources resources;
  resources.TryToAdd(MetaGameResourceType::SoftCurrency, 7);
  // HardCurrency was not added above, yet it is listed with 0, so a reader needn't tell a missing
  // resource from an empty one.
  EXPECT_THAT(GameResourcesDTO::Map(resources).Resources,
              ElementsAre(Pair(MetaGameResourceType::HardCurrency, 0), Pair(MetaGameResourceType::SoftCurrency, 7)));
}

TEST(DailyRewardDto, CountsDownToMidnightAfterAClaim) {
  GameBench bench;
  const auto view = [&](const std::optional<PlayerDailyRewardData>& data) {
    return DailyRewardDto::Create(data, bench.Get<GameMetadataController>(), bench.Clock);
  };
  bench.Clock.Now = DateTime::Utc(2024, 3, 2, 19, 0);
  EXPECT_FALSE(view(std::nullopt));
  // The last claim was on the day before, so there is nothing left to wait for.
  EXPECT_THAT(view({{DateTime::Utc(2024, 3, 1), 4}}), Optional(FieldsAre(TimeSpan(), 4)));
  // The claim was made today and it is 19:00, which leaves 5 hours until midnight.
  EXPECT_THAT(view({{DateTime::Utc(2024, 3, 2), 5}}), Optional(FieldsAre(TimeSpan::FromHours(5), 5)));
}

TEST(GameRunsOverviewDTO, TellsTheModesOfAHeroApart) {
  GameRunOverviewDTO run;
  run.MaxStage = 10;
  const GameRunsOverviewDTO runs({{{HeroType::Knight, GameModeType::Tournament}, run}}, std::nullopt);
  EXPECT_EQ(runs.GetGameOverview(HeroType::Knight, GameModeType::Tournament)->MaxStage, 10);
  EXPECT_FALSE(runs.GetGameOverview(HeroType::Knight, GameModeType{}));
}

// Reports outside the game use these names, so they must stay as they are.
TEST(SeasonPassEndedAnalyticsEvent, NamesItsParameters) {
  const platform::Guid id = platform::Guid::New();
  const DateTime start = DateTime::Utc(2024, 1, 1), end = DateTime::Utc(2024, 2, 1);
  const SeasonPassEndedAnalyticsEvent event({id, start, end, 12, true, 3400, 2});
  // Compares the value as an AnalyticsValue, so a parameter that changes its type fails here as
  // well as one that changes its number.
  const auto is = [](const char* key, AnalyticsValue value) {
    return testing::Truly([=](const auto& entry) { return entry.first == key && entry.second == value; });
  };
  EXPECT_THAT(event.ToDictionary(), ElementsAre(is("season_id", id), is("start_date", start), is("end_date", end),
                                                is("season_reached_lvl", 12), is("IsFreeTier", true),
                                                is("stars_cumulated", 3400), is("season_lifetime_number", 2)));
}

}  // namespace

}  // namespace engine
