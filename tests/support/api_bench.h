// A whole engine that tests use as the client does: through GameApi.
//
//   ApiBench bench;
//   bench.StartRun();
//   const auto spin = bench(bench.Api.Spin({1}));
//   bench.ExpectRefused(ResponseResultType::Fail, [&] { return bench.Api.PickEntity({.PickedIndex = 9}); });
//
// A test fails if warnings or errors are in the log at its end. TakeProblems() takes the expected ones out.
#pragma once

#include "engine/api/game_api.h"
#include "engine/dto/game_dto.h"
#include "engine/dto/player_dto.h"
#include "engine/meta/online/identifiers.h"
#include "engine/model/context/game_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "tests/support/engine_bench.h"

namespace engine {

class ApiBench : public EngineBench, IIdentifiersCollectionProvider {
 public:
  // Logs no player in, so a test may still replace services, content and the stored player.
  ApiBench();
  ~ApiBench();

  GameApi Api{Services};
  LoginRequest Ids{"bench", {}, {}};

  // Waits for the response.
  template <class T>
  T operator()(platform::Task<T> answer) {
    return Loop.RunUntil(std::move(answer));
  }

  // Logs in the stored player, or a new one if none is stored.
  platform::Ref<LoginResponse> LogIn();
  // Starts a run that waits for its first spin. If no player is logged in, a player who has finished the tutorial is
  // logged in first.
  void StartRun(HeroType hero = HeroType::StartingHero);

  engine::Player& Player() { return *Get<IGameDataAccess>().GetPlayerState(); }
  engine::Game& Game() { return *Get<IGameDataAccess>().GetCurrentlyActiveGame(); }
  // For calling a service between requests.
  GameContext Context();

  // Absent when the run waits for something else.
  template <class State>
  platform::Ref<State> Awaited() {
    return Game().InputQueue.CurrentState().As<State>();
  }
  // Makes this state the only thing that the run waits for.
  template <class State>
  State& WaitFor(platform::Ref<State> state = platform::Make<State>()) {
    Game().InputQueue = {};
    Game().InputQueue.AddNewInputState(state, /*isFirst=*/true);
    return *state;
  }

  template <class Event>
  static std::vector<platform::Ptr<const Event>> EventsOf(const EventContainer& response) {
    return AllOf<Event>(response.Events.Items());
  }
  template <class Notification>
  static std::vector<platform::Ptr<const Notification>> NotificationsOf(const IResponse& response) {
    return AllOf<Notification>(response.Notifications().Items());
  }

  // The warnings and errors since the last call: "Error: called end game with no active game".
  std::vector<std::string> TakeProblems();
  // The player and all runs, as saved.
  std::string Saved();

  // Checks that the request gets that result and changes nothing. Returns the problems that it logged.
  template <class Send>
  std::vector<std::string> ExpectRefused(ResponseResultType result, Send send) {
    LetTimeCatchUp();
    const std::string before = Saved();
    EXPECT_EQ((*this)(send())->Result, result);
    EXPECT_EQ(Saved(), before);
    return TakeProblems();
  }

 private:
  // Sends a request that updates the play time and gives what has become due. Any request does that, so ExpectRefused
  // would otherwise take it for an effect of the refused one.
  void LetTimeCatchUp();

  platform::Task<IdentifiersCollection> GetIdentifiersCollection() override {
    co_return {Ids.DeviceId, Ids.PlatformId, Ids.FacebookId};
  }
};

}  // namespace engine
