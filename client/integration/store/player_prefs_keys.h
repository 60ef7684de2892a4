// Where in the preferences the engine's records are kept.
#pragma once

#include <string_view>

namespace client::PlayerPrefsKeys {

inline constexpr std::string_view PlayerKey = "PlayerKey";
inline constexpr std::string_view GamesKey = "GamesKey";
inline constexpr std::string_view PlayerProfileKey = "playerProfile";
inline constexpr std::string_view ClientServerSyncBackLogKey = "clientServerSyncBackLogV2";
inline constexpr std::string_view NotificationQueueKey = "notificationQueue";
inline constexpr std::string_view RemoteIdentityLocalCacheKey = "RemoteIdentityLocalCache";
inline constexpr std::string_view TournamentScoreDataLocalCacheKey = "tournamentScoreDataLocalCache";
inline constexpr std::string_view ActiveTournamentEndDateKey = "activeTournamentEndDate";

// Deleted at every start.
inline constexpr std::string_view ObsoleteGameKey = "GameKey";
inline constexpr std::string_view UnclaimedTournamentsKey = "unclaimedTournaments";
inline constexpr std::string_view ObsoleteClientServerSyncBackLogKey = "clientServerSyncBackLog";
inline constexpr std::string_view TournamentLocalDataKey = "tournamentLocalData";

}  // namespace client::PlayerPrefsKeys
