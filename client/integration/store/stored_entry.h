// One record of the store, as JSON in the preferences. It is read when it is first used, and written completely at each
// change. If it can't be read, the old text is kept under another key, and the record starts empty.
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

// JSON can't store an absent date by itself, so this record contains it.
struct DataAccessBox {
  std::optional<platform::DateTime> Value;

  static void Describe(platform::Description<DataAccessBox>& type);
};

class StoredText {
 public:
  StoredText(platform::StoredKey key, engine::IDebug& debug,
             platform::JsonLayout layout = platform::JsonLayout::Indented)
      : _key(key.Name), _owner(key.Owner), _debug(debug), _layout(layout) {}

  // Whether the record couldn't be read completely at this start.
  bool WasDamaged() const { return _wasDamaged; }
  // Keeps the old text as damaged. For damage that only the code that uses the record can notice.
  void KeepAsDamaged();
  // Stores the damaged text again, after everything of its player has been deleted.
  void KeepDamage() const;
  // Keeps the old text in case it is damaged. If a damaged text is kept already, that one stays.
  void KeepAsFound();

 protected:
  bool Read(const platform::Type& type, void* record);
  // If `record` is null, the key is deleted.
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
    // Reads the old value even though it is replaced, because its text must be kept if it is damaged.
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
