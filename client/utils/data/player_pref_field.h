// A value with a type under one key of the preferences. It is read once and then kept in memory. The key says whether
// the value belongs to the player or the device. The default is created when it is first needed. Flags and texts have
// their fields here, all others are in json_pref_fields.h.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/core/exception.h"
#include "platform/device/preferences.h"

namespace client {

using platform::OfDevice;
using platform::OfPlayer;
using platform::OfRun;
using platform::StoredKey;

class PlayerPrefUtil {
 public:
  static constexpr StoredKey WAS_LOGGED_IN_TO_FACEBOOK = OfDevice("WasLoggedInToFacebook");

  // These save the preferences at each write.
  static bool GetBoolean(std::string_view key, bool defaultValue);
  static void SetBoolean(StoredKey key, bool value);
  static bool GetWasLoggedInToFacebook() { return GetBoolean(WAS_LOGGED_IN_TO_FACEBOOK, false); }
  static void SetWasLoggedInToFacebook(bool isLoggedIn) { SetBoolean(WAS_LOGGED_IN_TO_FACEBOOK, isLoggedIn); }

  static std::string GetText(std::string_view key, std::string_view defaultValue = {});
  static void SetText(StoredKey key, std::string text, bool save);
  // If a text can't be read, copies it to another key before it is replaced.
  static void KeepUnreadableText(StoredKey key, const std::string& text);

  // See Preferences::TimesCleared.
  static std::uint32_t TimesCleared();
};

template <class T>
class BasePlayerPrefField {
 public:
  explicit BasePlayerPrefField(StoredKey key, std::function<T()> defaultValue = nullptr)
      : PlayerPrefKey(key.Name), _owner(key.Owner), _makeDefault(std::move(defaultValue)) {
    if (PlayerPrefKey.empty()) throw platform::Exception("Player pref key must not be null or empty");
  }
  BasePlayerPrefField(const BasePlayerPrefField&) = delete;
  virtual ~BasePlayerPrefField() = default;

  const std::string PlayerPrefKey;

  // Whether the value is in memory.
  bool HasValue() {
    ForgetWhatWasCleared();
    return _cache.has_value();
  }
  const T& Value() {
    if (!HasValue()) _cache = GetPlayerPrefData();
    return *_cache;
  }
  // The next use reads the stored value again.
  void InvalidateCache() { _cache.reset(); }
  // Doesn't write a number, flag or text that hasn't changed.
  void Set(T value) {
    ForgetWhatWasCleared();
    if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
      if (_cache == value) return;
    }
    SetPlayerPrefData(value);
    _cache = std::move(value);
    // For an absent object the key is deleted, so it is read as the default.
    if constexpr (requires { _cache->Get(); }) {
      if (!*_cache) _cache.reset();
    }
  }
  // To be called after an object has been changed in place.
  void SaveChanges() { SetPlayerPrefData(Value()); }

 protected:
  StoredKey Key() const { return {PlayerPrefKey, _owner}; }
  virtual T GetPlayerPrefData() = 0;
  virtual void SetPlayerPrefData(const T& value) = 0;

  const T& DefaultValue() {
    if (!_default) _default = _makeDefault ? _makeDefault() : T();
    return *_default;
  }
  const T& StoreDefault() {
    SetPlayerPrefData(DefaultValue());
    return DefaultValue();
  }

 private:
  // Reads the value again if the preferences, or all values of the player, have been deleted meanwhile.
  void ForgetWhatWasCleared() {
    const std::uint32_t timesCleared = PlayerPrefUtil::TimesCleared();
    if (_timesCleared == timesCleared) return;
    _timesCleared = timesCleared;
    InvalidateCache();
    _default.reset();  // the owner may have changed this object in place
  }

  const platform::Owner _owner;
  std::function<T()> _makeDefault;
  std::optional<T> _default;
  std::optional<T> _cache;
  std::uint32_t _timesCleared = PlayerPrefUtil::TimesCleared();
};

// These two save the preferences at each write.

class BooleanPlayerPrefField final : public BasePlayerPrefField<bool> {
 public:
  using BasePlayerPrefField::BasePlayerPrefField;
  explicit operator bool() { return Value(); }

 private:
  bool GetPlayerPrefData() override;
  void SetPlayerPrefData(const bool& value) override;
};

class StringPlayerPrefField final : public BasePlayerPrefField<std::string> {
 public:
  using BasePlayerPrefField::BasePlayerPrefField;

 private:
  std::string GetPlayerPrefData() override;
  void SetPlayerPrefData(const std::string& value) override;
};

}  // namespace client
