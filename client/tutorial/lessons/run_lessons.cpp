#include "client/tutorial/lessons/run_lessons.h"

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/mid_run_shop/model.h"
#include "client/screens/mid_run_shop/shop_controller.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/progress_dto.h"
#include "engine/model/run/input_states.h"
#include "platform/container/scope.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;
using PackLesson = TutorialBoosterPackFeatureStateController;
using StakeLesson = TutorialSpinMultiplierFeatureStateController;

void PackLesson::Describe(Description<PackLesson>& type) { type.Base<TutorialFeatureStateController>(); }

void PackLesson::Init() {
  _tutorialGlobalEvents->MidRunShopOpened()
      .Subscribe([this](auto shop) { OnMidRunShopOpened(*shop); })
      .AddTo(_disposables);
}

void PackLesson::OnMidRunShopOpened(const MidRunShopModel& midRunShopModel) {
  const auto& packs = midRunShopModel.BoosterPackOffer;
  if (packs.empty() || !packs.front().IsFree() || IsRunning() || _tutorialGlobalEvents->HasTaughtSinceTheLastSpin())
    return;
  if (_playerData->Progress().Value()->StatisticsTracker.AmountOfInGameShopsOpened >= 2) return;
  PlayBoosterPackTutorialFeature().Forget();
}

Task<> PackLesson::PlayBoosterPackTutorialFeature() {
  const Hold lesson = BeginLesson();
  const Hold atTheStall = AbandonWhenClosed(SceneConsts::MidRunShop);
  // The pack itself says what it does.
  SetStep(TutorialBoosterPackFeatureStepType::TutorialBoosterPackFeaturePostFingerOnBoosterPack);
  ShowFingerAtLink();
  co_await AwaitTutorialButtonClick();
  Dispose();
}

void StakeLesson::Describe(Description<StakeLesson>& type) { type.Base<TutorialFeatureStateController>(); }

void StakeLesson::Init() {
  _tutorialGlobalEvents->PreSpinInputState()
      .Subscribe([this](const auto& state) { OnPreSpinInputStateChange(state).Forget(); })
      .AddTo(_disposables);
}

Task<> StakeLesson::OnPreSpinInputStateChange(Ref<const engine::PreSpinInputState> preSpinInputState) {
  if (!_isFirstTimePlayerPrefField.Value() || !preSpinInputState) co_return;
  if (preSpinInputState->SpinInvestmentOptions.size() <= 1) co_return;
  // A stage's first spin is offered while the stage is still being announced.
  co_await WaitUntil([this] { return IsFreeToTeach(); });
  // A later spin has had its own turn meanwhile.
  if (_tutorialGlobalEvents->PreSpinInputState().Value() != preSpinInputState) co_return;

  _isFirstTimePlayerPrefField.Set(false);
  const Hold lesson = BeginLesson();
  SetStep(TutorialSpinMultiplierFeatureStateStepType::ShowSpinMultiplierFingerOnSpinMultiplier);
  ShowFingerAtLink();
  co_await AwaitFirstValue(_tutorialGlobalEvents->MultipleSpinAmountChange(), Token());
  Dispose();
}

}  // namespace client
