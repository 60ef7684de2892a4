/*
 * Fills in the player and the run from the data access and builds the context around them. The
 * lookup by player ends in the overload that takes a run, so both ways to a GameContext share one
 * constructor call.
 */
#include "engine/model/context/context_providers.h"

#include "engine/foundations/signals.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ptr;

GameContext GameContextProvider::GetGameContext(Ptr<Player> player, Ptr<EventContainer> events) const {
  if (!player) player = _dataAccess.GetPlayerState();
  // Without a player or a last run the empty id is looked up, and the context has a run only if
  // one is stored under that id.
  const platform::Guid runId = player ? player->LastActiveGameId.value_or(platform::Guid()) : platform::Guid();
  return GetGameContext(_dataAccess.GetGame(runId), player, events);
}

GameContext GameContextProvider::GetGameContext(Ptr<Game> game, Ptr<Player> player, Ptr<EventContainer> events) const {
  if (!player) player = _dataAccess.GetPlayerState();
  return GameContext(_container, game, player, events);
}

OutOfGameContext ContextProvider::GetContext(Ptr<Player> player,
                                             Ptr<OutOfGameContext::NotificationList> notifications) const {
  if (!player) player = _dataAccess.GetPlayerState();
  return OutOfGameContext(_container, player, _container.GetInstance<GameSignalController>(), notifications);
}

}  // namespace engine
