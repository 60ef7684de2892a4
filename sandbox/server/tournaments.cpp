/*
 * Runs the daily tournaments from one map of days to participants; the rivals are calculated anew
 * for each answer. A player joins the current day's tournament, reports scores until midnight, and
 * may claim after that. Leaderboard needs an entry for the day, so Standings and UpdateScore check
 * this first, and Join creates it. Claim changes nothing: FindRewardsIn notes which rewards a save
 * contains, and Join makes that note permanent.
 */
#include "sandbox/server/tournaments.h"

#include <array>
#include <map>
#include <random>

#include "engine/meta/online/tournaments/life_cycle.h"
#include "engine/model/player/served_grants.h"
#include "platform/core/compression.h"
#include "sandbox/server/exchange.h"
#include "sandbox/server/profiles.h"

namespace sandbox {

namespace wire = engine::wire;
using engine::BracketLeaderboardRowDTO;
using platform::DateTime;

namespace {

// In the first tournament, one rival has a good score and the others have lost early. After that, the rivals' scores
// depend on the player's last one. With fixed scores, a player who had won once would win every day.
constexpr double BestScoreOfTheFirstRace = 30000;
// A last score of 50000 makes the strongest rival's base 70000. Last scores up to about 21400
// leave it at 30000.
constexpr double BestScoreInTermsOfTheLast = 1.4;
// Each rival's base is the one before divided by this: 30000, about 23077, about 17751, and about
// 205 for the twentieth.
constexpr double ScoreFromRivalToRival = 1.3;
// Until a rival's random hour has come, only this part of the final score is shown.
constexpr double ShareOfTheFirstRun = 0.55;
// The rivals are invented, and their names show it: they are characters whom the player knows from the game's symbols.
struct Rival {
  std::string_view Name;
  std::string_view Picture;
};
// The order matters: the day's random number chooses who is strongest, and the others follow in
// this order, starting again at the top after the last. Adding, removing or moving a rival
// therefore also changes the ranking of days that are already stored.
constexpr auto Rivals = std::to_array<Rival>(
    {{"Alchemist", "5db3f7b5-9e74-4c2a-b621-197c80417f57"},   {"Almoner", "cb7985b0-d8b9-4281-808f-04dd33b6064b"},
     {"Bookbinder", "c058ff04-d7d4-5283-aff9-e52dbc7a304b"},  {"Chandler", "dac76cc1-d818-568a-8ad0-0c6c31c0cfd8"},
     {"Clockmaker", "290688cc-2c3e-549a-802c-a6d6209ef4f6"},  {"Dredger", "ffa7168b-a23e-4f5b-a16a-ba2c618580bf"},
     {"Forger", "201dabb6-bf77-59d8-afed-71eaba7598d8"},      {"Gilder", "8c9f2758-efc4-55aa-9d9c-9428aac66195"},
     {"Juggler", "bd58d71f-eb08-5ac6-8a5f-b0958df708a8"},     {"Lamplighter", "3f44d7ff-1e66-5f99-92c2-a5a6e682c552"},
     {"Moneylender", "f881d564-8c6f-5bb3-8161-c0b459346579"}, {"Mudlark", "45e19d15-610e-5b4d-8f1a-07fcdcb8d790"},
     {"Pen Cutter", "a3ca0265-f0ce-54a0-84b5-538ee3020542"},  {"Rag Picker", "fb3793b9-688e-58ff-b8c8-771d2bc3ff71"},
     {"Changeling", "5f5921cf-7ea7-5c80-953e-2012500f14ed"},  {"Surveyor", "48c99100-0ac3-4ae4-bf5a-e727a8045a9c"},
     {"Tax Clerk", "069f6348-9c63-53dd-9316-3af7af15a514"},   {"Tinker", "468bb343-ee0c-5895-a0f1-ee9ae935ec70"},
     {"Town Crier", "7e179f01-acc8-558f-a3b3-bd8234ef4560"},  {"Dice Sharp", "098290a7-fb67-5852-b24d-2de8c4a74ddc"}});

// The part of a player's save that shows which rewards were claimed.
struct SavedPlayer {
  platform::Guid Id;
  engine::ServedGrants ServedGrants;

