/*
 * Describes the fields of the client's configs, so that the platform can fill them by name.
 * Configs that contain others list them as members, and each nested type has its own Describe.
 * Where a key is given as a string, it is what ties a field to its data, so the two must be
 * changed together. Apart from this, the code only resolves the loot goblin's id.
 */
#include "client/infra/content/assets/config_assets.h"

#include "engine/config/game_config.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/logic/nodes/values/entities.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/description.h"

namespace client {

// Requires the config to give the goblin as a constant entity, because the id is read straight
// from the provider, without the context of a run.
platform::Guid GameConfigMetadataAsset::LootGoblinId() const {
  return platform::As<const engine::ConstantEntityProvider>(Data().LootGoblinConfig->LootGoblinId)->Id;
}

void GameConfigMetadataAsset::Describe(platform::Description<GameConfigMetadataAsset>& type) {
  // Both fields are private, which is why they are described from inside the class. EconomyTitle
  // joins them with a space.
  type.Members<&GameConfigMetadataAsset::_economyTitle, &GameConfigMetadataAsset::_economyTitleAddon>();
}

void RageClickAnimationSpeedConfig::Describe(platform::Description<RageClickAnimationSpeedConfig>& type) {
  using Config = RageClickAnimationSpeedConfig;
  type.Members<&Config::IsEnabled, &Config::ContentLocker, &Config::DurationForClick, &Config::ClicksCount,
               &Config::MinimumTimeBetweenShowingPopupInSeconds, &Config::MinimumAnimationSpeedRequirement,
               &Config::MaximumAmountOfTimeToShowPopup>();
}

void SmartLookClientConfig::Describe(platform::Description<SmartLookClientConfig>& type) {
  using Config = SmartLookClientConfig;
  type.Member<&Config::EnableSmartLook>("_enableSmartLook")
      .Member<&Config::OneOutOfAmountOfPeopleIsRecorded>("_oneOutOfAmountOfPeopleIsRecorded")
      .Member<&Config::FpsRecording>("_fpsRecording")
      .Member<&Config::StartNewSession>("_startNewSession")
      .Member<&Config::StartNewSessionAndUser>("_startNewSessionAndUser");
}

void ClientFeatureConfig::Describe(platform::Description<ClientFeatureConfig>& type) {
  using Config = ClientFeatureConfig;
  // Config:: is needed because the first two members have the same names as their types; here the
  // members are meant. The key "_smartLookConfig" is shorter than its field's name, so it can't be
  // derived from it.
  type.Member<&Config::RageClickAnimationSpeedConfig>("_rageClickAnimationSpeedConfig")
      .Member<&Config::SmartLookClientConfig>("_smartLookConfig")
      .Member<&Config::ShowExternalLoginWindowPopup>("_showExternalLoginWindowPopup")
      .Member<&Config::MaxTimesShowedLoginPopupWindowOnLogin>("_maxTimesShowedLoginPopupWindowOnLogin")
      .Member<&Config::TimeToShowGameModifiers>("_timeToShowGameModifiers")
      .Member<&Config::MinimumStreakCountForPopup>("_minimumStreakCountForPopup")
      .Member<&Config::MinimumStreakCountForNotification>("_minimumStreakCountForNotification")
      .Member<&Config::ShowNotificationBeforeEndOfStreakTime>("_showNotificationBeforeEndOfStreakTime");
}

void QuestTimeIntervalClientConfig::Describe(platform::Description<QuestTimeIntervalClientConfig>& type) {
  using Config = QuestTimeIntervalClientConfig;
  type.Member<&Config::ProgressToShowToolTip>("_progressToShowToolTip")
      .Member<&Config::TimeBeforeQuestRefreshToShowToolTip>("_timeBeforeQuestRefreshToShowToolTip");
}

void QuestsClientConfig::Describe(platform::Description<QuestsClientConfig>& type) {
  // The three kinds share one type and thus the same keys inside. GetQuestConfig returns only the
  // daily entry, so changing the other two has no effect on code that asks through it.
  type.Member<&QuestsClientConfig::DailyQuestConfig>("_dailyQuestConfig")
      .Member<&QuestsClientConfig::WeeklyQuestConfig>("_weeklyQuestConfig")
      .Member<&QuestsClientConfig::SeasonallyQuestConfig>("_seasonallyQuestConfig");
}

void PromotionsConfig::Describe(platform::Description<PromotionsConfig>& type) {
  type.Member<&PromotionsConfig::PromotionsBundles>("_promotionsBundles");
}

}  // namespace client
