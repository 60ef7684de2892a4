// The piggy bank's looks as it fills, the state that the player has seen last, and when its popup opens by itself. Its
// gems and the remaining time are in the player's mirror.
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
  std::vector<float> ShowAutoPopupPercentages;  // shares of a full bank at which the popup opens, the lowest first
  platform::TimeSpan LastChangeTime;            // if less time remains, the bank is about to expire

  static platform::Ref<const PiggyBankClientConfiguration> Load();

  // Never returns one of the two states for breaking the bank.
  PiggyBankAnimatorStateType GetStateAccordingToCollectedCurrency(std::int32_t collected,
                                                                  std::int32_t maxCurrency) const;

  static void Describe(platform::Description<PiggyBankClientConfiguration>& type);
};

// Stored in the preferences, which are saved with the next request to the engine.
struct PiggyBankLastKnown {
  static void Save(std::int32_t collected, platform::DateTime expirationTimeUtc);
  // The gems that the player has last seen in this piggy bank. 0 if it is a new one, or if there is none.
  static std::int32_t CollectedCurrencyOf(const std::optional<engine::PiggyBankDto>& piggyBank, platform::DateTime now);
};

// Says that the piggy bank has reached a threshold that the player hasn't seen yet.
class PiggyBankLoginAutoShowNotification final : public engine::INotification {
 public:
  // Creates one notification for each threshold of each piggy bank. If several thresholds were reached together, only
  // for the highest.
  static platform::Ref<PiggyBankLoginAutoShowNotification> CreateNotificationIfNeeded(
      const PiggyBankClientData& piggyBankClientData, const PiggyBankClientConfiguration& piggyConfig);
  static void AddIfNeeded(EngineNotificationsContainer& notifications, const PiggyBankClientData& piggyBankClientData);
};

}  // namespace client
