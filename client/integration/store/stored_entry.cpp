#include "client/integration/store/stored_entry.h"

#include "engine/model/data_access/saved_text.h"
#include "platform/core/per_application.h"

namespace client {

namespace {

struct PreferenceTexts final : engine::ITextStorage {
  explicit PreferenceTexts(platform::Owner owner) : Owner(owner) {}

  std::optional<std::string> Read(const std::string& key) const override { return Preferences.GetString(key); }
  void Write(const std::string& key, std::string text) override {
    Preferences.SetString({key, Owner}, std::move(text));
    WasWrittenTo = true;
  }

  const platform::Owner Owner;
  platform::Preferences& Preferences = platform::PerApplication<platform::Preferences>();
  bool WasWrittenTo = false;
};

}  // namespace

void DataAccessBox::Describe(platform::Description<DataAccessBox>& type) {
  type.Named("DataAccessBox", "Quillmere").Member<&DataAccessBox::Value>("Value");
}

void StoredText::KeepAsDamaged() {
  _wasDamaged = true;
  KeepDamage();
}

void StoredText::KeepDamage() const {
  if (_wasDamaged) PreferenceTexts(_owner).Write(engine::KeyOfDamagedText(_key), _textAsFound);
}

void StoredText::KeepAsFound() {
  if (!_textAsFound.empty() && PreferenceTexts(_owner).Read(engine::KeyOfDamagedText(_key))->empty()) KeepAsDamaged();
}

bool StoredText::Read(const platform::Type& type, void* record) {
  PreferenceTexts texts(_owner);
  _textAsFound = *texts.Read(_key);
  const bool isRead = engine::ReadSaved(texts, _key, type, record, _debug);
  _wasDamaged = texts.WasWrittenTo;
  return isRead;
}

void StoredText::Write(const platform::Type& type, const void* record) const {
  PreferenceTexts(_owner).Write(_key, record ? platform::WriteJson(type, record, _layout) : "");
}

}  // namespace client
