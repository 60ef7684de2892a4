// Where in the preferences the engine's records are kept, and whose they are.
#pragma once

#include "platform/device/preferences.h"

namespace client::PlayerPrefsKeys {

using platform::OfDevice;
using platform::OfPlayer;
using platform::OfRun;
using platform::StoredKey;

inline constexpr StoredKey PlayerKey = OfPlayer("PlayerKey");
inline constexpr StoredKey GamesKey = OfRun("GamesKey");
inline constexpr StoredKey PlayerProfileKey = OfPlayer("playerProfile");
inline constexpr StoredKey ClientServerSyncBackLogKey = OfPlayer("clientServerSyncBackLogV2");
inline constexpr StoredKey NotificationQueueKey = OfPlayer("notificationQueue");
// As whom the device signs in. That changes before the player does.
inline constexpr StoredKey RemoteIdentityLocalCacheKey = OfDevice("RemoteIdentityLocalCache");
inline constexpr StoredKey TournamentScoreDataLocalCacheKey = OfPlayer("tournamentScoreDataLocalCache");
inline constexpr StoredKey ActiveTournamentEndDateKey = OfPlayer("activeTournamentEndDate");

// Deleted at every start.
inline constexpr std::string_view ObsoleteGameKey = "GameKey";
inline constexpr std::string_view UnclaimedTournamentsKey = "unclaimedTournaments";
inline constexpr std::string_view ObsoleteClientServerSyncBackLogKey = "clientServerSyncBackLog";
inline constexpr StoredKey TournamentLocalDataKey = OfPlayer("tournamentLocalData");

}  // namespace client::PlayerPrefsKeys
