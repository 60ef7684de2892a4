// A newcomer's first relics. The first run brings them however it ends, since the second begins with a pick of one. If
// that one is lost too, it brings another parcel.
#pragma once

#include "client/contracts/run/welcome_gift.h"

namespace client {

class Deliveries;
class GameDataController;
class PlayerDataController;
class ScenesController;
class TutorialGlobalData;
class TutorialGlobalEvents;

class WelcomeParcel final : public IWelcomeGift {
 public:
  WelcomeParcel(const TutorialGlobalData& tutorial, TutorialGlobalEvents& events,
                const PlayerDataController& playerData, const GameDataController& gameData, Deliveries& gifts,
                ScenesController& scenes)
      : _tutorial(tutorial),
        _events(events),
        _playerData(playerData),
        _gameData(gameData),
        _gifts(gifts),
        _scenes(scenes) {}

  // Unless this run has brought it already.
  platform::Task<> Give();
  platform::Task<> GiveToWinner() override;

 private:
  const TutorialGlobalData& _tutorial;
  TutorialGlobalEvents& _events;
  const PlayerDataController& _playerData;
  const GameDataController& _gameData;
  Deliveries& _gifts;
  ScenesController& _scenes;
};

}  // namespace client
