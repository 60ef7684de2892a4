// The rewards for returning on later days: the player's present day, and whether the popup should open at the start.
// The day changes only with an answer of the engine. One for the application.
#pragma once

#include <cstdint>
#include <optional>

#include "client/integration/mirrors/player_observer.h"
#include "engine/dto/progress_dto.h"
#include "platform/async/task.h"
#include "platform/device/preferences.h"
#include "platform/reactive/property.h"

namespace client {

class ClientTimeProvider;
class ScenesController;

class RetentionMilestoneRewardContext final : public IPlayerObserver {
 public:
  struct Needs {
    const ClientTimeProvider& Clock;
  };

  static constexpr platform::StoredKey LastShownDayKey =
      platform::OfPlayer("RetentionMilestoneRewardContext_LastShownDay");

  explicit RetentionMilestoneRewardContext(const Needs& needs) : _needs(needs) {}

  // `activatedAtUtc` is a midnight. The day that begins with it is day 1.
  static std::int32_t GetDaysPlayed(platform::DateTime activatedAtUtc, platform::DateTime now);

  platform::ReadOnlyReactiveProperty<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // Absent until the feature is unlocked.
  platform::ReadOnlyReactiveProperty<std::optional<std::int32_t>> DaysPlayed() const { return _daysPlayed; }
  const std::optional<engine::PlayerRetentionMilestonesDTO>& LastPlayerRetentionMilestonesDto() const {
    return _lastPlayerRetentionMilestonesDTO;
  }
  static bool IsDue(const engine::RetentionMilestoneDTO& milestone, std::int32_t daysPlayed) {
    return daysPlayed > milestone.RequiredLoginDays;
  }
  platform::ReadOnlyReactiveProperty<bool> HasClaimAble() const { return _hasClaimAble; }

  // Opens the popup at most once a day. Returns when it has closed, or at once if it doesn't open.
  platform::Task<> TryShowFromLogin(ScenesController& scenes) const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  const Needs _needs;
  platform::ReactiveProperty<std::optional<std::int32_t>> _daysPlayed;
  std::optional<engine::PlayerRetentionMilestonesDTO> _lastPlayerRetentionMilestonesDTO;
  platform::ReactiveProperty<bool> _hasClaimAble;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
};

}  // namespace client
