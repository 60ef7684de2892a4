// Over the board the top bar has nothing but the way to the menu, and once the player is under way, the tabs fold,
// unless opened by hand; before, they can be folded by hand. After a stage it shows the level that the stars go to, and
// after the run all that its rewards are added to. The tutorial leads through its runs without either bar.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class GameDataController;
class MinimizeNavigationBarController;
class NavigationBarReturnBackHandler;
class ScenesController;
class TopBarRequestsQueueController;
class Voyage;

class VoyageBars final : public platform::IInitializable, public platform::IDisposable {
 public:
  VoyageBars(const GameDataController& gameData, const ScenesController& scenes, TopBarRequestsQueueController& topBar,
             NavigationBarReturnBackHandler& navigationBar, MinimizeNavigationBarController& minimizer,
             const Voyage& voyage)
      : _gameData(gameData),
        _scenes(scenes),
        _topBar(topBar),
        _navigationBar(navigationBar),
        _minimizer(minimizer),
        _voyage(voyage) {}

  void Initialize() override;
  void Dispose() override;

 private:
  const GameDataController& _gameData;
  const ScenesController& _scenes;
  TopBarRequestsQueueController& _topBar;
  NavigationBarReturnBackHandler& _navigationBar;
  MinimizeNavigationBarController& _minimizer;
  const Voyage& _voyage;
  platform::DisposalList _subscriptions;
  platform::Hold _quiet;
  platform::Hold _whereRewardsCome;
  platform::Hold _withoutTabs;
  platform::Hold _foldable;
  platform::Hold _folded;
};

}  // namespace client
