// A typed value under one key of the preferences, read once and then served from memory. The key says whose it is. The
// default is made when it is first needed. json_pref_fields.h has the fields for everything but flags and texts.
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
  // Copies a text that cannot be read to a key of its own before something takes its place.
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

  const T& Value() {
    ForgetWhatWasCleared();
    if (!_cache) _cache = GetPlayerPrefData();
    return *_cache;
  }
  // An unchanged number, flag or text isn't written again.
  void Set(T value) {
    ForgetWhatWasCleared();
    if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
      if (_cache == value) return;
    }
    SetPlayerPrefData(value);
    _cache = std::move(value);
    // An absent object is stored as nothing, which reads as the default.
    if constexpr (requires { _cache->Get(); }) {
      if (!*_cache) _cache.reset();
    }
  }
  // After an object has been changed in place.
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
  // The preferences may have been wiped behind the field's back, or have forgotten their player.
  void ForgetWhatWasCleared() {
    const std::uint32_t timesCleared = PlayerPrefUtil::TimesCleared();
    if (_timesCleared == timesCleared) return;
    _timesCleared = timesCleared;
    _cache.reset();
    _default.reset();  // which an object's owner may have changed in place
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
