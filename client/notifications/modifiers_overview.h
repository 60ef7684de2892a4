// Greets a run with its world's rules, unless the game has just been launched or a tournament is only begun anew.
#pragma once

#include "client/contracts/run/greetings.h"

namespace client {

class GameDataController;
class HeroesData;
class ScenesController;

class ModifiersOverviewStep final : public IGreeter {
 public:
  ModifiersOverviewStep(ScenesController& scenes, const GameDataController& gameData, HeroesData& heroesData)
      : _scenes(scenes), _gameData(gameData), _heroesData(heroesData) {}

  Greeting Kind() const override;
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  const GameDataController& _gameData;
  HeroesData& _heroesData;
};

}  // namespace client
