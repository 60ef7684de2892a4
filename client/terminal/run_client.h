// The terminal's line to the engine: one run, and requests that are waited for on the spot. It reads the run itself
// where a client with a screen would keep what the answers show.
#pragma once

#include <vector>

#include "engine/api/game_api.h"
#include "engine/model/context/game_context.h"
#include "engine/model/run/game.h"
#include "platform/async/main_loop.h"

namespace client {

struct SpinOutcome {
  engine::BoardDTO PreSpinBoard;
  engine::BoardDTO PostSpinBoard;
  std::int64_t Gain = 0;
  engine::GameStageData Stage;  // with this spin counted
  std::int32_t StageCost = 0;
};

class RunClient {
 public:
  // Logs the stored player in, raises them to the level that unlocks the hero, and begins the hero's run.
  RunClient(engine::IGameContainer& services, engine::HeroType hero, std::int32_t seed);

  engine::GameApi Api;

  // Throws for a refusal: the terminal offers only what the run accepts.
  template <class Response>
  platform::Ref<Response> Send(engine::Reply<Response> request) {
    const platform::Ref<Response> response = _services.GetInstance<platform::MainLoop>().RunUntil(std::move(request));
    Accept(*response);
    return response;
  }
  SpinOutcome Spin(std::int32_t stake);

  engine::GameContext Context() const;
  const engine::Game& Game() const { return *Context().Game(); }
  // What has happened since this was last asked.
  std::vector<platform::Ref<const engine::IGameEvent>> TakeEvents() { return std::exchange(_events, {}); }

 private:
  void Accept(const engine::IResponse& response);

  engine::IGameContainer& _services;
  std::vector<platform::Ref<const engine::IGameEvent>> _events;
};

}  // namespace client
