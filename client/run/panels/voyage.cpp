#include "client/run/panels/voyage.h"

#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/motion/animator.h"

namespace client {

namespace {
constexpr SceneName ClosingPage = "EndRunScreen";
}

void Voyage::Initialize() {
  // Nothing ashore concerns a player who has yet to rise.
  const bool isNewcomer = _playerData.PlayerLevelIndex().Data().Value() == 0;
  const std::int64_t spinsBefore = _gameData.TotalSpinAmountInGame().Value();
  MergeWithoutReturnValue(_gameData.TotalSpinAmountInGame(), _scenes.OpenedScenesIndex().ObserveAnyChange())
      .Subscribe([=, this] {
        const bool hasSetOut = isNewcomer || _gameData.TotalSpinAmountInGame().Value() != spinsBefore;
        _isUnderWay.Set(hasSetOut && !_scenes.OpenedScenesIndex().Contains(ClosingPage));
      })
      .AddTo(_subscriptions);
}

void VoyageLook::OnEnable() {
  _voyage->IsUnderWay()
      .Subscribe([this](bool isUnderWay) { GetNode().Get<platform::Animator>()->SetBool("IsUnderWay", isUnderWay); })
      .AddTo(UntilDisabled());
}

}  // namespace client
