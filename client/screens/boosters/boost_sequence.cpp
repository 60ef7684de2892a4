#include "client/screens/boosters/boost_sequence.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/game_time.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"

namespace client {

namespace SceneConsts {
constexpr SceneName BoostSymbolOnGame = "BoostSymbolOnGame";
}

using namespace platform;

Task<> ShowBoostSymbolOnGameBoard(ScenesController& scenes, BoostSymbolModel model) {
  const auto sequence = co_await ShowSceneAs<BoostSymbolSequenceController>(scenes, SceneConsts::BoostSymbolOnGame);
  try {
    co_await sequence->PlaySequence(model);
  } catch (const Exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_await scenes.UnloadScene(SceneConsts::BoostSymbolOnGame);
}

void BoostSymbolSequenceController::Describe(Description<BoostSymbolSequenceController>& type) {
  using Self = BoostSymbolSequenceController;
  type.Base<SceneController>()
      .Members<&Self::_stateAnimator, &Self::_carrier, &Self::_middleLocation, &Self::_preBoosterSymbol,
               &Self::_postBoosterSymbol, &Self::_flyInDuration, &Self::_flyOutDuration>();
}

Task<> BoostSymbolSequenceController::PlaySequence(BoostSymbolModel model) {
  using enum BoostSymbolSequenceState;
  const float speed = GameTime::TimeScale();
  _stateAnimator->Animator().SetSpeed(speed);
  const auto tileWith = [&, symbol = _needs->Resources.GetSymbol(model.SymbolId)](std::optional<Guid> booster) {
    return EntityUIOptionModel{.Entity = OptionalEntityInstance(*symbol, booster, model.IsUpgraded),
                               .ShowInformationWhenClicked = false};
  };
  co_await _preBoosterSymbol->SetData(tileWith({}), /*andActivate=*/true);
  _carrier->SetPosition(model.StartingScreenPosition);
  _stateAnimator->SetState(model.IsFromInventory ? EntranceFromInventory : EntranceFromBoard);
  co_await TweenPosition(*_carrier, _middleLocation->Position(), _flyInDuration / speed);

  co_await _preBoosterSymbol->ForceDeactivateWithoutPool();
  co_await _postBoosterSymbol->SetData(tileWith(model.BoosterId), /*andActivate=*/true);
  _stateAnimator->SetState(Boost);
  co_await GetAwaitableFinishState(_stateAnimator->Animator())->GetTaskPostLastUpdate();

  _stateAnimator->SetState(model.IsFromInventory ? ExitFromInventory : ExitToBoard);
  co_await TweenPosition(*_carrier, model.StartingScreenPosition, _flyOutDuration / speed);
}

}  // namespace client
