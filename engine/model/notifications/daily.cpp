/*
 * Gives the energy and daily challenge notifications their described names and fields. Only the
 * energy change carries a value; the two daily challenge types have no fields, so the name alone
 * tells them apart.
 */
#include "engine/model/notifications/daily.h"

#include "platform/core/description.h"

namespace engine {

void EnergyChangedNotification::Describe(platform::Description<EnergyChangedNotification>& type) {
  // The compiler checks the member pointer but not the string, so renaming the field leaves the
  // described name as it was.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Energy.EnergyChangedNotification", "Varnhold.Core.Data")
      .Member<&EnergyChangedNotification::NewEnergyAmount>("NewEnergyAmount");
}

void NewDailyChallengeStartedNotification::Describe(platform::Description<NewDailyChallengeStartedNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.DailyChallenge.NewDailyChallengeStartedNotification",
             "Varnhold.Core.Data");
}

void DailyChallengeSessionOutOfDateNotification::Describe(
    platform::Description<DailyChallengeSessionOutOfDateNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.DailyChallenge.DailyChallengeSessionOutOfDateNotification",
             "Varnhold.Core.Data");
}

}  // namespace engine
