// Starts a run, or continues the hero's run in that mode.
#include <fmt/format.h>

#include "engine/api/command_utils.h"
#include "engine/api/transaction.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/game_dto.h"
#include "engine/dto/player_dto.h"
#include "engine/foundations/debug.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/logic/run/game_factory.h"
#include "engine/meta/player_dto_factory.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ref;

namespace {

Reply<SetActiveGameResponse> StartNewGame(IGameContainer& container, Player& player, HeroType hero,
                                          platform::Guid worldId) {
  const auto& content = container.GetInstance<GameMetadataController>();
  // A level equal to the required one is enough: with 5 required, level 5 may start and level 4 is
  // refused. This comes before the run is created or stored, so a refusal changes no game.
  if (player.Progress.XpData.Level < content.GetHeroByType(hero)->PlayerLevelToUnlock) {
    container.GetInstance<IDebug>().Log(
        fmt::format("Attempted to start a game for a locked hero {0}", platform::ToString(hero)),
        DebugMessageType::Error);
    co_return Refusal<SetActiveGameResponse>();
  }

  const auto response = platform::Make<SetActiveGameResponse>();
  // The response is made first because the context is built with it. This context stands for the
  // caller, and the run gets its own below.
  const GameContext caller = container.GetInstance<GameContextProvider>().GetGameContext(player, *response);
  // The tutorial replaces the requested world, whichever request it came from. It must happen
  // before the run is made, and the stage in the response is then read from the same world.
  if (IsInTutorial(caller)) worldId = content.GameConfig().TutorialConfig->TutorialWorldId;
  // An existing run is continued rather than replaced, so the code below must not assume a fresh
  // game.
  const GameContext run = container.GetInstance<GameFactory>().GetOrCreate(caller, hero, worldId);
  // The run is stored as the game state before the first co_await, so it is already set when this
  // coroutine is suspended.
  container.GetInstance<IGameDataAccess>().SetGameState(Ref<Game>(run.Game().Get()));

  response->Game = co_await container.GetInstance<GameDtoFactory>().Create(run);
  response->Stage = content.GetWorldById(worldId)->GetStage(0);
  response->Resources = GameResourcesDTO::Map(player.Resources);
  // The state is read from the queue, because a continued run may be waiting for any kind of
  // input.
  response->InputState = run.Game()->InputQueue.CurrentState();
  co_return response;
}

Reply<SetActiveGameResponse> StartNewHeroGame(IGameContainer& container, Player& player,
                                              const SetActiveGameToHeroGameRequest& request) {
  const HeroMetadata& hero = *container.GetInstance<GameMetadataController>().GetHeroByType(request.SelectedHero);
  // A hero without saved progress gets an entry here, so the index below can be read without a
  // null check.
  const PlayerHeroData& progress = player.Progress.HeroCatalog.GetOrCreateHeroDataByType(request.SelectedHero);
  // StartNewGame is a coroutine and takes the hero and the world id by value, so it doesn't depend
  // on the request living on. The container and the player are passed by reference and have to
  // outlive it.
  return StartNewGame(container, player, request.SelectedHero,
                      hero.GetBoundedWorldIdByIndex(progress.LastUnlockedWorldIndex));
}

Reply<SetActiveGameResponse> StartNewEventGame(IGameContainer& container, Player& player,
                                               const SetActiveGameToEventGameRequest& request) {
  // An event names its world in the request, so the hero's progress isn't consulted. The level
  // check for the hero still applies.
  return StartNewGame(container, player, request.SelectedHero, request.WorldId);
}

}  // namespace

Reply<SetActiveGameResponse> GameApi::SetActiveGameToHeroGame(SetActiveGameToHeroGameRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, StartNewHeroGame);
}

Reply<SetActiveGameResponse> GameApi::SetActiveGameToEventGame(SetActiveGameToEventGameRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, StartNewEventGame);
}

Reply<StateRefreshResponse> GameApi::RefreshState() {
  // The refresh goes through none of the command wrappers, so it clears the grants and reclaims
  // the contexts itself.
  IGameContainer& container = _gameContainer;
  // This request gives nothing, so its grants stay unserved. They must not pass to the next request.
  container.GetInstance<GrantsOfNextRequest>().Names.clear();
  const GameContext context = container.GetInstance<GameContextProvider>().GetGameContext(nullptr, nullptr);
  const auto response = platform::Make<StateRefreshResponse>();
  response->Game = co_await container.GetInstance<GameDtoFactory>().Create(context);
  // Having no run is a normal case here. The input state is then left unset, and the player is
  // still sent.
  if (context.Game()) response->InputState = context.Game()->InputQueue.CurrentState();
  response->Player = co_await container.GetInstance<PlayerDtoFactory>().Create(context);
  // This waits until both DTOs are built, so spin contexts taken on the way are reclaimed too.
  container.GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
  co_return response;
}

}  // namespace engine
