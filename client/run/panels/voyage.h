// The player is under way from the first spin after the board has come up until the run's closing page. What has
// nothing to do with the run keeps quiet meanwhile.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace client {

class GameDataController;
class PlayerDataController;
class ScenesController;

class Voyage final : public platform::IInitializable, public platform::IDisposable {
 public:
  Voyage(const GameDataController& gameData, PlayerDataController& playerData, const ScenesController& scenes)
      : _gameData(gameData), _playerData(playerData), _scenes(scenes) {}
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsUnderWay() const { return _isUnderWay; }

 private:
  const GameDataController& _gameData;
  PlayerDataController& _playerData;
  const ScenesController& _scenes;
  platform::ReactiveProperty<bool> _isUnderWay;
  platform::DisposalList _subscriptions;
};

// Tells the animator beside it, as the flag IsUnderWay, which that forgets whenever it is out of sight.
class VoyageLook final : public platform::Component {
 public:
  void Inject(const Voyage& voyage) { _voyage = voyage; }

 private:
  void OnEnable() override;

  platform::Ptr<const Voyage> _voyage;
};

}  // namespace client
