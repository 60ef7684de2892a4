#include "sandbox/server/tournaments.h"

#include <fmt/format.h>

#include <array>
#include <map>
#include <random>

#include "sandbox/server/exchange.h"
#include "sandbox/server/profiles.h"

namespace sandbox {

namespace wire = engine::wire;
using engine::BracketLeaderboardRowDTO;
using platform::DateTime;

namespace {

constexpr int RivalCount = 20;
// From a run that is lost early to one that is won in style.
constexpr double WeakestRivalScore = 150;
constexpr double ScoreFromRivalToRival = 1.36;
constexpr double ShareOfTheFirstRun = 0.55;
// People of the marsh.
constexpr std::array<std::string_view, 24> FirstNames{
    "Ansel", "Berta", "Colm",  "Dorrit", "Edda", "Fenn",  "Greta", "Hob", "Ilse",   "Jory",  "Kersti", "Lothar",
    "Maud",  "Nell",  "Osric", "Perrin", "Runa", "Silas", "Tilda", "Ulf", "Verena", "Wenna", "Yorick", "Zelda"};
constexpr std::array<std::string_view, 16> LastNames{"Alder",    "Bracken",  "Crane",  "Dunlin",  "Fenwick", "Holm",
                                                     "Kestrel",  "Lockhart", "Marlow", "Otterby", "Pike",    "Reedham",
                                                     "Sedgwick", "Teal",     "Weir",   "Yarrow"};
// Some of those that the game offers its players.
constexpr std::array RivalPictures{"7b49710c-92f5-45e7-a6cd-c3be0521883e", "17fc4391-065a-4a25-84ea-32a9c86d5741",
                                   "233671d4-0fa5-4166-982f-685fa211eba6", "391da16e-53ca-4a12-bf72-0c211c477501",
                                   "27536938-4df1-4b78-a324-565e9d550114", "7a31eca8-3ca3-497e-864f-c193c3e3cd8f",
                                   "3a876e33-b37a-4570-a27b-3d5ffd8b0fc6"};

DateTime StartOfDay(DateTime moment) { return DateTime(moment.Date().Ticks(), platform::DateTimeKind::Utc); }
DateTime EndOfDay(DateTime day) { return day.AddDays(1); }

std::mt19937 RandomOfDay(DateTime day) {
  return std::mt19937(static_cast<std::uint32_t>(day.Ticks() / platform::TimeSpan::TicksPerDay));
}

// Each has sailed once by the morning, and does better at an hour of their own.
std::vector<BracketLeaderboardRowDTO> RivalsOfDay(DateTime day, DateTime now) {
  std::mt19937 random = RandomOfDay(day);
  const auto anyOf = [&random](const auto& choices) { return choices[random() % choices.size()]; };
  std::vector<BracketLeaderboardRowDTO> rivals;
  const std::size_t nameOfTheDay = random();  // and on from there, since no two should share one
  for (double score = WeakestRivalScore; rivals.size() < RivalCount; score *= ScoreFromRivalToRival) {
    const std::string_view firstName = FirstNames[(rivals.size() + nameOfTheDay) % FirstNames.size()];
    const double formOfTheDay = 0.85 + static_cast<double>(random() % 300) / 1000;
    const bool hasSailedAgain = now >= day.AddSeconds(3600.0 * static_cast<double>(1 + random() % 22));
    rivals.push_back(
        {.Score = static_cast<std::int64_t>(score * formOfTheDay * (hasSailedAgain ? 1 : ShareOfTheFirstRun)),
         .PictureUri = platform::Guid::Parse(RivalPictures[rivals.size() % RivalPictures.size()]).value(),
         .HeroType = anyOf(platform::NamedValues<engine::HeroType>()).Value,
         .Name = fmt::format("{} {}", firstName, anyOf(LastNames))});
  }
  return rivals;
}

}  // namespace

wire::TournamentPreliminaryDTO Tournaments::Preliminary(DateTime moment) {
  const DateTime day = StartOfDay(moment);
  return {{static_cast<std::int32_t>(RandomOfDay(day)() >> 1)}, day, EndOfDay(day)};
}

wire::TournamentDTO Tournaments::Standings(const Caller& caller, DateTime moment) const {
  const auto [details, start, end] = Preliminary(moment);
  RequireJoined(caller, start);
  return {{details, Leaderboard(caller, start)}, start, end};
}

wire::TournamentDTO Tournaments::Join(const Caller& caller, const wire::TournamentJoinRequest& request) {
  Require(caller.Profiles.Has(caller.PlayerId), HttpStatus::Forbidden, "Joining takes a profile");
  _days[StartOfDay(caller.Now)].TryAdd(caller.PlayerId, {.Hero = request.HeroType});
  return Standings(caller, caller.Now);
}

void Tournaments::UpdateScore(const Caller& caller, const wire::TournamentUpdateScoreRequest& request) {
  const DateTime day = StartOfDay(request.TournamentStartTime);
  Require(request.Score >= 0, HttpStatus::BadRequest, "No score is below 0");
  RequireJoined(caller, day);
  Require(caller.Now < EndOfDay(day), HttpStatus::Gone, "The tournament is over");
  Participant& participant = _days.At(day).At(caller.PlayerId);
  if (request.Score > participant.Score) participant = {request.Score, request.HeroType};
}

wire::TournamentClaimRewardResponse Tournaments::Claim(const Caller& caller) {
  platform::OrderedMap<DateTime, engine::TournamentSummaryDTO> summaries;
  for (auto& [day, participants] : _days) {
    Participant* const participant = participants.Find(caller.PlayerId);
    if (!participant || participant->HasClaimed || caller.Now < EndOfDay(day)) continue;
    const auto [section, rank] = Leaderboard(caller, day);
    summaries.Set(day, {day, participant->Score, rank, section});
    participant->HasClaimed = true;
  }
  // To the game a success means that the tournament which it waits for is over.
  Require(!summaries.IsEmpty(), HttpStatus::NotFound, "There is nothing to claim");
  return {summaries};
}

void Tournaments::RequireJoined(const Caller& caller, DateTime day) const {
  const auto* const participants = _days.Find(day);
  Require(participants && participants->Contains(caller.PlayerId), HttpStatus::NotFound, "The player has not joined");
}

// Of equal scores, who joined first is ahead.
wire::BracketParticipantsDetailsDTO Tournaments::Leaderboard(const Caller& caller, DateTime day) const {
  std::multimap<std::int64_t, std::pair<platform::Guid, BracketLeaderboardRowDTO>, std::greater<>> ranking;
  for (const BracketLeaderboardRowDTO& rival : RivalsOfDay(day, caller.Now)) ranking.insert({rival.Score, {{}, rival}});
  for (const auto& [playerId, participant] : _days.At(day)) {
    const wire::PlayerProfileDto& profile = caller.Profiles.Get(playerId);
    ranking.insert(
        {participant.Score, {playerId, {participant.Score, profile.PictureUri, participant.Hero, profile.Name}}});
  }
  wire::BracketParticipantsDetailsDTO leaderboard;
  std::vector<BracketLeaderboardRowDTO>& rows = leaderboard.LeaderboardSection.Entries;
  for (const auto& [score, entry] : ranking) {
    if (entry.first == caller.PlayerId) leaderboard.PlayerRank = static_cast<std::int32_t>(rows.size());
    rows.push_back(entry.second);
  }
  return leaderboard;
}

void Tournaments::Participant::Describe(platform::Description<Participant>& type) {
  type.Member<&Participant::Score>("Score").Member<&Participant::Hero>("Hero").Member<&Participant::HasClaimed>(
      "HasClaimed");
}

void Tournaments::Describe(platform::Description<Tournaments>& type) { type.Member<&Tournaments::_days>("Days"); }

}  // namespace sandbox
