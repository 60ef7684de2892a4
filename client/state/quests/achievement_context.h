// The player's achievements, ready to be shown, and how many have a reward waiting. Entries are replaced when their
// progress or the language changes, and never removed.
#pragma once

#include <cstdint>
#include <string>

#include "client/integration/mirrors/player_observer.h"
#include "engine/dto/quests_dto.h"
#include "platform/container/container.h"
#include "platform/reactive/dictionary.h"

namespace client {

class IMetaEngineBridge;
class VarnholdResourceProvider;

// Its name and medal are the highest tier's that has been reached; its target and rewards those of the next to claim,
// and 0 and none after the last.
struct AchievementClientDto {
  engine::AchievementDTO Dto;
  std::string Name;
  std::string Description;
  std::string Icon;
  std::int64_t TargetProgress = 0;
  engine::ConcreteRewards Rewards = {};

  bool IsClaimable() const { return Dto.UnclaimedLevelIndex < Dto.CurrentLevelIndex; }
  bool HasChanged(const engine::AchievementDTO& newer) const;
};

class AchievementContext final : public IPlayerObserver, public platform::IInitializable, public platform::IDisposable {
 public:
  using Entries = platform::ReactiveDictionary<platform::Guid, AchievementClientDto>;

  AchievementContext(const VarnholdResourceProvider& resourceProvider, IMetaEngineBridge& metaEngineBridge)
      : _resourceProvider(resourceProvider), _metaEngineBridge(metaEngineBridge) {}
  void Initialize() override;
  void Dispose() override { _languageChanges.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // They count from the first spin on, but their page is one of the season's. Nobody hears of them before that is open.
  platform::ReadOnlyReactiveProperty<bool> HasPage() const { return _hasPage; }
  const Entries& AchievementDtos() const { return _achievementDtos; }
  platform::ReadOnlyReactiveProperty<std::int32_t> NotificationCount() const { return _notificationCount; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  AchievementClientDto Create(const engine::AchievementDTO& dto) const;

  const VarnholdResourceProvider& _resourceProvider;
  IMetaEngineBridge& _metaEngineBridge;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::ReactiveProperty<bool> _hasPage;
  Entries _achievementDtos;
  platform::ReactiveProperty<std::int32_t> _notificationCount;
  platform::Subscription _languageChanges;
};

}  // namespace client
