// The player's achievements, in the form in which screens show them, and the number of rewards that can be claimed. An
// entry is replaced when its progress or the language changes. Entries are never removed.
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

// The name and the medal belong to the highest completed tier. The target and the rewards belong to the next tier that
// can be claimed. After the last tier the target is 0, and there are no rewards.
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
  struct Needs {
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
  };

  using Entries = platform::ReactiveDictionary<platform::Guid, AchievementClientDto>;

  explicit AchievementContext(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _languageChanges.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  const Entries& AchievementDtos() const { return _achievementDtos; }
  platform::ReadOnlyReactiveProperty<std::int32_t> NotificationCount() const { return _notificationCount; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  AchievementClientDto Create(const engine::AchievementDTO& dto) const;

  const Needs _needs;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  Entries _achievementDtos;
  platform::ReactiveProperty<std::int32_t> _notificationCount;
  platform::Subscription _languageChanges;
};

}  // namespace client
