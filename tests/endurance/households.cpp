// Players share devices, change them, lose them and set their clocks wrong, while the network loses and repeats their
// requests. When all devices are online again and up to date, each player must have everything of their own, and
// nothing of the others.
#include <fmt/format.h>

#include <map>
#include <set>

#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/online/identity_client.h"
#include "engine/meta/online/name_generator.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "engine/model/notifications/account.h"
#include "engine/model/run/modules.h"
#include "platform/core/base64.h"
#include "platform/core/json.h"
#include "platform/core/seeded_guids.h"
#include "tests/endurance/trials.h"
#include "tests/support/online_bench.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
using engine::OnlineBench;
using platform::DateTime;
using platform::Guid;
using platform::TimeSpan;
using enum sandbox::ServerCondition;

class Household {
 public:
  explicit Household(std::uint32_t seed) : _guids(seed), _dice(seed) {
    for (Device& device : _devices) Reinstall(device);
  }

  // One random event: something that a player does, or a change of the network, of a clock or of the time.
  void LiveOn();
  void ComeToRest();
  void ExpectEverythingInOrder();

 private:
  struct Device {
    engine::LoginRequest Ids;
    std::optional<std::string> Name;  // the last one used to sign in, kept after the login has expired
    TimeSpan ClockIsAhead;
    std::unique_ptr<OnlineBench> Game;
  };
  // The score that each run has really earned, by the day of its tournament.
  using Races = std::map<DateTime, std::map<Guid, std::int64_t>>;

  std::size_t Draw(std::size_t count) { return _dice() % count; }
  template <class T>
  T AnyOf(std::initializer_list<T> choices) {
    return choices.begin()[Draw(choices.size())];
  }

  void SetClock(Device& device, TimeSpan ahead);
  void Start(Device& device);
  void Reinstall(Device& device);
  void SignIn(Device& device);
  void BeginARun(OnlineBench& game);
  void Race(OnlineBench& game);
  void Spin(OnlineBench& game);
  void Wait(Device& device, std::chrono::seconds time);
  void PutAway(Device& device);
  void ComeBack(Device& device);

  static engine::wire::LoginResponse AccountOf(const Device& device);
  void ExpectAccountsToKeepTheirPlayers();
  static void ExpectTheSaveToBeSafe(const Device& device);
  void ExpectNothingOfOthers(OnlineBench& game);
  void ExpectTheTrueScore(OnlineBench& game);

  platform::SeededGuids _guids;
  std::mt19937 _dice;
  sandbox::StandInServer _server;
  DateTime _now = DateTime::Utc(2024, 2, 28, 9, 0);
  std::array<Device, 3> _devices;
  std::set<std::string> _deviceIds;  // each belongs to an account, unless the device was never online
  struct SafeSave {
    Guid Player;
    std::int32_t Number = 0;  // the highest save number that a device believed to be on the server
  };
  std::map<Guid, SafeSave> _safeSaves;  // by account
  std::map<std::string, Guid> _traces;  // ids that belong to a single player
  std::size_t _namesGiven = 0;          // so that no two names are alike
  std::map<Guid, std::string> _names;
  std::map<Guid, Races> _races;
};

void Household::SetClock(Device& device, TimeSpan ahead) {
  device.ClockIsAhead = device.Game->ClockIsAhead = ahead;
  device.Game->JumpTo(_now + ahead);
}

void Household::Start(Device& device) {
  auto game = std::make_unique<OnlineBench>(_server, device.Ids.DeviceId);
  if (device.Game) game->RestartFrom(*device.Game);
  device.Game = std::move(game);
  device.Game->Ids = device.Ids;
  SetClock(device, device.ClockIsAhead);
  device.Game->LogIn();
  device.Game->Player().Progress.XpData.Level = 12;  // all heroes may take part in tournaments at this level
  _traces.try_emplace(device.Game->Player().Id.ToString(), device.Game->Player().Id);
}

// After a reinstallation some systems give the device its old id, and others a new one.
void Household::Reinstall(Device& device) {
  device.Game.reset();
  if (device.Ids.DeviceId.empty() || Draw(2) == 0) device.Ids.DeviceId = Guid::New().ToString();
  _deviceIds.insert(device.Ids.DeviceId);
  Start(device);
}

// There are two names for three devices, so players share devices, and some players have two.
void Household::SignIn(Device& device) {
  device.Name = device.Ids.FacebookId = AnyOf({"wren", "rook"});
  device.Game->Ids = device.Ids;
  (*device.Game)(device.Game->Api.LoginWithFacebook({device.Ids, {}}));
}

void Household::BeginARun(OnlineBench& game) {
  game.StartRun(AnyOf({engine::HeroType::StartingHero, engine::HeroType::Knight}));
  _traces.try_emplace(game.Game().RunId.ToString(), game.Player().Id);
}

