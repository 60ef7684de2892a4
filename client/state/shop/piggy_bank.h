// How the piggy bank looks as it fills, what the player has last seen of it, and when it shows itself unasked. The
// gems and the time left are in the player's mirror.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/notifications/notification.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/ref.h"

namespace engine {
struct PiggyBankDto;
}

namespace client {

class EngineNotificationsContainer;
class PiggyBankClientData;

enum class PiggyBankAnimatorStateType : std::int32_t { CantBuy, CanBuy, Fat, Full, Breakable, PiggyBreakingAnimation };
constexpr auto ValuesOf(PiggyBankAnimatorStateType) {
  using enum PiggyBankAnimatorStateType;
  return platform::Enumeration<CantBuy, CanBuy, Fat, Full, Breakable, PiggyBreakingAnimation>;
}

// assets/data/piggy_bank.yaml
struct PiggyBankClientConfiguration : platform::Object {
  std::int32_t CanBuyFrom = 2000;
  std::int32_t IsFatFrom = 3000;
  std::vector<float> ShowAutoPopupPercentages;  // fractions of a full one, the lowest first
  platform::TimeSpan LastChangeTime;            // with less left, it is running out

  static platform::Ref<const PiggyBankClientConfiguration> Load();

  // Never one of the two states of breaking.
  PiggyBankAnimatorStateType GetStateAccordingToCollectedCurrency(std::int32_t collected,
                                                                  std::int32_t maxCurrency) const;

  static void Describe(platform::Description<PiggyBankClientConfiguration>& type);
};

// In the preferences, which are saved with the next request to the engine.
struct PiggyBankLastKnown {
  static void Save(std::int32_t collected, platform::DateTime expirationTimeUtc);
  // The gems that the player has last seen in this very piggy bank; 0 for a new one, or for none.
  static std::int32_t CollectedCurrencyOf(const std::optional<engine::PiggyBankDto>& piggyBank, platform::DateTime now);
};

// The piggy bank has filled beyond a threshold that the player hasn't been shown.
class PiggyBankLoginAutoShowNotification final : public engine::INotification {
 public:
  // Once for each threshold of each piggy bank, and of several that were passed together only for the highest.
  static platform::Ref<PiggyBankLoginAutoShowNotification> CreateNotificationIfNeeded(
      const PiggyBankClientData& piggyBankClientData, const PiggyBankClientConfiguration& piggyConfig);
  static void AddIfNeeded(EngineNotificationsContainer& notifications, const PiggyBankClientData& piggyBankClientData);
};

}  // namespace client
