#include "client/run/panels/voyage.h"

#include "client/contracts/active_game_status.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/motion/animator.h"

namespace client {

void Voyage::Initialize() {
  const bool isBackFromAshore = _run.DidStartFromAppLaunch && _playerData.PlayerLevelIndex().Data().Value() > 0;
  const std::int64_t spinsBefore = _gameData.TotalSpinAmountInGame().Value();
  MergeWithoutReturnValue(_gameData.TotalSpinAmountInGame(), _scenes.OpenedScenesIndex().ObserveAnyChange())
      .Subscribe([=, this] {
        const bool hasSetOut = !isBackFromAshore || _gameData.TotalSpinAmountInGame().Value() != spinsBefore;
        _isUnderWay.Set(hasSetOut && !_scenes.OpenedScenesIndex().Contains(SceneConsts::EndRunScreen));
      })
      .AddTo(_subscriptions);
}

void VoyageLook::OnEnable() {
  _voyage->IsUnderWay()
      .Subscribe([this](bool is) { GetNode().Get<platform::Animator>()->SetBool("IsUnderWay", is); })
      .AddTo(UntilDisabled());
}

}  // namespace client
