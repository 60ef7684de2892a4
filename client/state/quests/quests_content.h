// The player's daily quests, for all screens and badges, and when their window should open by itself. It is updated
// before any screen.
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

// For a finished quest this is its target.
std::int64_t GetQuestCurrentProgress(const engine::QuestDTO& quest);

class QuestsContentController final : public IPlayerObserver,
                                      public platform::IInitializable,
                                      public platform::IDisposable {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
  };

  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;

  explicit QuestsContentController(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _lists.Dispose(); }

  Property<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // Both are absent until the engine has sent quests.
  Property<platform::Ref<const engine::QuestsDTO>> DisplayQuestDto() const { return _displayQuestDto; }
  Property<std::optional<bool>> DidFinishedAllQuests() const { return _didFinishedAllQuests; }
  Property<std::int32_t> ClaimableRewardAmount() const { return _claimableRewardAmount; }
  Property<bool> HasAnyQuestReward() const { return _hasAnyQuestReward; }

  // True if the quests' window should open.
  platform::ReactiveProperty<bool> NeedToShow;
  // To be called when the quests have been renewed, before ShowQuestsWhenAvailable. That sets NeedToShow at most once
  // after each start of the game, because every answer reports a renewal.
  void OnRenewed() { _wereRenewed = true; }
  platform::Task<> ShowQuestsWhenAvailable();
  bool HasAskedToShow() const { return _hasHadItsWindow; }
  // To be called when the window has been open by itself. If it has shown renewed quests, they don't need it again.
  void OnShownByItself() { _hasHadItsWindow |= _wereRenewed; }
  // Held while a spin is played, because quests would tell its result. Until then, the quests stay as they were.
  platform::Hold BlockQuests() { return _holdNotification.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsBlocked() const {
    return _holdNotification.OnSharedResourceAccessStatusChange();
  }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  void OnQuestChange(const platform::Ref<const engine::QuestsDTO>& quests);

  const Needs _needs;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::ReactiveProperty<platform::Ref<const engine::QuestsDTO>> _displayQuestDto;
  platform::ReactiveProperty<std::optional<bool>> _didFinishedAllQuests;
  platform::ReactiveProperty<std::int32_t> _claimableRewardAmount;
  platform::ReactiveProperty<bool> _hasAnyQuestReward;
  SharedResourceAccess _holdNotification;
  bool _wereRenewed = false;
  bool _hasHadItsWindow = false;
  platform::Subscription _lists;
};

}  // namespace client
