// Greets the first run in a world with its rules, a later one with what is new about it, and each run of a tournament
// unless that is only begun anew. Later the board has a button for them.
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

  Greeting Kind() const override { return Greeting::NewRules; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  const GameDataController& _gameData;
  HeroesData& _heroesData;
};

}  // namespace client
