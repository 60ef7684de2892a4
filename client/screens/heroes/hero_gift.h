// The chest that a hero has brought along, opened as their first run begins. By then that run is saved: whoever leaves
// the game over the chest finds both again.
#pragma once

#include "client/contracts/run/greetings.h"

namespace client {

class HeroesData;
class PlayerDataController;
class ScenesController;

class HeroGift final : public IGreeter {
 public:
  HeroGift(ScenesController& scenes, const HeroesData& heroes, const PlayerDataController& playerData)
      : _scenes(scenes), _heroes(heroes), _playerData(playerData) {}

  Greeting Kind() const override { return Greeting::HeroGift; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  const HeroesData& _heroes;
  const PlayerDataController& _playerData;
};

}  // namespace client
