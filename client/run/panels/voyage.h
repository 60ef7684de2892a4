// The player is under way until the run's closing page, and what has nothing to do with the run keeps quiet meanwhile.
// Only whoever has just opened the game, or looked at something ashore, may have more to do there, and sets out with
// the next spin.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace client {

class GameDataController;
class PlayerDataController;
class ScenesController;
struct ActiveGameStatus;

class Voyage final : public platform::IInitializable, public platform::IDisposable {
 public:
  Voyage(const ActiveGameStatus& run, const GameDataController& gameData, PlayerDataController& playerData,
         const ScenesController& scenes)
      : _run(run), _gameData(gameData), _playerData(playerData), _scenes(scenes) {}
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsUnderWay() const { return _isUnderWay; }

 private:
  const ActiveGameStatus& _run;
  const GameDataController& _gameData;
  PlayerDataController& _playerData;
  const ScenesController& _scenes;
  platform::ReactiveProperty<bool> _isUnderWay;
  platform::DisposalList _subscriptions;
};

// Tells the animator beside it by a flag, which that forgets whenever it is out of sight.
class VoyageLook final : public platform::Component {
 public:
  void Inject(const Voyage& voyage) { _voyage = voyage; }

 private:
  void OnEnable() override;

  platform::Ptr<const Voyage> _voyage;
};

}  // namespace client
