// Fields for values that are stored as JSON in the preferences. If a key is empty, reading it stores the default. If a
// value can't be written, the stored text doesn't change.
#pragma once

#include <fmt/core.h>

#include "client/utils/data/player_pref_field.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/serialization/json_util.h"
#include "client/utils/serialization/text_cipher.h"
#include "platform/core/type_name.h"

namespace client {

// For a number, a date, an enumeration or a plain record. Saves the preferences at each write. If the text can't be
// read, the value is T().
template <class T>
class StructPlayerPrefField final : public BasePlayerPrefField<T> {
 public:
  using BasePlayerPrefField<T>::BasePlayerPrefField;

 private:
  T GetPlayerPrefData() override {
    const std::string text = PlayerPrefUtil::GetText(this->PlayerPrefKey);
    return text.empty() ? this->StoreDefault() : JsonUtil::Deserialize<T>(text);
  }
  void SetPlayerPrefData(const T& value) override {
    if (const auto text = JsonUtil::Serialize(value)) PlayerPrefUtil::SetText(this->Key(), *text, /*save=*/true);
  }
};

// For an object that is changed in place. Its writes are frequent and large, so it doesn't save the preferences: that
// happens at the end of the engine's request. If the text or a part of it can't be read, the text is kept under another
// key. What can be read is used, and otherwise the default.
template <class T>
class ClassPlayerPrefField : public BasePlayerPrefField<platform::Ref<T>> {
  using Reference = platform::Ref<T>;

 public:
  struct ParsedData {
    Reference Data;
    bool IsCorrupted = false;
  };

  explicit ClassPlayerPrefField(StoredKey key, std::function<Reference()> defaultValue = nullptr,
                                platform::JsonLayout layout = platform::JsonLayout::Wire,
                                std::optional<TextCipher> cipher = std::nullopt)
      : BasePlayerPrefField<Reference>(key, std::move(defaultValue)), _layout(layout), _cipher(cipher) {}

  bool ShouldEncrypt() const { return _cipher.has_value(); }
  bool IsLastLoadedValueCorrupted() const { return _isLastLoadedValueCorrupted; }

  // Stores a text from another source, if it can be read. A value that has been read before doesn't change.
  void LoadRawData(std::string rawData) {
    if (JsonUtil::Deserialize<Reference>(rawData)) return StoreText(std::move(rawData));
    CrashlyticsBridge::LogException(fmt::format("Unable to parse raw data to {0}", platform::ShortTypeName(typeid(T))));
  }

  // If the text can't be decrypted, it is read as plain text.
  static ParsedData ParseRawData(const std::string& rawData, platform::FunctionRef<Reference()> defaultValue,
                                 const std::optional<TextCipher>& cipher = std::nullopt) {
    if (rawData.empty()) return {defaultValue(), false};
    const std::optional<std::string> decrypted = cipher ? cipher->Decrypt(rawData) : std::nullopt;
    Reference data;
    const bool isWhole = JsonUtil::Read(decrypted ? *decrypted : rawData, data) == JsonUtil::Legible::All && data;
    return {data ? data : defaultValue(), !isWhole};
  }

 protected:
  Reference GetPlayerPrefData() override {
    const std::string text = PlayerPrefUtil::GetText(this->PlayerPrefKey);
    const ParsedData parsed = ParseRawData(text, [this] { return this->DefaultValue(); }, _cipher);
    _isLastLoadedValueCorrupted = parsed.IsCorrupted;
    if (parsed.IsCorrupted) PlayerPrefUtil::KeepUnreadableText(this->Key(), text);
    if (parsed.IsCorrupted || text.empty()) SetPlayerPrefData(parsed.Data);
    return parsed.Data;
  }
  void SetPlayerPrefData(const Reference& value) override {
    if (!value) return StoreText({});
    if (auto text = JsonUtil::Serialize(value, _layout))
      StoreText(_cipher ? _cipher->Encrypt(*text) : std::move(*text));
  }

 private:
  void StoreText(std::string text) { PlayerPrefUtil::SetText(this->Key(), std::move(text), /*save=*/false); }

  platform::JsonLayout _layout;
  std::optional<TextCipher> _cipher;
  bool _isLastLoadedValueCorrupted = false;
};

// For the fields of an asset. Saves the preferences at each write. If the text can't be read, reading throws.
template <class T>
class AssetPlayerPrefField final : public BasePlayerPrefField<platform::Ref<T>> {
 public:
  using BasePlayerPrefField<platform::Ref<T>>::BasePlayerPrefField;

 private:
  platform::Ref<T> GetPlayerPrefData() override {
    const std::string text = PlayerPrefUtil::GetText(this->PlayerPrefKey);
    if (text.empty()) return this->StoreDefault();
    const auto asset = platform::Make<T>();
    JsonUtil::PopulateObject(text, *asset);
    return asset;
  }
  void SetPlayerPrefData(const platform::Ref<T>& value) override {
    const std::optional<std::string> text = value ? JsonUtil::Serialize(*value) : "";
    if (text) PlayerPrefUtil::SetText(this->Key(), *text, /*save=*/true);
  }
};

}  // namespace client
