// The player's daily quests as every screen and badge sees them, and when their window should open by itself. It hears
// of a new list before any screen does.
#pragma once

#include <cstdint>
#include <optional>

#include "client/integration/mirrors/player_observer.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/async/task.h"
#include "platform/container/container.h"

namespace engine {
struct QuestDTO;
struct QuestsDTO;
}  // namespace engine

namespace client {

class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;

// A finished quest shows its whole target.
std::int64_t GetQuestCurrentProgress(const engine::QuestDTO& quest);

class QuestsContentController final : public IPlayerObserver,
                                      public platform::IInitializable,
                                      public platform::IDisposable {
 public:
  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;

  QuestsContentController(PlayerDataController& playerData, const VarnholdResourceProvider& resourceProvider,
                          IMetaEngineBridge& metaEngineBridge)
      : _playerData(playerData), _resourceProvider(resourceProvider), _metaEngineBridge(metaEngineBridge) {}
  void Initialize() override;
  void Dispose() override { _lists.Dispose(); }

  Property<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // These two are absent until there has been a list.
  Property<platform::Ref<const engine::QuestsDTO>> DisplayQuestDto() const { return _displayQuestDto; }
  Property<std::optional<bool>> DidFinishedAllQuests() const { return _didFinishedAllQuests; }
  Property<std::int32_t> ClaimableRewardAmount() const { return _claimableRewardAmount; }
  Property<bool> HasAnyQuestReward() const { return _hasAnyQuestReward; }

  // The window that opens by itself clears this.
  platform::ReactiveProperty<bool> NeedToShow;
  // For when the quests have been renewed. It raises NeedToShow once in a launch, since every answer tells of a
  // renewal.
  platform::Task<> ShowQuestsWhenAvailable();
  bool HasAskedToShow() const { return _hasAskedToShow; }
  // Makes that wait, as a spin does.
  platform::Hold BlockQuests() { return _holdNotification.Acquire(); }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  void OnQuestChange(const platform::Ref<const engine::QuestsDTO>& quests);

  PlayerDataController& _playerData;
  const VarnholdResourceProvider& _resourceProvider;
  IMetaEngineBridge& _metaEngineBridge;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::ReactiveProperty<platform::Ref<const engine::QuestsDTO>> _displayQuestDto;
  platform::ReactiveProperty<std::optional<bool>> _didFinishedAllQuests;
  platform::ReactiveProperty<std::int32_t> _claimableRewardAmount;
  platform::ReactiveProperty<bool> _hasAnyQuestReward;
  SharedResourceAccess _holdNotification;
  bool _hasAskedToShow = false;
  platform::Subscription _lists;
};

}  // namespace client
