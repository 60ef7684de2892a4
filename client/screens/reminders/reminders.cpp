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

NotificationManager::NotificationManager(platform::ILocalNotifications& device, const GameSettingsController& settings,
                                         const PlayerDataController& playerData, const HeroesData& heroes,
                                         const BoosterClientData& booster, const PiggyBankClientData& piggyBank,
                                         const SeasonPassContext& seasonPass, const ClientTimeProvider& timeProvider,
                                         const VarnholdResourceProvider& resourceProvider)
    : _device(device),
      _settings(settings),
      _playerData(playerData),
      _heroes(heroes),
      _booster(booster),
      _piggyBank(piggyBank),
      _seasonPass(seasonPass),
      _timeProvider(timeProvider),
      _resourceProvider(resourceProvider),
      _config(platform::LoadAsset<ReminderConfig>("reminders")) {}

void NotificationManager::Initialize() {
  _device.CancelAll();
  _pauses = platform::TheApplicationEvents().PauseChanged.Add([this](bool isPaused) {
    _device.CancelAll();
    const bool isAllowed = _settings.UserNotificationEnabled().Value() &&
                           _device.Permission() == platform::NotificationPermission::Authorized;
    if (isPaused && isAllowed && _playerData.DidFinishFirstSetDataOnce()) ScheduleAll();
  });
}

void NotificationManager::ScheduleAll() {
  platform::Localization& words = platform::TheLocalization();
  std::set<LocalNotificationTypes> listed;
  for (const NotificationTier& tier : _config->NotificationsTiers) {
    for (const auto& [type, terms] : tier.Reminders) {
      const std::optional<TimeSpan> delay = DelayOf(type, TimeSpan::FromHours(tier.Hours));
      if (!listed.insert(type).second || !delay) continue;
      const std::string& term = terms.at(platform::Random::Range(0, static_cast<std::int32_t>(terms.size())));
      _device.Schedule({.Id = std::to_string(static_cast<std::int32_t>(type)),
                        .Title = words.Translate("Reminders/Title"),
                        .Body = words.Translate("Reminders/Text/" + term),
                        .Delay = *delay});
    }
  }
}

std::optional<TimeSpan> NotificationManager::DelayOf(LocalNotificationTypes type, TimeSpan ofItsTier) const {
  if (!Applies(type)) return std::nullopt;
  if (type == LocalNotificationTypes::HourlyBonusReadyToClaimId) return DelayOfFreeChest(ofItsTier);
  if (type == LocalNotificationTypes::QuestStreakIsAlmostOver) return DelayOfStreakWarning();
  // This reminder is left out if the season ends before it.
  if (type == LocalNotificationTypes::SeasonPassIsActiveId &&
      _seasonPass.SeasonPassDTOWithoutMilestones().Value()->EndDateInUtc - _timeProvider.GetCurrentUtcDateTime() <=
          ofItsTier)
    return std::nullopt;
  return ofItsTier;
}

bool NotificationManager::Applies(LocalNotificationTypes type) const {
  const auto season = _seasonPass.SeasonPassDTOWithoutMilestones().Value();
  const auto quests = _playerData.Quests().Value();
  const auto seasonLeft = [&] { return season->EndDateInUtc - _timeProvider.GetCurrentUtcDateTime(); };
  const TimeSpan lastDays = TimeSpan::FromHours(72);

  using enum LocalNotificationTypes;
  switch (type) {
    case PlayerHasChestToOpenId:
      return std::ranges::any_of(_playerData.PremiumShopDto().Value()->ChestAmountByType,
                                 [](const auto& stock) { return stock.second > 0; });
    case PlayerStillHasActiveBoosterOnId:
      return _booster.BoosterTimeLeft().Value() >= TimeSpan::FromHours(3);
    case PiggyBankIsFullId:
      return _piggyBank.PiggyBankTimeLeft().Value() > TimeSpan::FromHours(26) &&
             _piggyBank.PiggyBankCollectedCurrency().Value() >= _piggyBank.PiggyBankMaxCollectableCurrency();
    case SeasonPassVaultIsReadyId:
      return season && season->IsInVault && seasonLeft() >= lastDays;
    case SeasonPassIsActiveId:
      return season && !season->IsInVault && seasonLeft() < lastDays;
    case NewSeasonPassReadyId:
      return season && seasonLeft() <= TimeSpan::FromDays(5);
    case NewDailyQuestIsAvailableId:
      return static_cast<bool>(quests);
    case NewKnightHeroId:
      return GameDataController::IsInGame() && _heroes.SelectedHero().Value() == engine::HeroType::Knight &&
             _heroes.HeroVisualModels().At(engine::HeroType::Knight)->LastUnlockedStage().Data().Value() > 10;
    case QuestStreakIsAlmostOver:
      return quests && quests->StreakResetTime &&
             quests->StreakAmount >= _resourceProvider.ClientFeatureConfig().MinimumStreakCountForNotification &&
             DelayOfStreakWarning() > TimeSpan();
    case PlayAgainId:
      return GameDataController::IsInGame();
    case HourlyBonusReadyToClaimId:
    case DailyGiftIsReadyId:
      return true;
  }
  return false;
}

TimeSpan NotificationManager::DelayOfFreeChest(TimeSpan leastWithoutAny) const {
  const engine::PremiumShopDTO& shop = *_playerData.PremiumShopDto().Value();
  const TimeSpan coolDown = shop.Metadata->FreeRelicChestConfig.CoolDown;
  return shop.FreeChestsAmount > 0 ? coolDown : std::max(coolDown, leastWithoutAny);
}

TimeSpan NotificationManager::DelayOfStreakWarning() const {
  return *_playerData.Quests().Value()->StreakResetTime -
         _resourceProvider.ClientFeatureConfig().ShowNotificationBeforeEndOfStreakTime;
}

}  // namespace client
