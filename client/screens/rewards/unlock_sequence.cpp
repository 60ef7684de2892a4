#include "client/screens/rewards/unlock_sequence.h"

#include <algorithm>
#include <limits>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/rewards/feature_pages.h"
#include "client/screens/rewards/unlock_display.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/scenes/popups.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/model/notifications/progress.h"
#include "platform/async/answer.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using UnlockSequence = UnlockEntitiesAndFeaturesSequenceController;
using UnlockSequenceModel = UnlockEntitiesAndFeaturesSequenceModel;

namespace {

Task<> ReportIfFails(Task<> step) {
  try {
    co_await UnlessClosed(step);
  } catch (const CancelledException&) {
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

}  // namespace

UnlockSequenceModel UnlockSequenceModel::CreateForWorldEnded(const GameDataController& gameData,
                                                             const UnlockProgressionRepository& progressionRepository,
                                                             const VarnholdResourceProvider& resourceProvider) {
  const std::int32_t worldIndex =
      GetHeroWorldIndex(resourceProvider, gameData.WorldId(), gameData.CurrentHero()).value_or(-1);
  UnlockSequenceModel model;
  if (worldIndex < 0) return model;
  for (const auto& symbol :
       progressionRepository.GetWorldUnlockModel(gameData.CurrentHero(), worldIndex).SymbolsUnlocked)
    model.Unlocks.emplace_back(symbol->Id());
  return model;
}

UnlockSequenceModel UnlockSequenceModel::Create(const UnlockProgressionRepository& progressionRepository,
                                                std::span<const Ref<engine::HeroLevelUpNotification>> levelUps) {
  std::int32_t left = std::numeric_limits<std::int32_t>::max();
  std::int32_t reached = 0;
  for (const auto& levelUp : levelUps) {
    left = std::min(left, levelUp->LevelUpAggregatedData.PreviousLevelIndex);
    reached = std::max(reached, levelUp->LevelUpAggregatedData.CurrentLevelIndex);
  }
  UnlockSequenceModel model;
  for (const auto& symbol : progressionRepository.GetLevelJumpModel(left, reached).SymbolsUnlocked)
    model.Unlocks.emplace_back(symbol->Id());
  return model;
}

void UnlockSequence::Describe(Description<UnlockSequence>& type) {
  type.Base<SceneController>()
      .Members<&UnlockSequence::_display, &UnlockSequence::_entrance, &UnlockSequence::_continueButton,
               &UnlockSequence::_visitButton>();
}

Task<std::optional<UnlockFeaturesType>> UnlockSequence::StartSequence(UnlockSequenceModel model) {
  for (const Unlock& unlock : model.Unlocks) co_await ReportIfFails(Present(unlock));
  co_return _wanted;
}

Task<> UnlockSequence::Present(Unlock unlock) {
  co_await _display->Show(unlock);
  _entrance->SetTrigger("Show");
  const auto feature = std::get_if<UnlockFeaturesType>(&unlock);
  _visitButton->GetNode().SetActive(feature != nullptr);
  Answer<bool> isVisited;
  const Subscription leaving = _continueButton->Clicked.Add([&isVisited] { isVisited.Give(false); });
  const Subscription visiting = _visitButton->Clicked.Add([&isVisited] { isVisited.Give(true); });
  if (co_await isVisited.Wait()) _wanted = *feature;
  co_await _display->FlyToItsPlace();
}

Task<> ShowUnlockSequence(ScenesController& scenes, UnlockSequenceModel model) {
  if (model.Unlocks.empty()) co_return;
  const auto screen = co_await ShowSceneAs<UnlockSequence>(scenes, SceneConsts::UnlockSequenceScreen);
  const std::optional<UnlockFeaturesType> wanted = co_await screen->StartSequence(std::move(model));
  const FeaturePages& pages = screen->Pages();
  co_await scenes.UnloadScene(SceneConsts::UnlockSequenceScreen);
  if (!wanted) co_return;
  co_await pages.Show(*wanted);
  // What comes next would open unseen beneath it.
  co_await WhenFalse(scenes.IsAnyNavBarSceneOpened());
}

}  // namespace client
