// Plays one run, and waits for the response to each request. It reads the engine's run directly, where the game would
// remember what the responses say.
#pragma once

#include "engine/api/game_api.h"
#include "engine/model/context/game_context.h"
#include "engine/model/run/game.h"
#include "platform/async/main_loop.h"

namespace engine {

class RunClient {
 public:
  // Logs the stored player in, raises them to the level that unlocks the hero, and begins the hero's run.
  RunClient(IGameContainer& services, HeroType hero, std::int32_t seed);

  GameApi Api;

  // Throws if the engine refuses the request, because only requests that the run accepts are offered.
  template <class Response>
  platform::Ref<Response> Send(Reply<Response> request) {
    const platform::Ref<Response> response = _services.GetInstance<platform::MainLoop>().RunUntil(std::move(request));
    Accept(*response);
    return response;
  }
  GameContext Context() const;
  const engine::Game& Game() const { return *Context().Game(); }

 private:
  static void Accept(const IResponse& response);

  IGameContainer& _services;
};

}  // namespace engine
