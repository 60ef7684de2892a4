#include "client/run/spare/active_quest.h"

#include <algorithm>

#include "client/run/board/slot_machine.h"
#include "platform/async/application.h"
#include "platform/core/per_application.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

Ptr<DailyQuestMetadata> ActiveQuestState::Metadata() const { return GameResourceManager::GetDailyQuestMetadata(Id); }

float ActiveQuestState::PercentageProgress() const {
  return DidReachTarget() ? 1 : std::clamp(static_cast<float>(CurrentProgress) / static_cast<float>(Target), 0.f, 1.f);
}

std::string ActiveQuestState::GetTextualDescriptionWithProgress() const {
  return Metadata() ? Metadata()->GetTextualDescriptionWithProgress(*this) : "";
}

void ActiveQuestState::Init() {
  if (!DateRefreshed && !DateClaimed) DateRefreshed = Application::Loop().UtcNow();
}

void ActiveQuestState::Register() {
  if (Metadata()) Metadata()->RegisterToQuestEvents(Ref<ActiveQuestState>(this)).Forget();
}

void ActiveQuestState::UnregisterToQuestEvents() {
  if (Metadata()) Metadata()->UnregisterToQuestEvents(*this);
}

void ActiveQuestState::SetProgress(std::int64_t value) {
  const std::int64_t progress = std::min(std::max<std::int64_t>(value, 0), Target);
  if (IsDone() || progress == CurrentProgress) return;
  CurrentProgress = progress;
  if (DidReachTarget()) return MarkResolve();
  Progressed.Invoke(*this);
}

void ActiveQuestState::MarkResolve() {
  const Ref<ActiveQuestState> alive(this);  // the definition may be its last holder
  UnregisterToQuestEvents();
  Completed.SafeInvoke(*this);
  Completed.RemoveAll();
  Progressed.RemoveAll();
}

void ActiveQuestState::MarkClaimed(DateTime verifiedUtcTime) {
  DateClaimed = verifiedUtcTime;
  DateRefreshed.reset();
  CurrentProgress = 0;
}

void ActiveQuestState::Merge(Ptr<const ActiveQuestState> toMerge) {
  if (!toMerge || toMerge->Id != Id) return;
  DateClaimed = std::max(DateClaimed, toMerge->DateClaimed);
  DateRefreshed = std::max(DateRefreshed, toMerge->DateRefreshed);
  CurrentProgress = std::max(CurrentProgress, toMerge->CurrentProgress);
  Reward = std::max(Reward, toMerge->Reward);
  Target = std::max(Target, toMerge->Target);
}

Ref<ActiveQuestState> DailyQuestMetadata::CreateQuestInstance() const {
  return Make<ActiveQuestState>(Id(), /*target=*/1'000'000, /*reward=*/4242);
}

Task<> DailyQuestMetadata::RegisterToQuestEvents(Ref<ActiveQuestState> quest) {
  co_await SlotMachine::WaitForInstance();
  if (!quest || std::ranges::count(_activeQuests, quest) != 0) co_return;
  _activeQuests.push_back(quest);
  UnregisterToQuestEventsInternal();
  RegisterToQuestEventsInternal();
}

void DailyQuestMetadata::UnregisterToQuestEvents(const ActiveQuestState& quest) {
  std::erase_if(_activeQuests, [&](const Ref<ActiveQuestState>& active) { return active.Get() == &quest; });
  if (_activeQuests.empty()) UnregisterToQuestEventsInternal();
}

std::string DailyQuestMetadata::GetTextualDescriptionWithProgress(const ActiveQuestState& quest) const {
  return Format("{0} (<style=verb>{1:N0}/{2:N0}</>)", GetTextualDescription(quest), quest.CurrentProgress,
                quest.Target);
}

void DailyQuestMetadata::Advance(void (ActiveQuestState::*change)(std::int64_t), std::int64_t value) {
  // A copy, since a quest that is completed leaves the list.
  for (const Ref<ActiveQuestState>& quest : std::vector(_activeQuests.rbegin(), _activeQuests.rend()))
    ((*quest).*change)(value);
}

std::vector<Ref<DailyQuestMetadata>>& GameResourceManager::DailyQuests() {
  return PerApplication<std::vector<Ref<DailyQuestMetadata>>>();
}

Ptr<DailyQuestMetadata> GameResourceManager::GetDailyQuestMetadata(const Guid& id) {
  const auto found = std::ranges::find(DailyQuests(), id, [](const auto& definition) { return definition->Id(); });
  return found == DailyQuests().end() ? nullptr : found->Get();
}

}  // namespace client
