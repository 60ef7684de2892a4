#include "client/run/panels/voyage.h"

#include "client/contracts/active_game_status.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/motion/animator.h"

namespace client {

void Voyage::Initialize() {
  // Nothing ashore concerns a player who has yet to rise.
  const bool isNewcomer = _playerData.PlayerLevelIndex().Data().Value() == 0;
  const std::int64_t spinsBefore = _gameData.TotalSpinAmountInGame().Value();
  MergeWithoutReturnValue(_gameData.TotalSpinAmountInGame(), _scenes.OpenedScenesIndex().ObserveAnyChange())
      .Subscribe([=, this] {
        const bool hasSetOut = isNewcomer || _gameData.TotalSpinAmountInGame().Value() != spinsBefore;
        const bool isOver = _scenes.OpenedScenesIndex().Contains(SceneConsts::EndRunScreen);
        _isUnderWay.Set(hasSetOut && !isOver);
        _doTabsCall.Set(isOver || (!hasSetOut && _run.DidStartFromAppLaunch));
      })
      .AddTo(_subscriptions);
}

void VoyageLook::OnEnable() {
  const auto tell = [this](std::string_view flag) {
    return [this, flag](bool is) { GetNode().Get<platform::Animator>()->SetBool(flag, is); };
  };
  _tabs->IsFolded.Subscribe(tell("AreTabsFolded")).AddTo(UntilDisabled());
  _voyage->DoTabsCall().Subscribe(tell("DoTabsCall")).AddTo(UntilDisabled());
}

}  // namespace client
