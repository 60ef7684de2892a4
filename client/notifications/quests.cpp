#include "client/notifications/quests.h"

#include <algorithm>

#include "client/contracts/screens/quests.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/notifications/progress_news.h"
#include "client/screens/rewards/new_features.h"
#include "client/state/quests/quests_content.h"
#include "client/ui/toasts/progress_toasts.h"
#include "engine/dto/quests_dto.h"
#include "engine/model/notifications/progress.h"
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

class QuestNews final : public ProgressNews {
 public:
  QuestNews(Guid id, const EngineNotificationsContainer& notifications, ToastProvider& toasts,
            const PlayerDataController& playerData, const QuestsContentController& quests,
            const VarnholdResourceProvider& resourceProvider)
      : ProgressNews(notifications, toasts),
        _id(id),
        _playerData(playerData),
        _quests(quests),
        _resourceProvider(resourceProvider) {}

 private:
  std::optional<ToastModel> Toast(ScenesController& scenes) const override {
    if (!NewFeaturesGreeter::HasToldOf(UnlockFeaturesType::DailyQuest)) return std::nullopt;
    const auto& all = _playerData.Quests().Value()->Quests;
    const auto quest = std::ranges::find(all, _id, [](const auto& one) { return one->Id; });
    if (quest == all.end() || Is<engine::ClaimedQuestDTO>(**quest)) return std::nullopt;
    const DailyQuestAsset& asset = _resourceProvider.GetDailyQuest(_id);
    const std::int64_t progress = GetQuestCurrentProgress(**quest);
    if (progress < (*quest)->Target) return CreateQuestProgressToast(asset, progress, (*quest)->Target);
    ToastModel toast =
        CreateQuestCompletedToast(asset, TheLocalization().Translate("Code/Quest Completed title template"));
    toast.OnClick = [&quests = _quests, &scenes] {
      if (quests.HasAskedToShow()) ShowQuestsWindow(scenes).Forget();
    };
    return toast;
  }

  Guid _id;
  const PlayerDataController& _playerData;
  const QuestsContentController& _quests;
  const VarnholdResourceProvider& _resourceProvider;
};

}  // namespace

void QuestNotificationHandler::Initialize() {
  _notifications.Notifications()
      .ObserveAdd()
      .Subscribe([this](const auto& added) { OnNotificationAdded(*added.Value); })
      .AddTo(_subscriptions);
  _playerData.Quests().Subscribe([this](const auto&) { OnNewPlayer(); }).AddTo(_subscriptions);
}

void QuestNotificationHandler::OnNotificationAdded(const engine::INotification& notification) {
  if (Is<engine::QuestsRefreshedNotification>(notification)) _wereRenewed = true;
  if (const auto quest = As<const engine::QuestNotification>(notification)) _progressed.push_back(quest->QuestId);
}

void QuestNotificationHandler::OnNewPlayer() {
  if (!_playerData.Quests().Value()) return;
  for (const Guid& questId : std::exchange(_progressed, {})) {
    _notifications.AddImmediateNotification(
        Make<QuestNews>(questId, _notifications, _toasts, _playerData, _quests, _resourceProvider));
  }
  if (std::exchange(_wereRenewed, false)) SyncRenewedQuests();
}

void QuestNotificationHandler::SyncRenewedQuests() const {
  const Ref<const engine::QuestsDTO> quests = _playerData.Quests().Value();
  const auto reached = std::ranges::count_if(quests->RewardTrackEntries, [&](const engine::RewardTrackEntryDTO& entry) {
    return entry.CompletionAmount <= quests->AccumulatedRewardTrackPoints;
  });
  if (reached + _quests.ClaimableRewardAmount().Value() >= std::ssize(quests->RewardTrackEntries))
    _notifications.AddImmediateNotification(Make<ShowQuestsRefreshedImmediateNotification>(_quests));
}

}  // namespace client
