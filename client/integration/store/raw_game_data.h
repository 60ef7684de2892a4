// The store's records as text, for bug reports and for testers who load another player's save.
#pragma once

#include <string>

namespace client {

enum class SavedRecord {
  Player,
  Games,
  PlayerProfile,
  ClientServerSyncBackLog,
  NotificationQueue,
  TournamentScores,
  TournamentEndDate,
  TournamentLocalData,  // only of this start
};

// Empty if nothing is stored.
std::string GetRawData(SavedRecord record);

// Whether the whole text can be read as that record. Only the profile may be empty.
bool IsValidRawData(SavedRecord record, const std::string& text);
// The game must restart at once afterwards, because the engine still has the old record and would overwrite the text.
// If the text is invalid, that is reported and nothing changes.
bool ForceSetRawData(SavedRecord record, std::string text);
void DeleteRawData(SavedRecord record);

}  // namespace client
