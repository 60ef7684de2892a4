/*
 * Fills one row from a quest: picture, texts, progress, and for a claimed quest the time until its
 * successor. Show can be called again on the same row with another quest, so it resets what the
 * former one left running. When the countdown ends, the row only calls the function that it was
 * given; fetching new quests is up to the caller.
 */
#include "client/screens/quests/quest_row.h"

#include <algorithm>

#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/screens/quests/quest_models.h"
#include "client/state/quests/quests_content.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/utils/time/time_texts.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/progress_trackers.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/entity/entity_group.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

void QuestItemView::Show(const engine::QuestDTO& quest, std::function<void()> refreshQuest) {
  const DailyQuestAsset& asset = _needs->Resources.GetDailyQuest(quest.Id);
  _picture->SetPicture(asset.Picture());
  _questName->SetText(asset.Title());
  // The numbers and icons go into the template first, so that the parser also sees the icon tags.
  _objectiveText->SetText(_needs->Descriptions.ParseDescription(
      Format(asset.TextTemplate(), GetQuestCurrentProgress(quest), quest.Target, IconsOf(asset))));
  _progressSlider->SetValue(ProgressOf(quest));
  _progressText->SetParams(GetQuestCurrentProgress(quest), quest.Target);
  // Read once for each Show; a later change of the connection doesn't reach the row by itself.
  _stateAnimator->SetBool("IsOnline", _needs->Internet.HasInternetConnection().Value());

  using enum QuestRerollStateType;
  // Stops the countdown of the quest shown before. It has to precede the return below, or a row
  // that now holds an unclaimed quest would go on counting.
  _countdown.Dispose();
  const auto claimed = As<const engine::ClaimedQuestDTO>(quest);
  if (!claimed) return _stateAnimator->SetState(Is<engine::ActiveQuestDTO>(quest) ? InProgress : QuestCompleted);
  _stateAnimator->SetState(OnCooldown);
  // Negative remainders are shown as zero.
  const auto showTime = [this](std::int32_t seconds) {
    _timeToNextQuest->SetText(TimeParseUtil::GetFormattedTime(std::max(seconds, 0)));
  };
  // Replaces any old text before the timer reports for the first time.
  showTime(0);
  // Comes last, because the timer may call `refreshQuest` at once, and the row is complete by
  // then.
  _countdown = Timer::StartNewTimer(_needs->Clock.GetRemainingSeconds(claimed->CooldownEnd.ToUtc()), showTime,
                                    /*ignoreTimescale=*/true, std::move(refreshQuest));
}

std::string QuestItemView::IconsOf(const DailyQuestAsset& asset) const {
  // The pointer form of the cast gives null for a tracker of another kind, and the quest then has
  // no icons.
  const auto* const tracker = dynamic_cast<const engine::ISymbolRelatedProgressTrackerMetadata*>(&asset.Data());
  if (!tracker || !tracker->TargetEntities) return {};
  std::string icons;
  if (const auto group = tracker->TargetEntities->Get(_needs->Contexts.GetGameContext(nullptr, nullptr))) {
    // Two entities A and B become "<#A><#B>", without a separator.
    for (const Guid& id : group->GetAllEntityIds()) icons += "<#" + id.ToString() + ">";
  }
  return icons;
}

void QuestItemView::Describe(Description<QuestItemView>& type) {
  // Lists the seven parts that belong to the scene. `_needs` and `_countdown` are left out, since
  // Inject and Show fill them.
  type.Members<&QuestItemView::_picture, &QuestItemView::_questName, &QuestItemView::_objectiveText,
               &QuestItemView::_progressSlider, &QuestItemView::_progressText, &QuestItemView::_timeToNextQuest,
               &QuestItemView::_stateAnimator>();
}

}  // namespace client