  static void Describe(platform::Description<SavedPlayer>& type) {
    type.Member<&SavedPlayer::Id>("Id").Member<&SavedPlayer::ServedGrants>("ServedGrants");
  }
};

// Gives the key under which a day is stored in _days. Two moments on the same date must give equal
// keys, so the time of day is dropped.
DateTime StartOfDay(DateTime moment) { return DateTime(moment.Date().Ticks(), platform::DateTimeKind::Utc); }
DateTime EndOfDay(DateTime day) { return day.AddDays(1); }

// The seed is the number of whole days in the ticks, so each request on a day, even after a
// restart, gets the same sequence of numbers.
std::mt19937 RandomOfDay(DateTime day) {
  return std::mt19937(static_cast<std::uint32_t>(day.Ticks() / platform::TimeSpan::TicksPerDay));
}

// Each rival has one score in the morning, and gets a better one at a random hour.
std::vector<BracketLeaderboardRowDTO> RivalsOfDay(DateTime day, DateTime now, double bestScore) {
  // The numbers must be drawn in the same order and quantity for each request: one for the
  // strongest rival, then form, hour and hero for each rival. A draw that depended on the time or
  // the score would change all later rivals in the middle of the day.
  std::mt19937 random = RandomOfDay(day);
  const auto anyOf = [&random](const auto& choices) { return choices[random() % choices.size()]; };
  std::vector<BracketLeaderboardRowDTO> rivals;
  const std::size_t bestOfTheDay = random();
  for (double score = bestScore; rivals.size() < Rivals.size(); score /= ScoreFromRivalToRival) {
    const auto [name, picture] = Rivals[(rivals.size() + bestOfTheDay) % Rivals.size()];
    // From 0.85 to 1.149. Neighbours differ by a factor of 1.3, so a rival in top form can just
    // overtake one in the worst: 1.149 is more than 0.85 * 1.3 = 1.105.
    const double formOfTheDay = 0.85 + static_cast<double>(random() % 300) / 1000;
    // The hour is between 1 and 22, so from 22:00 on, all rivals have their final scores. With a
    // base of 30000 and a form of 1, a rival goes from about 16500 to 30000.
    const bool hasSailedAgain = now >= day.AddSeconds(3600.0 * static_cast<double>(1 + random() % 22));
    rivals.push_back(
        {.Score = static_cast<std::int64_t>(score * formOfTheDay * (hasSailedAgain ? 1 : ShareOfTheFirstRun)),
         .PictureUri = platform::Guid::Parse(picture).value(),
         .HeroType = anyOf(platform::NamedValues<engine::HeroType>()).Value,
         .Name = std::string(name)});
  }
  return rivals;
}

}  // namespace

// Needs no stored state, because the id is the day's first random number. The shift drops one of
// its 32 bits, so that it fits into a signed integer without becoming negative.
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
  // Leaderboard later fetches the profile of each participant, so nobody may get in without one.
  Require(caller.Profiles.Has(caller.PlayerId), HttpStatus::Forbidden, "Joining takes a profile");
  // Remembers which rewards are in the save, because it lists only the latest ones.
  for (auto& [day, participants] : _days) {
    if (Participant* const former = participants.Find(caller.PlayerId)) former->HasClaimed |= former->IsInSave;
  }
  // An existing entry stays as it is, so joining a second time on a day keeps the score and the
  // first hero.
  _days[StartOfDay(caller.Now)].TryAdd(caller.PlayerId, {.Hero = request.HeroType});
  return Standings(caller, caller.Now);
}

void Tournaments::UpdateScore(const Caller& caller, const wire::TournamentUpdateScoreRequest& request) {
  // The day comes from the request and not from the clock. A score that arrives after midnight
  // thus meets its own tournament and is refused as too late, instead of counting for the next
  // day.
  const DateTime day = StartOfDay(request.TournamentStartTime);
  Require(request.Score >= 0, HttpStatus::BadRequest, "No score is below 0");
  RequireJoined(caller, day);
  Require(caller.Now < EndOfDay(day), HttpStatus::Gone, "The tournament is over");
  Participant& participant = _days.At(day).At(caller.PlayerId);
  // An equal score changes nothing, so the hero who reached it first stays. A better one replaces
  // the whole entry, which also sets IsInSave and HasClaimed back to false.
  if (request.Score > participant.Score) participant = {request.Score, request.HeroType};
}

