// Reminders to return to the game. They are scheduled when the game goes to the background, and removed when it comes
// back.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/contracts/screens/notification_permission.h"
#include "platform/container/container.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/subscription.h"

namespace platform {
class ILocalNotifications;
}

namespace client {

class BoosterClientData;
class ClientTimeProvider;
class GameSettingsController;
class HeroesData;
class PiggyBankClientData;
class PlayerDataController;
class SeasonPassContext;
class VarnholdResourceProvider;

enum class LocalNotificationTypes : std::int32_t {
  PlayerHasChestToOpenId = 1,
  PlayerStillHasActiveBoosterOnId = 10,
  HourlyBonusReadyToClaimId = 12,
  PiggyBankIsFullId = 20,
  DailyGiftIsReadyId = 21,
  SeasonPassVaultIsReadyId = 30,
  SeasonPassIsActiveId = 31,
  NewDailyQuestIsAvailableId = 40,
  NewKnightHeroId = 50,
  PlayAgainId = 51,
  NewSeasonPassReadyId = 60,
  QuestStreakIsAlmostOver = 70,
};
constexpr auto ValuesOf(LocalNotificationTypes) {
  using enum LocalNotificationTypes;
  return platform::Enumeration<PlayerHasChestToOpenId, PlayerStillHasActiveBoosterOnId, HourlyBonusReadyToClaimId,
                               PiggyBankIsFullId, DailyGiftIsReadyId, SeasonPassVaultIsReadyId, SeasonPassIsActiveId,
                               NewDailyQuestIsAvailableId, NewKnightHeroId, PlayAgainId, NewSeasonPassReadyId,
                               QuestStreakIsAlmostOver>;
}

// Reminders that come after the same time. Each has several terms, of which one is used.
struct NotificationTier {
  float Hours = 0;
  platform::OrderedMap<LocalNotificationTypes, std::vector<std::string>> Reminders;

  static void Describe(platform::Description<NotificationTier>& type);
};

struct ReminderConfig : platform::Object {
  ClientLocalNotificationConfig Permission;
  // If several tiers contain the same reminder, the first one is used.
  std::vector<NotificationTier> NotificationsTiers;

  static void Describe(platform::Description<ReminderConfig>& type);
};

class NotificationManager final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    platform::ILocalNotifications& Device;
    const GameSettingsController& Settings;
    const PlayerDataController& PlayerData;
    const HeroesData& Heroes;
    const BoosterClientData& Booster;
    const PiggyBankClientData& PiggyBank;
    const SeasonPassContext& SeasonPass;
    const ClientTimeProvider& Clock;
    const VarnholdResourceProvider& Resources;
  };
  explicit NotificationManager(const Needs& needs);

  void Initialize() override;
  void Dispose() override { _pauses.Dispose(); }

  // The time from now until the reminder. Some reminders calculate it themselves. Absent if the reminder isn't needed.
  std::optional<platform::TimeSpan> DelayOf(LocalNotificationTypes type, platform::TimeSpan ofItsTier) const;

 private:
  void ScheduleAll();
  bool Applies(LocalNotificationTypes type) const;
  platform::TimeSpan DelayOfFreeChest(platform::TimeSpan leastWithoutAny) const;
  platform::TimeSpan DelayOfStreakWarning() const;

  const Needs _needs;
  platform::Ref<const ReminderConfig> _config;
  platform::Subscription _pauses;
};

}  // namespace client