void Household::Race(OnlineBench& game) {
  const Guid player = game.Player().Id;
  if (!game.Store().GetPlayerProfile()) {
    const std::size_t number = ++_namesGiven;
    const auto nouns = engine::NameGenerator::Nouns(), titles = engine::NameGenerator::Titles();
    const engine::NameFormat name{std::string(nouns[number % nouns.size()]),
                                  std::string(titles[number / nouns.size()])};
    if (game(game.Api.CreatePlayerProfile({name, Guid::New(), {}}))->Result != engine::ResponseResultType::Ok) return;
    _names.try_emplace(player, game.Store().GetPlayerProfile()->Name);
  }
  const auto hero = AnyOf({engine::HeroType::StartingHero, engine::HeroType::Knight});
  if (game(game.Api.SetActiveGameToTournament({hero}))->Result != engine::ResponseResultType::Ok) return;
  _traces.try_emplace(game.Game().RunId.ToString(), player);
  Count("races entered");
}

void Household::Spin(OnlineBench& game) {
  if (!game.Store().GetCurrentlyActiveGame()) return;
  const auto score = [&game] {
    const auto race = game.Game().GameModuleProvider.TryGet<engine::TournamentGameModule>();
    return race ? race->TournamentCurrentScore : 0;
  };
  const std::int64_t before = score();
  game.WaitFor<engine::PreSpinInputState>();
  game(game.Api.Spin({1}));
  if (const auto race = game.Game().GameModuleProvider.TryGet<engine::TournamentGameModule>())
    _races[game.Player().Id][race->StartTimeUtc][game.Game().RunId] += score() - before;
}

void Household::Wait(Device& device, std::chrono::seconds time) {
  OnlineBench& game = *device.Game;
  game.Pass(time);
  _now = game.Clock.Now - device.ClockIsAhead;
  using Offer = engine::RemoteSaveSyncRequiredNotification;
  auto& messages = game.Get<engine::ClientMessageQueueService>();
  if (const auto offer = messages.PopNextMessage<Offer>()) {
    while (messages.PopNextMessage<Offer>()) continue;
    game(game.Api.TrySyncPlayerSaveData({offer}));
    Count("saves taken over");
  }
  if (const auto account = game.Store().GetRemoteIdentity()) {
    SafeSave& safe = _safeSaves.try_emplace(*account, SafeSave{game.Player().Id}).first->second;
    safe.Number = std::max(safe.Number, game.Store().GetLastSaveNumberSynced());
  }
  game.TakeProblems();
}

// The client uploads the save when the player leaves the game.
void Household::PutAway(Device& device) {
  (*device.Game)(device.Game->Api.UploadPlayerSave({}));
  Wait(device, 5s);
}

// The client does this when the player returns to a game that was left open.
void Household::ComeBack(Device& device) {
  const bool wasPlayedElsewhere = (*device.Game)(device.Game->Api.WasPlayedElsewhere());
  device.Game->TakeProblems();
  if (wasPlayedElsewhere) Start(device);
}

void Household::LiveOn() {
  Device& device = _devices[Draw(_devices.size())];
  SetClock(device, device.ClockIsAhead);
  switch (Draw(15)) {
    case 0:
      _server.SetCondition(AnyOf({Refusing, RubbishPage, RubbishJson, Gone, Unheard, AskedTwice}));
      break;
    case 1:
    case 2:
      _server.SetCondition(Sound);
      break;
    case 3:
      SetClock(device, TimeSpan::FromHours(AnyOf({0, 0, 1, -1, 24, -24, 24 * 30, -24 * 30})));
      break;
    case 4:
      _now += TimeSpan::FromHours(AnyOf({1, 7, 24}));
      break;
    case 5:
      if (Draw(3) == 0) Reinstall(device);
      break;
    case 6:
      SignIn(device);
      break;
    case 7:
      device.Ids.FacebookId.reset();
      [[fallthrough]];
    case 8:
      Start(device);
      break;
    case 9:
      BeginARun(*device.Game);
      break;
    case 10:
      Race(*device.Game);
      break;
    case 11:
      ComeBack(device);
      break;
    case 12:
      EarnGems(*device.Game, 1 + static_cast<std::int64_t>(Draw(100)));
      break;
    default:
      Spin(*device.Game);
  }
  Wait(device, std::chrono::seconds(Draw(12)));
}

