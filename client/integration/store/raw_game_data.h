// The store's records as texts, for bug reports and for a tester who loads somebody else's save.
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
  TournamentLocalData,  // of this start only
};

// Empty where nothing is stored.
std::string GetRawData(SavedRecord record);

// All of it can be read as that record. Only the profile may be empty.
bool IsValidRawData(SavedRecord record, const std::string& text);
// The engine goes on with what it has, and overwrites the text at its next change: restart at once. An invalid text is
// reported and changes nothing.
bool ForceSetRawData(SavedRecord record, std::string text);
void DeleteRawData(SavedRecord record);

}  // namespace client
