#include "client/notifications/quests.h"

#include <algorithm>

#include "client/contracts/screens/quests.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/quests/quests_content.h"
#include "client/ui/toasts/progress_toasts.h"
#include "engine/dto/quests_dto.h"
#include "engine/model/notifications/progress.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"
#include "platform/text/localization.h"

namespace client {

using namespace platform;

namespace {

class ShowQuestsRefreshedImmediateNotification final : public IImmediateNotification {
 public:
  explicit ShowQuestsRefreshedImmediateNotification(QuestsContentController& quests) : _quests(quests) {}

  Task<bool> Handle(ScenesController&, InputState) override {
    co_await _quests.ShowQuestsWhenAvailable();
    co_return true;
  }

 private:
  QuestsContentController& _quests;
};

}  // namespace

void QuestNotificationHandler::Initialize() {
  _needs.Notifications.Notifications()
      .ObserveAdd()
      .Subscribe([this](const auto& added) { OnNotificationAdded(*added.Value); })
      .AddTo(_subscriptions);
  _needs.PlayerData.Quests().Subscribe([this](const auto&) { OnNewPlayer(); }).AddTo(_subscriptions);
}

void QuestNotificationHandler::OnNotificationAdded(const engine::INotification& notification) {
  if (Is<engine::QuestsRefreshedNotification>(notification)) _wereRenewed = true;
  if (const auto progress = As<const engine::QuestProgressNotification>(notification))
    _progressed.push_back(progress->QuestId);
  if (const auto completed = As<const engine::QuestCompletedNotification>(notification))
    AfterSpin([this, quest = completed->QuestId] { ShowCompletion(quest); }).Forget();
}

void QuestNotificationHandler::OnNewPlayer() {
  if (!_needs.PlayerData.Quests().Value()) return;
  for (const Guid& questId : std::exchange(_progressed, {}))
    AfterSpin([this, questId] { ShowProgress(questId); }).Forget();
  if (std::exchange(_wereRenewed, false)) AfterSpin([this] { SyncRenewedQuests(); }).Forget();
}

// Waits until a spin has been shown, because a toast of "Pay Your Way" would tell while the reels still turn that the
// toll is paid, and because the quests' state is that before the spin until then.
Task<> QuestNotificationHandler::AfterSpin(std::function<void()> act) const {
  co_await WhenFalse(_needs.Quests.IsBlocked());
  act();
}

void QuestNotificationHandler::ShowProgress(Guid questId) const {
  const auto& all = _needs.PlayerData.Quests().Value()->Quests;
  const auto quest = std::ranges::find(all, questId, [](const auto& one) { return one->Id; });
  if (quest == all.end()) return Log::Error("Unable to find quest state " + questId.ToString());
  _needs.Toasts.RequestToShowToast(CreateQuestProgressToast(_needs.Resources.GetDailyQuest(questId),
                                                            GetQuestCurrentProgress(**quest), (*quest)->Target));
}

void QuestNotificationHandler::ShowCompletion(Guid questId) const {
  ToastModel toast = CreateQuestCompletedToast(_needs.Resources.GetDailyQuest(questId),
                                               TheLocalization().Translate("Code/Quest Completed title template"));
  toast.OnClick = [this] {
    if (_needs.Quests.HasAskedToShow()) ShowQuestsWindow(_needs.Scenes).Forget();
  };
  _needs.Toasts.RequestToShowToast(std::move(toast));
}

void QuestNotificationHandler::SyncRenewedQuests() const {
  const Ref<const engine::QuestsDTO> quests = _needs.PlayerData.Quests().Value();
  const auto reached = std::ranges::count_if(quests->RewardTrackEntries, [&](const engine::RewardTrackEntryDTO& entry) {
    return entry.CompletionAmount <= quests->AccumulatedRewardTrackPoints;
  });
  if (reached + _needs.Quests.ClaimableRewardAmount().Value() < std::ssize(quests->RewardTrackEntries)) return;
  _needs.Quests.OnRenewed();
  _needs.Notifications.AddImmediateNotification(Make<ShowQuestsRefreshedImmediateNotification>(_needs.Quests));
}

}  // namespace client
