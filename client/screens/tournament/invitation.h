// Greets the player with an invitation to the first tournament that they may enter, as a run with that hero begins.
#pragma once

#include "client/contracts/run/greetings.h"

namespace client {

class GameDataController;
class IGameController;
class ScenesController;
class TournamentContext;

class TournamentInvitationGreeter final : public IGreeter {
 public:
  TournamentInvitationGreeter(ScenesController& scenes, TournamentContext& tournament,
                              const GameDataController& gameData, IGameController& gameController)
      : _scenes(scenes), _tournament(tournament), _gameData(gameData), _gameController(gameController) {}

  Greeting Kind() const override { return Greeting::News; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  TournamentContext& _tournament;
  const GameDataController& _gameData;
  IGameController& _gameController;
};

}  // namespace client
