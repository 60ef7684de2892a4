/*
 * Schedules the reminders with the device when the game is paused and cancels them when it starts
 * or resumes. Initialize subscribes to the pauses, and ScheduleAll walks through the tiers of the
 * config and asks DelayOf about each reminder. DelayOf first lets Applies check the state of the
 * game, then uses the tier's time or calculates its own. Everything is judged at the moment of the
 * pause, so later changes don't affect what is scheduled.
 */
#include "client/screens/reminders/reminders.h"

#include <set>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/settings/game_settings.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/quests_dto.h"
#include "platform/core/description.h"
#include "platform/core/random.h"
#include "platform/device/application_events.h"
#include "platform/scene/assets.h"
#include "platform/services/local_notifications.h"
#include "platform/text/localization.h"

namespace client {

using platform::TimeSpan;

void NotificationTier::Describe(platform::Description<NotificationTier>& type) {
  type.Member<&NotificationTier::Hours>("_hours").Member<&NotificationTier::Reminders>("_reminders");
}

void ReminderConfig::Describe(platform::Description<ReminderConfig>& type) {
  type.Member<&ReminderConfig::Permission>("_permission")
      .Member<&ReminderConfig::NotificationsTiers>("_notificationsTiers");
}

NotificationManager::NotificationManager(const Needs& needs)
    : _needs(needs), _config(platform::LoadAsset<ReminderConfig>("reminders")) {}

void NotificationManager::Initialize() {
  // Removes reminders that an earlier session left on the device.
  _needs.Device.CancelAll();
  _pauses = platform::TheApplicationEvents().PauseChanged.Add([this](bool isPaused) {
    // Runs for both directions: on return it clears what is pending, and on a pause it makes room
    // for a fresh schedule.
    _needs.Device.CancelAll();
    const bool isAllowed = _needs.Settings.UserNotificationEnabled().Value() &&
                           _needs.Device.Permission() == platform::NotificationPermission::Authorized;
    // The player's data must have arrived once, because Applies and DelayOfFreeChest read the shop
    // without a check.
    if (isPaused && isAllowed && _needs.PlayerData.DidFinishFirstSetDataOnce()) ScheduleAll();
  });
}

void NotificationManager::ScheduleAll() {
  platform::Localization& words = platform::TheLocalization();
  std::set<LocalNotificationTypes> listed;
  for (const NotificationTier& tier : _config->NotificationsTiers) {
    for (const auto& [type, terms] : tier.Reminders) {
      const std::optional<TimeSpan> delay = DelayOf(type, TimeSpan::FromHours(tier.Hours));
      // The type is recorded before the delay is tested, so a reminder that is rejected in one
      // tier isn't tried again in a later one.
      if (!listed.insert(type).second || !delay) continue;
      // Each reminder needs at least one term in the config, since an empty list has no valid
      // index.
      const std::string& term = terms.at(platform::Random::Range(0, static_cast<std::int32_t>(terms.size())));
      // The enum's number serves as the identifier, for example "70" for QuestStreakIsAlmostOver.
      _needs.Device.Schedule({.Id = std::to_string(static_cast<std::int32_t>(type)),
                              .Title = words.Translate("Reminders/Title"),
                              .Body = words.Translate("Reminders/Text/" + term),
                              .Delay = *delay});
    }
  }
}

std::optional<TimeSpan> NotificationManager::DelayOf(LocalNotificationTypes type, TimeSpan ofItsTier) const {
  // This has to come first: the calculations below read the season and the streak's reset time
  // without checking that they exist.
  if (!Applies(type)) return std::nullopt;
  if (type == LocalNotificationTypes::HourlyBonusReadyToClaimId) return DelayOfFreeChest(ofItsTier);
  if (type == LocalNotificationTypes::QuestStreakIsAlmostOver) return DelayOfStreakWarning();
  // This reminder is left out if the season ends before it.
  if (type == LocalNotificationTypes::SeasonPassIsActiveId &&
      _needs.SeasonPass.SeasonPassDTOWithoutMilestones().Value()->EndDateInUtc - _needs.Clock.GetCurrentUtcDateTime() <=
          ofItsTier)
    return std::nullopt;
  // With 20 hours of the season left, the check above drops a reminder of a 24-hour tier, while a
  // 12-hour tier gives 12 hours.
  return ofItsTier;
}

bool NotificationManager::Applies(LocalNotificationTypes type) const {
  const auto season = _needs.SeasonPass.SeasonPassDTOWithoutMilestones().Value();
  const auto quests = _needs.PlayerData.Quests().Value();
  // Reads the season without a check, so each case tests season before calling it.
  const auto seasonLeft = [&] { return season->EndDateInUtc - _needs.Clock.GetCurrentUtcDateTime(); };
  // Splits the two season reminders: with exactly 72 hours left, only the one for the vault can
  // apply.
  const TimeSpan lastDays = TimeSpan::FromHours(72);

  using enum LocalNotificationTypes;
  switch (type) {
    case PlayerHasChestToOpenId:
      return std::ranges::any_of(_needs.PlayerData.PremiumShopDto().Value()->ChestAmountByType,
                                 [](const auto& stock) { return stock.second > 0; });
    case PlayerStillHasActiveBoosterOnId:
      return _needs.Booster.BoosterTimeLeft().Value() >= TimeSpan::FromHours(3);
    case PiggyBankIsFullId:
      // The bank must be full and have more than 26 hours left; exactly 26 isn't enough.
      return _needs.PiggyBank.PiggyBankTimeLeft().Value() > TimeSpan::FromHours(26) &&
             _needs.PiggyBank.PiggyBankCollectedCurrency().Value() >=
                 _needs.PiggyBank.PiggyBankMaxCollectableCurrency();
    case SeasonPassVaultIsReadyId:
      return season && season->IsInVault && seasonLeft() >= lastDays;
    case SeasonPassIsActiveId:
      return season && !season->IsInVault && seasonLeft() < lastDays;
    case NewSeasonPassReadyId:
      // Independent of the vault, so it can join either season reminder above: with 60 hours left
      // outside the vault, both this one and SeasonPassIsActiveId apply.
      return season && seasonLeft() <= TimeSpan::FromDays(5);
    case NewDailyQuestIsAvailableId:
      return static_cast<bool>(quests);
    case NewKnightHeroId:
      // Stage 10 isn't enough; the reminder starts at stage 11.
      return GameDataController::IsInGame() && _needs.Heroes.SelectedHero().Value() == engine::HeroType::Knight &&
             _needs.Heroes.HeroVisualModels().At(engine::HeroType::Knight)->LastUnlockedStage().Data().Value() > 10;
    case QuestStreakIsAlmostOver:
      // The order matters, because DelayOfStreakWarning reads the reset time that is tested first.
      // With 5 hours left and a lead of 2, the warning comes in 3 hours; with 1 hour left the
      // result is negative, and the reminder is dropped.
      return quests && quests->StreakResetTime &&
             quests->StreakAmount >= _needs.Resources.ClientFeatureConfig().MinimumStreakCountForNotification &&
             DelayOfStreakWarning() > TimeSpan();
    case PlayAgainId:
      return GameDataController::IsInGame();
    case HourlyBonusReadyToClaimId:
    case DailyGiftIsReadyId:
      return true;
  }
  return false;
}

// With a cooldown of 4 hours in a 24-hour tier, the delay is 4 hours if a free chest is in stock
// and 24 if none is. A cooldown longer than the tier's time is used in both cases.
TimeSpan NotificationManager::DelayOfFreeChest(TimeSpan leastWithoutAny) const {
  const engine::PremiumShopDTO& shop = *_needs.PlayerData.PremiumShopDto().Value();
  const TimeSpan coolDown = shop.Metadata->FreeRelicChestConfig.CoolDown;
  return shop.FreeChestsAmount > 0 ? coolDown : std::max(coolDown, leastWithoutAny);
}

// Call it only when the quests and their reset time are present. The result can be zero or
// negative, which Applies filters out.
TimeSpan NotificationManager::DelayOfStreakWarning() const {
  return *_needs.PlayerData.Quests().Value()->StreakResetTime -
         _needs.Resources.ClientFeatureConfig().ShowNotificationBeforeEndOfStreakTime;
}

}  // namespace client
