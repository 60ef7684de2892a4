// Small things that outlast the program, by key: settings, flags, and the player's save. All are in one file, which
// Save replaces in one step, so a crash leaves either the old preferences or the new ones. Of a damaged file whatever
// is whole stays, and the file itself is kept under another name. Main loop only.
#pragma once

#include <cstdint>
#include <future>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "platform/reactive/property.h"

namespace platform {

// What belongs to a player, or to one of their runs, goes when another player takes the device over.
enum class Owner : std::uint8_t { Device, Player, Run };

// Nothing is stored without saying whose it is: `OfPlayer("HasHeroUnlocked")`. The key only borrows its name.
struct StoredKey {
  std::string_view Name;
  platform::Owner Owner;

  constexpr operator std::string_view() const { return Name; }
};
constexpr StoredKey OfDevice(std::string_view name) { return {name, Owner::Device}; }
constexpr StoredKey OfPlayer(std::string_view name) { return {name, Owner::Player}; }
constexpr StoredKey OfRun(std::string_view name) { return {name, Owner::Run}; }

class Preferences {
 public:
  // Kept in memory only, until opened. The game's are `PerApplication<Preferences>()`.
  Preferences() = default;
  explicit Preferences(std::string path) { Open(std::move(path)); }
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  // What the file holds, if there is one, takes the place of what was set.
  void Open(std::string path);
  // Right after opening: in a file from before keys had owners, all but these belongs to the player.
  void SettleOwners(std::span<const std::string_view> keysOfDevice);
  // Something in it could not be read.
  bool WasFileDamaged() const { return _wasFileDamaged; }

  bool HasKey(std::string_view key) const { return _entries.contains(key); }
  // A key holds a number or a text; asking for the other gives the fallback.
  std::int32_t GetInt(std::string_view key, std::int32_t fallback = 0) const;
  std::string GetString(std::string_view key, std::string_view fallback = {}) const;

  void SetInt(StoredKey key, std::int32_t value) { Set(key, value); }
  void SetString(StoredKey key, std::string value) { Set(key, std::move(value)); }
  void DeleteKey(std::string_view key);
  void DeleteAll();
  // Leaves what is the device's.
  void ForgetPlayer();
  // Grows whenever values have gone that somebody may have kept in memory.
  std::uint32_t TimesCleared() const { return _timesCleared; }

  // Costs nothing when nothing has changed. A failure is logged, and the next Save tries again.
  bool Save();
  // False from a failure on until a later save has gone well, as on a device that is full.
  ReadOnlyReactiveProperty<bool> CanSave() const { return _canSave; }
  // The same while frames go on. A crash within these milliseconds leaves the old file, so this is for what may happen
  // again: not for money, nor for what others have been told.
  void SaveSoon();

 private:
  using Value = std::variant<std::int32_t, std::string>;
  struct Entry {
    Value Content;
    platform::Owner Owner = platform::Owner::Device;

    bool operator==(const Entry&) const = default;
  };

  template <class T>
  const T* Find(std::string_view key) const;
  void Set(StoredKey key, Value value);
  void Load();
  std::string Text() const;
  bool Write(std::string_view text) const;
  void AwaitWriting();
  void KeepFileAside(std::string_view reason);

  std::string _path;
  std::map<std::string, Entry, std::less<>> _entries;
  std::uint32_t _timesCleared = 0;
  ReactiveProperty<bool> _canSave{true};
  bool _hasChanged = false;
  bool _areOwnersKnown = true;
  bool _wasFileDamaged = false;
  bool _isFileInTheWay = false;  // neither read nor moved
  std::future<bool> _writing;    // goes first, since it uses the others
};

}  // namespace platform
