// The preferences' keys for the engine's records. Each key belongs either to the player or to the device.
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
// The id with which the device signs in. It belongs to the device, because it changes before the player does.
inline constexpr StoredKey RemoteIdentityLocalCacheKey = OfDevice("RemoteIdentityLocalCache");
inline constexpr StoredKey TournamentScoreDataLocalCacheKey = OfPlayer("tournamentScoreDataLocalCache");
inline constexpr StoredKey ActiveTournamentEndDateKey = OfPlayer("activeTournamentEndDate");

// These are deleted at every start.
inline constexpr std::string_view ObsoleteGameKey = "GameKey";
inline constexpr std::string_view UnclaimedTournamentsKey = "unclaimedTournaments";
inline constexpr std::string_view ObsoleteClientServerSyncBackLogKey = "clientServerSyncBackLog";
inline constexpr StoredKey TournamentLocalDataKey = OfPlayer("tournamentLocalData");

}  // namespace client::PlayerPrefsKeys
