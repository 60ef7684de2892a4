// One record of the store, as JSON under its key of the preferences. It is read when it is first wanted, and written
// whole at every change. What cannot be read is kept under another key, and the record begins anew.
#pragma once

#include <optional>
#include <string>

#include "platform/core/date_time.h"
#include "platform/core/json.h"
#include "platform/device/preferences.h"

namespace engine {
class IDebug;
}

namespace client {

// A date cannot be absent as a whole document.
struct DataAccessBox {
  std::optional<platform::DateTime> Value;

  static void Describe(platform::Description<DataAccessBox>& type);
};

class StoredText {
 public:
  StoredText(platform::StoredKey key, engine::IDebug& debug,
             platform::JsonLayout layout = platform::JsonLayout::Indented)
      : _key(key.Name), _owner(key.Owner), _debug(debug), _layout(layout) {}

  // Some or all of it could not be read at this start.
  bool WasDamaged() const { return _wasDamaged; }
  // For damage that only the record's user can see.
  void KeepAsDamaged();
  // Anew, after its owner has been forgotten.
  void KeepDamage() const;
  // The same where it is only suspected, so it gives way to a damaged text that is kept already.
  void KeepAsFound();

 protected:
  bool Read(const platform::Type& type, void* record);
  // Without a record the key holds nothing.
  void Write(const platform::Type& type, const void* record) const;

 private:
  std::string _key;
  platform::Owner _owner;
  engine::IDebug& _debug;
  platform::JsonLayout _layout;
  std::string _textAsFound;
  bool _wasDamaged = false;
};

template <class T>
class StoredEntry final : public StoredText {
 public:
  using StoredText::StoredText;

  const T& Value() { return Loaded(); }
  void Set(T value) {
    // Also what is replaced unread must not be lost if it is damaged.
    Change([&](T& stored) { stored = std::move(value); });
  }
  template <class Function>
  void Change(Function change) {
    change(Loaded());
    Save();
  }

 private:
  T& Loaded() {
    if (!_value && !Read(platform::TypeOf<T>(), &_value.emplace())) Save();
    return *_value;
  }
  void Save() const {
    if constexpr (requires { _value->Get(); }) {
      if (!*_value) return Write(platform::TypeOf<T>(), nullptr);
    }
    Write(platform::TypeOf<T>(), &*_value);
  }

  std::optional<T> _value;
};

}  // namespace client
