#include "client/screens/quests/quests_popup.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "engine/dto/quests_dto.h"
#include "platform/scene/component_type.h"

namespace client {

namespace SceneConsts {
constexpr SceneName DailyQuests = "DailyQuests";
}

using namespace platform;

Task<> ShowQuestsWindow(ScenesController& scenes) {
  if (scenes.GetLoadedSceneController(SceneConsts::DailyQuests))
    co_return co_await scenes.WaitUntilSceneIsUnloaded(SceneConsts::DailyQuests);
  co_await ShowChoicePopup<QuestsSceneController>(scenes, SceneConsts::DailyQuests);
}

Task<> QuestsSceneController::Converse() {
  const Task<std::size_t> closed = NextChoice();
  // Lets the engine replace quests whose time is over.
  co_await _metaEngineBridge->RefreshPlayerData();
  co_await closed;
}

Task<> QuestShowerCoordinator::TryShow(PopupMoment moment) {
  const Ref<const engine::QuestsDTO> quests = _quests.DisplayQuestDto().Value();
  if (!quests || quests->Quests.empty()) co_return;
  const auto isUnclaimed = [](const auto& quest) { return !Is<engine::ClaimedQuestDTO>(*quest); };
  const bool isDue =
      moment.DidStartFromAppLaunch ? std::ranges::any_of(quests->Quests, isUnclaimed) : _quests.NeedToShow.Value();
  if (!isDue) co_return;
  _quests.NeedToShow.Set(false);
  co_await ShowQuestsWindow(_scenes);
}

void DailyQuestsButton::Inject(ScenesController& scenes, const QuestsContentController& quests,
                               const GameDataController& gameData, const IInGameNotificationCoordinator& coordinator) {
  _scenes = scenes;
  _quests = quests;
  _gameData = gameData;
  _coordinator = coordinator;
}

void DailyQuestsButton::Start() {
  ShowCountOf(_quests->ClaimableRewardAmount());
  for (const auto& flag : {_quests->IsFeatureUnlocked(), _coordinator->IsBusy()})
    flag.Subscribe([this](bool) { OnDataOrLobbyBusyChanged(); }).AddTo(UntilDestroyed());
}

void DailyQuestsButton::OnDataOrLobbyBusyChanged() {
  if (!_quests->IsFeatureUnlocked().Value()) return SetState(LockedFeature::Locked);
  const bool waits = _coordinator->IsBusy().Value() && !_gameData->IsInChallenge();
  SetState(waits ? LockedFeature::Unlocked : LockedFeature::PlayUnlock);
}

void QuestTabController::Start() {
  SetSelected(true);
  ShowCountOf(_quests->ClaimableRewardAmount());
}

Task<> QuestTabController::Open() { co_return ButtonClicked.Invoke(); }

void MetaDailiesButtonController::Inject(ScenesController& scenes, const QuestsContentController& quests,
                                         const SeasonPassContext& seasonPass) {
  _scenes = scenes;
  _quests = quests;
  _seasonPass = seasonPass;
}

void MetaDailiesButtonController::Start() {
  CombineLatest([](std::int32_t ofQuests, std::int32_t ofSeason) { return ofQuests + ofSeason; },
                _quests->ClaimableRewardAmount(), _seasonPass->ClaimableCount())
      .Subscribe([this](std::int32_t amount) { _rewardAmount.Set(amount); })
      .AddTo(UntilDestroyed());
  ShowCountOf(_rewardAmount);
  _quests->IsFeatureUnlocked()
      .Subscribe([this](bool isUnlocked) { SetState(isUnlocked ? LockedFeature::PlayUnlock : LockedFeature::Locked); })
      .AddTo(UntilDestroyed());
}

}  // namespace client
