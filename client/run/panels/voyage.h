// The player is under way from the first spin after the board has come up until the run's closing page. What has
// nothing to do with the run keeps quiet meanwhile.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace client {

class GameDataController;
class MinimizeNavigationBarController;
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
  // On the closing page, and when the game has just been opened: whoever sails on knows what waits ashore.
  platform::ReadOnlyReactiveProperty<bool> DoTabsCall() const { return _doTabsCall; }

 private:
  const ActiveGameStatus& _run;
  const GameDataController& _gameData;
  PlayerDataController& _playerData;
  const ScenesController& _scenes;
  platform::ReactiveProperty<bool> _isUnderWay;
  platform::ReactiveProperty<bool> _doTabsCall;
  platform::DisposalList _subscriptions;
};

// Tells the animator beside it by flags whether the tabs call and are folded, which that forgets whenever it is out of
// sight.
class VoyageLook final : public platform::Component {
 public:
  void Inject(const Voyage& voyage, const MinimizeNavigationBarController& tabs) {
    _voyage = voyage;
    _tabs = tabs;
  }

 private:
  void OnEnable() override;

  platform::Ptr<const Voyage> _voyage;
  platform::Ptr<const MinimizeNavigationBarController> _tabs;
};

}  // namespace client
