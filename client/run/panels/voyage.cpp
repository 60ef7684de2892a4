/*
 * Decides whether the player is under way by comparing the game's spin total with the total when
 * they were last ashore. VoyageLook passes the result to its animator each time it is enabled.
 */
#include "client/run/panels/voyage.h"

#include "client/contracts/active_game_status.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/motion/animator.h"

namespace client {

void Voyage::Initialize() {
  const bool comesFromAshore = _run.DidStartFromAppLaunch && _playerData.PlayerLevelIndex().Data().Value() > 0;
  // A total of 0 already differs from -1, so without a start from ashore the player is under way
  // before the first spin.
  std::int64_t spinsWhenAshore = comesFromAshore ? _gameData.TotalSpinAmountInGame().Value() : -1;
  MergeWithoutReturnValue(_gameData.TotalSpinAmountInGame(), _scenes.OpenedScenesIndex().ObserveAnyChange(),
                          _scenes.IsAnyNavBarSceneOpened())
      .Subscribe([this, spinsWhenAshore]() mutable {
        const std::int64_t spins = _gameData.TotalSpinAmountInGame().Value();
        // If a page ashore is open at a total of 12, 12 is remembered. Closing the page changes
        // nothing, and the spin that makes it 13 sets out.
        if (_scenes.IsAnyNavBarSceneOpened().Value()) spinsWhenAshore = spins;
        _isUnderWay.Set(spins != spinsWhenAshore && !_scenes.OpenedScenesIndex().Contains(SceneConsts::EndRunScreen));
      })
      .AddTo(_subscriptions);
}

void VoyageLook::OnEnable() {
  _voyage->IsUnderWay()
      .Subscribe([this](bool is) { GetNode().Get<platform::Animator>()->SetBool("IsUnderWay", is); })
      .AddTo(UntilDisabled());
}

}  // namespace client
