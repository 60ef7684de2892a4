/*
 * Starts a hero's run through the engine's requests and throws on any response that isn't a
 * success. The constructor's order matters: the seed comes before the login, and the level is
 * raised before the hero's game is requested.
 */
#include "tests/replays/run_client.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/player/player.h"

namespace engine {

RunClient::RunClient(IGameContainer& services, HeroType hero, std::int32_t seed) : Api(services), _services(services) {
  // The seed is set before the login, because the login draws the day's quests and offers.
  services.GetInstance<IRandomProvider>().SetSeed(seed);
  Send(Api.Login({}));
  // This is a reference into the player's progress, so the assignment changes the player itself.
  // The maximum keeps a level that is already higher.
  std::int32_t& level = Context().Player()->Progress.XpData.Level;
  level = std::max(level, services.GetInstance<GameMetadataController>().GetHeroByType(hero)->PlayerLevelToUnlock);
  Send(Api.SetActiveGameToHeroGame({hero}));
}

GameContext RunClient::Context() const {
  return _services.GetInstance<GameContextProvider>().GetGameContext(nullptr, nullptr);
}

void RunClient::Accept(const IResponse& response) {
  if (response.Result != ResponseResultType::Ok && response.Result != ResponseResultType::OkSameInputState) {
    throw platform::Exception("The engine has answered " + platform::ToString(response.Result));
  }
}

}  // namespace engine
