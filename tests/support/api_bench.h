// The engine as a client meets it: through GameApi.
//
//   ApiBench bench;
//   bench.StartRun();
//   const auto spin = bench(bench.Api.Spin({1}));
//   bench.ExpectRefused(ResponseResultType::Fail, [&] { return bench.Api.PickEntity({.PickedIndex = 9}); });
//
// A test fails if it ends with a warning or an error in the log that it hasn't taken.
#pragma once

#include "engine/api/game_api.h"
#include "engine/dto/game_dto.h"
#include "engine/dto/player_dto.h"
#include "engine/model/context/game_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "tests/support/engine_bench.h"

namespace engine {

class ApiBench : public EngineBench {
 public:
  // Nobody is logged in yet, so a test may still replace services, content and the stored player.
  ApiBench();
  ~ApiBench();

  GameApi Api{Services};

  // Waits for the answer.
  template <class T>
  T operator()(platform::Task<T> answer) {
    return Loop.RunUntil(std::move(answer));
  }

  // As the stored player, or as a new one.
  platform::Ref<LoginResponse> LogIn();
  // As one who is past the tutorial, unless somebody is logged in; the run waits for its first spin.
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
  // Makes that the only thing that the run waits for.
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

  // The warnings and errors since this was last asked: "Error: called end game with no active game".
  std::vector<std::string> TakeProblems();
  // The player and all runs, as saved.
  std::string Saved();

  // The request gets that result and changes nothing. Returns the problems that it logged.
  template <class Send>
  std::vector<std::string> ExpectRefused(ResponseResultType result, Send send) {
    LetTimeCatchUp();
    const std::string before = Saved();
    EXPECT_EQ((*this)(send())->Result, result);
    EXPECT_EQ(Saved(), before);
    return TakeProblems();
  }

 private:
  // Any request counts play time and hands out what has become due, which is not the refused one's doing.
  void LetTimeCatchUp();
};

}  // namespace engine
