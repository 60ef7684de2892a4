#include "client/state/quests/quests_content.h"

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/quests_config.h"
#include "engine/dto/progress_dto.h"
#include "engine/dto/quests_dto.h"

namespace client {
namespace {

template <class TKind>
std::int32_t CountQuests(const engine::QuestsDTO& quests) {
  return static_cast<std::int32_t>(
      std::ranges::count_if(quests.Quests, [](const auto& quest) { return platform::Is<TKind>(*quest); }));
}

}  // namespace

std::int64_t GetQuestCurrentProgress(const engine::QuestDTO& quest) {
  const auto active = platform::As<const engine::ActiveQuestDTO>(quest);
  return active ? active->CurrentProgress : quest.Target;
}

void QuestsContentController::Initialize() {
  _lists = MergeWithoutReturnValue(_needs.PlayerData.Quests(), IsBlocked()).Subscribe([this] {
    if (!IsBlocked().Value()) OnQuestChange(_needs.PlayerData.Quests().Value());
  });
}

void QuestsContentController::OnNewPlayer(const engine::PlayerDTO&) {
  const engine::QuestsConfig& config = *_needs.Resources.GetGameConfig().Data().QuestsConfig;
  RefreshUnlockFlag(_isFeatureUnlocked, _needs.MetaBridge, *config.LockCondition);
}

void QuestsContentController::OnQuestChange(const platform::Ref<const engine::QuestsDTO>& quests) {
  if (!quests) return;
  _displayQuestDto.SetValueAndForceNotify(quests);
  _didFinishedAllQuests.Set(CountQuests<engine::ActiveQuestDTO>(*quests) == 0);
  _claimableRewardAmount.Set(CountQuests<engine::ClaimableQuestDTO>(*quests));
  _hasAnyQuestReward.Set(_claimableRewardAmount.Value() > 0);
}

platform::Task<> QuestsContentController::ShowQuestsWhenAvailable() {
  co_await WaitUntil([this] { return !_holdNotification.IsUsed() && _displayQuestDto.Value(); });
  if (_needs.PlayerData.Progress().Value()->PlayerXpData.LevelIndex == 1) co_return;
  if (!std::exchange(_hasHadItsWindow, true)) NeedToShow.Set(true);
}

}  // namespace client
