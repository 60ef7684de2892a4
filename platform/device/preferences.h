// Small values that are kept when the program ends, by key: settings, flags, and the player's save. All are in one
// file. Save replaces it in one step, so after a crash it contains either the old or the new preferences. If the file
// is damaged, the intact values are used, and the file is kept under another name. Only for the main loop.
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

// Values that belong to a player or a run are deleted when another player takes over the device.
enum class Owner : std::uint8_t { Device, Player, Run };

// A key with its owner, so that nothing is stored without one: `OfPlayer("HasHeroUnlocked")`. The key doesn't copy its
// name.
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
  // Until Open() is called, everything is only in memory. The game uses `PerApplication<Preferences>()`.
  Preferences() = default;
  explicit Preferences(std::string path) { Open(std::move(path)); }
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  // Replaces all values by those in the file, if there is one.
  void Open(std::string path);
  // Call it directly after opening. If the file was written before keys had owners, all keys except these now belong to
  // the player.
  void SettleOwners(std::span<const std::string_view> keysOfDevice);
  // True if a part of the file could not be read.
  bool WasFileDamaged() const { return _wasFileDamaged; }

  bool HasKey(std::string_view key) const { return _entries.contains(key); }
  // Each key contains a number or a text. If it contains the other type, the fallback is returned.
  std::int32_t GetInt(std::string_view key, std::int32_t fallback = 0) const;
  std::string GetString(std::string_view key, std::string_view fallback = {}) const;

  void SetInt(StoredKey key, std::int32_t value) { Set(key, value); }
  void SetString(StoredKey key, std::string value) { Set(key, std::move(value)); }
  void DeleteKey(std::string_view key);
  void DeleteAll();
  // Keeps the values that belong to the device.
  void ForgetPlayer();
  // Changes when values were deleted, so that code which has cached them notices it.
  std::uint32_t TimesCleared() const { return _timesCleared; }

  // Does nothing if nothing has changed. After an error the next Save tries again. Only the first of several errors in
  // a row is logged.
  bool Save();
  // False after an error, for example on a full device, until a later save succeeds.
  ReadOnlyReactiveProperty<bool> CanSave() const { return _canSave; }
  // Saves on another thread while frames continue. If the program crashes before it has finished, the old file remains.
  // So use it only for what can be repeated, but not for money or for what others already know.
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
  bool Write(std::string_view text, bool logsError) const;
  void AwaitWriting();
  void KeepFileAside(std::string_view reason);

  std::string _path;
  std::map<std::string, Entry, std::less<>> _entries;
  std::uint32_t _timesCleared = 0;
  ReactiveProperty<bool> _canSave{true};
  bool _hasChanged = false;
  bool _areOwnersKnown = true;
  bool _wasFileDamaged = false;
  bool _isFileInTheWay = false;  // it could neither be read nor renamed
  std::future<bool> _writing;    // destroyed first, because it uses the other members
};

}  // namespace platform
