// Notifications that depend on the date or the time.
#pragma once

#include <cstdint>

#include "engine/model/notifications/notification.h"

namespace engine {

struct EnergyChangedNotification final : INotification {
  // The default of 0 lets the object be built without arguments, and explicit stops a plain
  // integer from turning into a notification by itself.
  explicit EnergyChangedNotification(std::int32_t newEnergyAmount = 0) : NewEnergyAmount(newEnergyAmount) {}

  // Stored as given; nothing here limits it or compares it with an earlier amount.
  std::int32_t NewEnergyAmount;

  static void Describe(platform::Description<EnergyChangedNotification>& type);
};

struct NewDailyChallengeStartedNotification final : INotification {
  static void Describe(platform::Description<NewDailyChallengeStartedNotification>& type);
};

struct DailyChallengeSessionOutOfDateNotification final : INotification {
  static void Describe(platform::Description<DailyChallengeSessionOutOfDateNotification>& type);
};

}  // namespace engine
