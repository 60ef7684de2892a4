/*
 * Chooses the piggy bank's look from its gems, remembers the progress last seen, and decides
 * whether a threshold calls for a notification. `Save` stores the gems together with the bank's
 * end, and `CollectedCurrencyOf` uses that end to tell whether the stored gems belong to the
 * present bank. `CreateNotificationIfNeeded` reads the same stored gems to notice that the bank
 * has started again. All of this state lives in the preferences, not in objects.
 */
#include "client/state/shop/piggy_bank.h"

#include <fmt/format.h>

#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/notifications.h"
#include "client/utils/data/stored_date.h"
#include "engine/dto/premium_shop_dto.h"
#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"

namespace client {

using platform::DateTime;
using platform::OfPlayer;
using platform::StoredKey;

namespace {

constexpr StoredKey PiggyBankLastKnownExpirationTimePlayerPrefsKey =
    OfPlayer("PiggyBankLastKnownExpirationTimePlayerPrefs");
constexpr StoredKey PiggyBankLastKnownProgressPlayerPrefsKey = OfPlayer("PiggyBankLastKnownProgressPlayerPrefs");
constexpr const char* PiggyBankSeenAutoLoginPopupPlayerPrefsKeyTemplate = "PiggyBankSeenAutoLoginPopupPlayerPrefs_{0}";

// The stored end is calculated from a countdown, so it may be slightly wrong.
constexpr platform::TimeSpan ExpiryTolerance = platform::TimeSpan::FromSeconds(10);

platform::Preferences& PiggyPreferences() { return platform::PerApplication<platform::Preferences>(); }

std::int32_t GetPiggyBankLastKnownProgress() {
  return PiggyPreferences().GetInt(PiggyBankLastKnownProgressPlayerPrefsKey);
}

// The cast drops the fraction, so 0.5 ends in 50, and 0.25 and 0.255 would share the key ending in
// 25.
std::string SeenKeyOf(float threshold) {
  return fmt::format(PiggyBankSeenAutoLoginPopupPlayerPrefsKeyTemplate, static_cast<std::int32_t>(threshold * 100));
}

// Clears only the marks of thresholds in the present configuration. The mark of a threshold that
// has been removed from it stays stored.
void ResetLastKnownProgress(const PiggyBankClientConfiguration& piggyConfig) {
  PiggyPreferences().SetInt(PiggyBankLastKnownProgressPlayerPrefsKey, 0);
  for (const float threshold : piggyConfig.ShowAutoPopupPercentages)
    PiggyPreferences().SetInt(OfPlayer(SeenKeyOf(threshold)), 0);
}

// The comparison is strict: with 0.5 and 0.75, a fill of 0.8 gives 0.75, but a fill of exactly
// 0.75 gives 0.5. The result is 0 if no threshold lies below.
float HighestBelow(const std::vector<float>& thresholds, float fill) {
  float highest = 0;
  for (const float threshold : thresholds) {
    if (threshold < fill) highest = std::max(highest, threshold);
  }
  return highest;
}

}  // namespace

void PiggyBankClientConfiguration::Describe(platform::Description<PiggyBankClientConfiguration>& type) {
  using Self = PiggyBankClientConfiguration;
  type.Member<&Self::CanBuyFrom>("_canBuyFrom")
      .Member<&Self::IsFatFrom>("_isFatFrom")
      .Member<&Self::ShowAutoPopupPercentages>("_showAutoPopupPercentages")
      .Member<&Self::LastChangeTime>("_lastChangeTime");
}

platform::Ref<const PiggyBankClientConfiguration> PiggyBankClientConfiguration::Load() {
  return platform::LoadAsset<PiggyBankClientConfiguration>("piggy_bank");
}

// Checks the limits upwards, so `CanBuyFrom` must not exceed `IsFatFrom`. With 2000, 3000 and a
// maximum of 4000, 1999 gives `CantBuy`, 2000 `CanBuy`, 3000 `Fat` and 4000 `Full`.
PiggyBankAnimatorStateType PiggyBankClientConfiguration::GetStateAccordingToCollectedCurrency(
    std::int32_t collected, std::int32_t maxCurrency) const {
  using enum PiggyBankAnimatorStateType;
  if (collected < CanBuyFrom) return CantBuy;
  if (collected < IsFatFrom) return CanBuy;
  return collected < maxCurrency ? Fat : Full;
}

void PiggyBankLastKnown::Save(std::int32_t collected, DateTime expirationTimeUtc) {
  StoreDate(PiggyBankLastKnownExpirationTimePlayerPrefsKey, expirationTimeUtc);
  PiggyPreferences().SetInt(PiggyBankLastKnownProgressPlayerPrefsKey, collected);
}

std::int32_t PiggyBankLastKnown::CollectedCurrencyOf(const std::optional<engine::PiggyBankDto>& piggyBank,
                                                     DateTime now) {
  const std::optional<DateTime> knownExpiry = StoredDate(PiggyBankLastKnownExpirationTimePlayerPrefsKey);
  if (!knownExpiry || !piggyBank || piggyBank->ExpirationTimeUtc < now) return 0;
  // An end clearly later than the stored one means a new bank. If 12:00:00 is stored, 12:00:08 is
  // still the same bank, but 12:00:11 is a new one and gives 0.
  return piggyBank->ExpirationTimeUtc > *knownExpiry + ExpiryTolerance ? 0 : GetPiggyBankLastKnownProgress();
}

// This is more than a query: it can reset the stored progress and marks, or set a mark, so calling
// it again may give another answer.
platform::Ref<PiggyBankLoginAutoShowNotification> PiggyBankLoginAutoShowNotification::CreateNotificationIfNeeded(
    const PiggyBankClientData& piggyBankClientData, const PiggyBankClientConfiguration& piggyConfig) {
  if (!piggyBankClientData.PiggyBankTimeLeft().Value()) {
    ResetLastKnownProgress(piggyConfig);
    return nullptr;
  }
  const std::vector<float>& thresholds = piggyConfig.ShowAutoPopupPercentages;
  // `front()` below needs at least one threshold.
  if (thresholds.empty()) return nullptr;

  const std::int32_t collected = piggyBankClientData.PiggyBankCollectedCurrency().Value();
  // As a float, so that the division keeps its fraction: 3000 of 4000 is 0.75, where integers
  // would give 0.
  const auto limit = static_cast<float>(piggyBankClientData.PiggyBankMaxCollectableCurrency());
  const float passed = HighestBelow(thresholds, static_cast<float>(collected) / limit);
  const bool hasPassedNone = passed < thresholds.front();
  // Fewer gems than the stored count, such as 500 after 3000, are taken as a bank that has started
  // again.
  if (hasPassedNone || collected < GetPiggyBankLastKnownProgress()) ResetLastKnownProgress(piggyConfig);
  if (hasPassedNone || PiggyPreferences().GetInt(SeenKeyOf(passed)) == 1) return nullptr;
  PiggyPreferences().SetInt(OfPlayer(SeenKeyOf(passed)), 1);
  return platform::Make<PiggyBankLoginAutoShowNotification>();
}

void PiggyBankLoginAutoShowNotification::AddIfNeeded(EngineNotificationsContainer& notifications,
                                                     const PiggyBankClientData& piggyBankClientData) {
  if (const auto due = CreateNotificationIfNeeded(piggyBankClientData, *PiggyBankClientConfiguration::Load()))
    notifications.AddNotifications({due});
}

}  // namespace client
