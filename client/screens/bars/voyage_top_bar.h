// While the player is under way, the top bar has nothing but the way to the menu. Between two stages it shows again
// what the rewards are added to.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class GameDataController;
class ScenesController;
class TopBarRequestsQueueController;
class Voyage;

class VoyageTopBar final : public platform::IInitializable, public platform::IDisposable {
 public:
  VoyageTopBar(const GameDataController& gameData, const Voyage& voyage, const ScenesController& scenes,
               TopBarRequestsQueueController& topBar)
      : _gameData(gameData), _voyage(voyage), _scenes(scenes), _topBar(topBar) {}

  void Initialize() override;
  void Dispose() override;

 private:
  platform::Hold ShowEverything() const;

  const GameDataController& _gameData;
  const Voyage& _voyage;
  const ScenesController& _scenes;
  TopBarRequestsQueueController& _topBar;
  platform::DisposalList _subscriptions;
  platform::Hold _quiet;
  platform::Hold _onTheMap;
};

}  // namespace client
