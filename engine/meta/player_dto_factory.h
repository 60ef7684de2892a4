// Describes the player to the client, after every request. The task fails if the world of a stored run is missing in
// content.
#pragma once

#include "platform/async/task.h"
#include "platform/core/ref.h"

namespace engine {

class GameMetadataController;
class GameRunsOverviewDTO;
class GameSignalController;
class IDebug;
class IGameContext;
class IGameDataAccess;
class ITimeUtils;
struct PlayerDTO;
struct XpDetailsDTO;

class PlayerDtoFactory {
 public:
  PlayerDtoFactory(const GameMetadataController& content, const ITimeUtils& timeUtils, IDebug& debug,
                   IGameDataAccess& dataAccess, GameSignalController& signals)
      : _content(content), _timeUtils(timeUtils), _debug(debug), _dataAccess(dataAccess), _signals(signals) {}

  // Values that depend on a run use the run of the context, or else the one that the player was in last. The caller
  // must keep the context until the task has ended.
  platform::Task<platform::Ref<const PlayerDTO>> Create(const IGameContext& context) const;

 private:
  platform::Task<platform::Ref<const PlayerDTO>> Describe(const IGameContext& context) const;
  platform::Task<GameRunsOverviewDTO> MapGamesToRunsOverview(const IGameContext& context) const;
  platform::Task<XpDetailsDTO> CollectXpDetails(const IGameContext& context) const;

  const GameMetadataController& _content;
  const ITimeUtils& _timeUtils;
  IDebug& _debug;
  IGameDataAccess& _dataAccess;
  GameSignalController& _signals;
};

}  // namespace engine