wire::TournamentClaimRewardResponse Tournaments::Claim(const Caller& caller) const {
  platform::OrderedMap<DateTime, engine::TournamentSummaryDTO> summaries;
  for (const auto& [day, participants] : _days) {
    const Participant* const participant = participants.Find(caller.PlayerId);
    if (!participant || participant->IsInSave || participant->HasClaimed || caller.Now < EndOfDay(day)) continue;
    // The day is over, so the rivals have their final scores and repeated claims give the same
    // rank as long as the entries stay the same.
    const auto [section, rank] = Leaderboard(caller, day);
    summaries.Set(day, {day, participant->Score, rank, section});
  }
  // Refuses the request, because the game takes a success as the end of the tournament for which it waits.
  Require(!summaries.IsEmpty(), HttpStatus::NotFound, "There is nothing to claim");
  return {summaries};
}

// The player is identified by the id inside the save. The flag is set in both directions: a save
// without the reward clears it again, and only HasClaimed, set when joining, outlasts that.
void Tournaments::FindRewardsIn(const std::vector<std::uint8_t>& save) {
  SavedPlayer player;
  try {
    platform::ReadJson(platform::Decompress(std::string(save.begin(), save.end())), player);
  } catch (const platform::Exception&) {
    return;  // a damaged save shows nothing
  }
  for (auto& [day, participants] : _days) {
    if (Participant* const participant = participants.Find(player.Id))
      participant->IsInSave = player.ServedGrants.Contains(engine::GrantOfTournament(day));
  }
}

// Also covers days on which nobody has joined. Callers rely on it before they use At() for the day
// and the player.
void Tournaments::RequireJoined(const Caller& caller, DateTime day) const {
  const auto* const participants = _days.Find(day);
  Require(participants && participants->Contains(caller.PlayerId), HttpStatus::NotFound, "The player has not joined");
}

// If scores are equal, the player who joined first is ahead.
wire::BracketParticipantsDetailsDTO Tournaments::Leaderboard(const Caller& caller, DateTime day) const {
  // Sorted from the highest score down. A multimap keeps equal keys in the order of insertion, and
  // the rivals go in first, so a rival is ahead of a player with the same score.
  std::multimap<std::int64_t, std::pair<platform::Guid, BracketLeaderboardRowDTO>, std::greater<>> ranking;
  // The rivals are scaled to the caller's own last score, so two players may see different scores
  // for the same rival.
  const double bestScore = std::max(
      BestScoreOfTheFirstRace, BestScoreInTermsOfTheLast * static_cast<double>(LastScoreBefore(day, caller.PlayerId)));
  for (const BracketLeaderboardRowDTO& rival : RivalsOfDay(day, caller.Now, bestScore))
    ranking.insert({rival.Score, {{}, rival}});
  for (const auto& [playerId, participant] : _days.At(day)) {
    const wire::PlayerProfileDto& profile = caller.Profiles.Get(playerId);
    ranking.insert(
        {participant.Score, {playerId, {participant.Score, profile.PictureUri, participant.Hero, profile.Name}}});
  }
  wire::BracketParticipantsDetailsDTO leaderboard;
  std::vector<BracketLeaderboardRowDTO>& rows = leaderboard.LeaderboardSection.Entries;
  for (const auto& [score, entry] : ranking) {
    // The rank counts from 0: with two rows already ahead, it is 2. Rivals have an empty id, which
    // keeps them apart from the caller.
    if (entry.first == caller.PlayerId) leaderboard.PlayerRank = static_cast<std::int32_t>(rows.size());
    rows.push_back(entry.second);
  }
  return leaderboard;
}

// Pairs are compared by date first, so the latest day wins even with a lower score: 40000 on
// Monday and 10000 on Tuesday give 10000 for Wednesday. Without an earlier tournament, the result
// is 0.
std::int64_t Tournaments::LastScoreBefore(DateTime day, const platform::Guid& player) const {
  std::pair<DateTime, std::int64_t> last;
  for (const auto& [date, participants] : _days) {
    const Participant* const participant = participants.Find(player);
    if (participant && date < day) last = std::max(last, {date, participant->Score});
  }
  return last.second;
}

void Tournaments::Participant::Describe(platform::Description<Participant>& type) {
  type.Member<&Participant::Score>("Score")
      .Member<&Participant::Hero>("Hero")
      .Member<&Participant::IsInSave>("IsInSave")
      .Member<&Participant::HasClaimed>("HasClaimed");
}

// The days are the whole state. Ids and rivals follow from the date and the scores, so they need
// not be described.
void Tournaments::Describe(platform::Description<Tournaments>& type) { type.Member<&Tournaments::_days>("Days"); }

}  // namespace sandbox
