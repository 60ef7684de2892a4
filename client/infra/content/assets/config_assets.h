// Assets of which there is only one each. Their values that only the client knows are in assets/content/config.yaml.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {
class GameConfigMetadata;
class IContentLocker;
class SeasonPassConfig;
class TournamentConfig;
}  // namespace engine

namespace client {

template <class T>
class BaseEngineDataAsset {
 public:
  const T& Data() const { return *_data; }
  void Attach(platform::Ref<const T> data) { _data = std::move(data); }

 private:
  platform::Ref<const T> _data;
};

class SeasonPassConfigAsset final : public BaseEngineDataAsset<engine::SeasonPassConfig> {};
class TournamentConfigAsset final : public BaseEngineDataAsset<engine::TournamentConfig> {};

class GameConfigMetadataAsset final : public BaseEngineDataAsset<engine::GameConfigMetadata> {
 public:
  // Tells analytics and crash reports which version of the balance was played.
  std::string EconomyTitle() const { return _economyTitle + " " + _economyTitleAddon; }
  // The loot goblin's symbol.
  platform::Guid LootGoblinId() const;

  static void Describe(platform::Description<GameConfigMetadataAsset>& type);

 private:
  std::string _economyTitle;
  std::string _economyTitleAddon;
};

// When the game suggests faster animations, because the player taps impatiently.
struct RageClickAnimationSpeedConfig {
  bool IsEnabled = false;
  platform::Ref<const engine::IContentLocker> ContentLocker;
  platform::TimeSpan DurationForClick;
  std::int32_t ClicksCount = 0;
  std::int32_t MinimumTimeBetweenShowingPopupInSeconds = 0;
  float MinimumAnimationSpeedRequirement = 0;  // a position of the speed slider
  std::int32_t MaximumAmountOfTimeToShowPopup = 0;

  static void Describe(platform::Description<RageClickAnimationSpeedConfig>& type);
};

// Settings for recording sessions.
struct SmartLookClientConfig {
  bool EnableSmartLook = true;
  std::int32_t OneOutOfAmountOfPeopleIsRecorded = 20;
  std::int32_t FpsRecording = 15;
  bool StartNewSession = true;
  bool StartNewSessionAndUser = false;

  static void Describe(platform::Description<SmartLookClientConfig>& type);
};

struct ClientFeatureConfig {
  client::RageClickAnimationSpeedConfig RageClickAnimationSpeedConfig;
  client::SmartLookClientConfig SmartLookClientConfig;
  bool ShowExternalLoginWindowPopup = false;
  std::int32_t MaxTimesShowedLoginPopupWindowOnLogin = 3;
  platform::TimeSpan TimeToShowGameModifiers;
  // If a shorter streak of quests ends, the player isn't told.
  std::int32_t MinimumStreakCountForPopup = 1;
  std::int32_t MinimumStreakCountForNotification = 2;
  platform::TimeSpan ShowNotificationBeforeEndOfStreakTime = platform::TimeSpan::FromHours(3);

  static void Describe(platform::Description<ClientFeatureConfig>& type);
};

// When a quest shows its tooltip.
struct QuestTimeIntervalClientConfig {
  float ProgressToShowToolTip = 0;  // the share of the quest that must be done
  platform::TimeSpan TimeBeforeQuestRefreshToShowToolTip;

  static void Describe(platform::Description<QuestTimeIntervalClientConfig>& type);
};

struct QuestsClientConfig {
  QuestTimeIntervalClientConfig DailyQuestConfig;
  QuestTimeIntervalClientConfig WeeklyQuestConfig;
  QuestTimeIntervalClientConfig SeasonallyQuestConfig;

  // The settings of any kind of quest. So far all use those of the daily ones.
  const QuestTimeIntervalClientConfig& GetQuestConfig() const { return DailyQuestConfig; }

  static void Describe(platform::Description<QuestsClientConfig>& type);
};

struct PromotionsConfig {
  // Products that a player may get through a promotion of the store.
  std::vector<std::string> PromotionsBundles;

  static void Describe(platform::Description<PromotionsConfig>& type);
};

}  // namespace client