void Household::ComeToRest() {
  _server.SetCondition(Sound);
  for (Device& device : _devices) {
    device.ClockIsAhead = {};
    // Each device signs in again first. Otherwise a device in another player's account wouldn't learn what was played
    // elsewhere.
    device.Ids.FacebookId = device.Name;
    Start(device);
    Wait(device, 40s);
    EXPECT_GE(AccountOf(device).Version, device.Game->Player().SaveNumber()) << "something was never uploaded";
    PutAway(device);
  }
  // Several rounds are needed, because each device has to learn what the others have uploaded. After a player's device
  // was taken over, two of their saves may have the same number, and only the next login decides between them.
  for (int round = 0; round < 3; ++round) {
    for (Device& device : _devices) {
      Start(device);
      Wait(device, 5s);
      if (round == 0) PutAway(device);
    }
  }
}

void Household::ExpectEverythingInOrder() {
  ExpectAccountsToKeepTheirPlayers();
  for (Device& device : _devices) {
    SetClock(device, {});
    SCOPED_TRACE(
        fmt::format("device {}, signed in as {}", &device - &_devices[0], device.Ids.FacebookId.value_or("-")));
    ExpectTheSaveToBeSafe(device);
    ExpectNothingOfOthers(*device.Game);
    ExpectTheTrueScore(*device.Game);
    const auto end = device.Game->Store().GetActiveTournamentEndDate();
    EXPECT_TRUE(!end || *end > _now) << "a prize is promised that the server has refused";
  }
}

engine::wire::LoginResponse Household::AccountOf(const Device& device) {
  OnlineBench& game = *device.Game;
  return game(game.Get<engine::IdentityApiClient>().Login(
                  {device.Ids.DeviceId, device.Ids.PlatformId, device.Ids.FacebookId}, {}))
      .RequireData();
}

void Household::ExpectAccountsToKeepTheirPlayers() {
  OnlineBench& game = *_devices[0].Game;
  for (const std::string& id : _deviceIds) {
    const auto account = game(game.Get<engine::IdentityApiClient>().Login({id, {}, {}}, {}));
    if (!account.IsSuccessful()) continue;  // the device was never online
    const auto& [accountId, save, version] = account.RequireData();
    const auto safe = _safeSaves.find(accountId);
    if (safe == _safeSaves.end()) continue;
    EXPECT_GE(version, safe->second.Number) << "a save that was safe has been lost";
    EXPECT_EQ(engine::ReadCompressedSave(platform::FromBase64(save.value()))->Id, safe->second.Player)
        << "another player's save has taken its place";
  }
}

void Household::ExpectTheSaveToBeSafe(const Device& device) {
  OnlineBench& game = *device.Game;
  const engine::wire::LoginResponse account = AccountOf(device);
  EXPECT_EQ(account.Version, game.Player().SaveNumber());
  const auto saved = engine::ReadCompressedSave(platform::FromBase64(account.SaveFile.value()));
  EXPECT_EQ(saved->Id, game.Player().Id);
  EXPECT_EQ(saved->Resources.GetValueByType(engine::MetaGameResourceType::HardCurrency), GemsOf(game));
  EXPECT_TRUE(game.Store().IsClientServerSyncBacklogEmpty());
}

void Household::ExpectNothingOfOthers(OnlineBench& game) {
  const Guid player = game.Player().Id;
  const std::string stored = game.Saved();
  for (const auto& [trace, owner] : _traces)
    EXPECT_TRUE(owner == player || stored.find(trace) == stored.npos) << trace << " is another player's";
  if (const auto profile = game.Store().GetPlayerProfile()) {
    EXPECT_EQ(profile->Name, _names[player]);
  }
}

void Household::ExpectTheTrueScore(OnlineBench& game) {
  const auto answer = game(game.Get<engine::TournamentApiClient>().GetDataAsync(std::nullopt, game.Player().Id));
  if (!answer.IsSuccessful()) return;
  const DateTime today = answer.RequireData().StartDate;
  const auto& [leaderboard, rank] = answer.RequireData().BracketData.ParticipantsDetails.value();
  std::int64_t best = 0;
  for (const auto& [run, score] : _races[game.Player().Id][today]) best = std::max(best, score);
  const engine::BracketLeaderboardRowDTO& row = leaderboard.Entries.at(static_cast<std::size_t>(rank));
  EXPECT_LE(row.Score, best) << "others have raced for this player";
  EXPECT_GE(row.Score, game.Store().GetTournamentScoreDataLocalCache().GetMaxScore(today)) << "a score was never sent";
  EXPECT_EQ(std::ranges::count(leaderboard.Entries, row.Name, &engine::BracketLeaderboardRowDTO::Name), 1);
}

TEST(Households, LoseNothingAndMixNothing) {
  ForEachSeed({3, 300}, 10min, [](std::uint32_t seed) {
    Household household(seed);
    for (int day = 0; day < Size{1, 5}; ++day) {
      for (int moves = 0; moves < 60; ++moves) household.LiveOn();
      household.ComeToRest();
      household.ExpectEverythingInOrder();
    }
  });
}

}  // namespace
}  // namespace endurance
