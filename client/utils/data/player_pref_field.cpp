/*
 * Connects the boolean and string fields with the application's preferences. A field reads by the
 * name of its key alone, but writes with Key(), which adds the owner. PlayerPrefUtil stores flags
 * as numbers and requests the saving after a write.
 */
#include "client/utils/data/player_pref_field.h"

#include <fmt/core.h>

#include "platform/core/per_application.h"

namespace client {
namespace {

platform::Preferences& Storage() { return platform::PerApplication<platform::Preferences>(); }

}  // namespace

bool BooleanPlayerPrefField::GetPlayerPrefData() { return PlayerPrefUtil::GetBoolean(PlayerPrefKey, DefaultValue()); }

void BooleanPlayerPrefField::SetPlayerPrefData(const bool& value) { PlayerPrefUtil::SetBoolean(Key(), value); }

std::string StringPlayerPrefField::GetPlayerPrefData() {
  return PlayerPrefUtil::GetText(PlayerPrefKey, DefaultValue());
}

void StringPlayerPrefField::SetPlayerPrefData(const std::string& value) {
  PlayerPrefUtil::SetText(Key(), value, /*save=*/true);
}

bool PlayerPrefUtil::GetBoolean(std::string_view key, bool defaultValue) {
  // A flag is stored as 1 or 0. A different number, such as 2, is read as false.
  return Storage().GetInt(key, defaultValue) == 1;
}

void PlayerPrefUtil::SetBoolean(StoredKey key, bool value) {
  Storage().SetInt(key, value);
  Storage().SaveSoon();
}

std::string PlayerPrefUtil::GetText(std::string_view key, std::string_view defaultValue) {
  return Storage().GetString(key, defaultValue);
}

void PlayerPrefUtil::SetText(StoredKey key, std::string text, bool save) {
  Storage().SetString(key, std::move(text));
  if (save) Storage().Save();
}

void PlayerPrefUtil::KeepUnreadableText(StoredKey key, const std::string& text) {
  for (int number = 1;; ++number) {
    const std::string backup = fmt::format("{}.unreadable-{}", key.Name, number);
    // The text is also the default, so a free key and one that already has this text both end the
    // search. Only a key with a different text is passed over.
    if (Storage().GetString(backup, text) == text) return Storage().SetString({backup, key.Owner}, text);
  }
}

std::uint32_t PlayerPrefUtil::TimesCleared() { return Storage().TimesCleared(); }

}  // namespace client
