#include "client/integration/store/raw_game_data.h"

#include <fmt/format.h>

#include "client/integration/store/player_prefs_keys.h"
#include "client/integration/store/stored_entry.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/tournament/local_cache.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"

namespace client {

namespace {

template <class T>
bool ReadsWhole(const std::string& text) {
  T record{};
  try {
    if (!platform::ReadJson(text, record).empty()) return false;
  } catch (const platform::JsonSyntaxError&) {
    return false;
  }
  if constexpr (requires { record.Get(); }) return record != nullptr;
  return true;
}

struct RawFormat {
  platform::StoredKey Key;
  std::string_view TypeName;
  bool (*IsValid)(const std::string& text);
};

const RawFormat& FormatOf(SavedRecord record) {
  using namespace engine;
  using namespace PlayerPrefsKeys;
  using platform::Ref;
  // Ordered like SavedRecord.
  static constexpr RawFormat Formats[] = {
      {PlayerKey, "Player", ReadsWhole<Ref<Player>>},
      {GamesKey, "Games", ReadsWhole<std::vector<Ref<Game>>>},
      {PlayerProfileKey, "PlayerProfile", ReadsWhole<Ref<PlayerProfile>>},
      {ClientServerSyncBackLogKey, "ClientServerSyncBackLog",
       ReadsWhole<std::vector<Ref<ClientServerBacklogRequestModel>>>},
      {NotificationQueueKey, "NotificationQueue", ReadsWhole<std::vector<Ref<INotification>>>},
      {TournamentScoreDataLocalCacheKey, "TournamentScoreDataLocalCache", ReadsWhole<TournamentScoreDataLocalCache>},
      {ActiveTournamentEndDateKey, "DataAccessBox", ReadsWhole<DataAccessBox>},
      {TournamentLocalDataKey, "TournamentLocalCache", ReadsWhole<Ref<TournamentLocalCache>>},
  };
  return Formats[static_cast<std::size_t>(record)];
}

}  // namespace

std::string GetRawData(SavedRecord record) {
  return platform::PerApplication<platform::Preferences>().GetString(FormatOf(record).Key);
}

bool IsValidRawData(SavedRecord record, const std::string& text) {
  return text.empty() ? record == SavedRecord::PlayerProfile : FormatOf(record).IsValid(text);
}

bool ForceSetRawData(SavedRecord record, std::string text) {
  if (!IsValidRawData(record, text)) {
    CrashlyticsBridge::LogException(fmt::format("Unable to parse raw data to {}", FormatOf(record).TypeName));
    return false;
  }
  platform::PerApplication<platform::Preferences>().SetString(FormatOf(record).Key, std::move(text));
  return true;
}

void DeleteRawData(SavedRecord record) {
  platform::PerApplication<platform::Preferences>().DeleteKey(FormatOf(record).Key);
}

}  // namespace client
