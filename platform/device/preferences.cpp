#include "platform/device/preferences.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <filesystem>

#include "platform/core/exception.h"
#include "platform/core/files.h"
#include "platform/core/log.h"

// The file contains the length of each key and value. So texts can be stored unchanged, even if they contain special
// characters, and saving a large one is a simple copy. Entries without an owner belong to the device; in version 1 they
// may belong to anyone. The last line shows that the file is complete.
//
//   preferences 2
//   int 5 1 Music 1
//   player text 4 5 Name Heron
//   end

namespace platform {
namespace {

constexpr std::string_view PreferencesHeader = "preferences 2\n";
constexpr std::string_view HeaderWithoutOwners = "preferences 1\n";
constexpr std::string_view PreferencesEnd = "end\n";

constexpr std::string_view WordFor(Owner owner) {
  return owner == Owner::Player ? "player " : owner == Owner::Run ? "run " : "";
}

class PreferencesReader {
 public:
  explicit PreferencesReader(std::string_view text) : _rest(text) {}

  bool IsAtEnd() const { return _rest.empty(); }
  bool IsAtLastLine() const { return _rest == PreferencesEnd; }
  void SkipLine() { _rest.remove_prefix(std::min(_rest.find('\n'), _rest.size() - 1) + 1); }

  bool Accept(std::string_view word) {
    if (!_rest.starts_with(word)) return false;
    _rest.remove_prefix(word.size());
    return true;
  }

  void Expect(std::string_view word) {
    if (!Accept(word)) throw Exception("it is damaged");
  }

  std::string_view Bytes(std::size_t count, std::string_view separator) {
    const std::string_view bytes = _rest.substr(0, count);
    _rest.remove_prefix(bytes.size());
    Expect(separator);
    return bytes;
  }

  Owner AcceptOwner() {
    for (const Owner owner : {Owner::Player, Owner::Run}) {
      if (Accept(WordFor(owner))) return owner;
    }
    return Owner::Device;
  }

  std::size_t Length() { return Number<std::size_t>(Bytes(_rest.find(' '), " ")); }

  template <class T>
  static T Number(std::string_view digits) {
    T number = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), number);
    if (error != std::errc() || end != digits.end()) throw Exception("it holds a damaged number");
    return number;
  }

 private:
  std::string_view _rest;
};

}  // namespace

void Preferences::Open(std::string path) {
  if (_writing.valid()) _writing.get();
  _path = std::move(path);
  _entries.clear();
  ++_timesCleared;
  _hasChanged = _wasFileDamaged = _isFileInTheWay = false;
  _areOwnersKnown = true;
  try {
    if (std::filesystem::exists(_path)) Load();
  } catch (const std::exception& error) {
    _wasFileDamaged = _hasChanged = true;
    KeepFileAside(error.what());
  }
}

void Preferences::SettleOwners(std::span<const std::string_view> keysOfDevice) {
  if (std::exchange(_areOwnersKnown, true)) return;
  for (auto& [key, entry] : _entries) {
    if (entry.Owner == Owner::Device && std::ranges::find(keysOfDevice, key) == keysOfDevice.end())
      entry.Owner = Owner::Player;
  }
  _hasChanged = true;
}

template <class T>
const T* Preferences::Find(std::string_view key) const {
  const auto entry = _entries.find(key);
  return entry == _entries.end() ? nullptr : std::get_if<T>(&entry->second.Content);
}

std::int32_t Preferences::GetInt(std::string_view key, std::int32_t fallback) const {
  const auto* const value = Find<std::int32_t>(key);
  return value ? *value : fallback;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) const {
  const auto* const value = Find<std::string>(key);
  return value ? *value : std::string(fallback);
}

void Preferences::Set(StoredKey key, Value value) {
  const auto [place, isNew] = _entries.try_emplace(std::string(key.Name));
  Entry entry{std::move(value), key.Owner};
  if (!isNew && place->second == entry) return;
  place->second = std::move(entry);
  _hasChanged = true;
}

void Preferences::DeleteKey(std::string_view key) { _hasChanged |= _entries.erase(std::string(key)) > 0; }

void Preferences::DeleteAll() {
  _hasChanged |= !_entries.empty();
  _entries.clear();
  ++_timesCleared;
}

void Preferences::ForgetPlayer() {
  _hasChanged |= std::erase_if(_entries, [](const auto& entry) { return entry.second.Owner != Owner::Device; }) > 0;
  ++_timesCleared;
}

bool Preferences::Save() {
  if (_writing.valid()) AwaitWriting();
  if (!_hasChanged || _path.empty()) return true;
  const bool isSaved = Write(Text(), /*logsError=*/_canSave.Value());
  _hasChanged = !isSaved;
  _canSave.Set(isSaved);
  return isSaved;
}

void Preferences::AwaitWriting() {
  const bool isSaved = _writing.get();
  _hasChanged |= !isSaved;
  _canSave.Set(isSaved);
}

void Preferences::SaveSoon() {
  if (_writing.valid() && _writing.wait_for(std::chrono::seconds(0)) == std::future_status::ready) AwaitWriting();
  if (!_hasChanged || _path.empty()) return;
  _hasChanged = false;
  _writing =
      std::async(std::launch::async, [this, text = Text(), logsError = _canSave.Value(), former = std::move(_writing)] {
        if (former.valid()) former.wait();
        return Write(text, logsError);
      });
}

std::string Preferences::Text() const {
  std::string text(PreferencesHeader);
  for (const auto& [key, entry] : _entries) {
    const auto* const number = std::get_if<std::int32_t>(&entry.Content);
    const std::string digits = number ? std::to_string(*number) : std::string();
    const std::string& bytes = number ? digits : std::get<std::string>(entry.Content);
    text += fmt::format("{}{} {} {} {} ", WordFor(entry.Owner), number ? "int" : "text", key.size(), bytes.size(), key);
    text.append(bytes).push_back('\n');
  }
  text += PreferencesEnd;
  return text;
}

bool Preferences::Write(std::string_view text, bool logsError) const {
  try {
    if (_isFileInTheWay) throw Exception(_path + " could be neither read nor set aside");
    ReplaceFile(_path, text);
  } catch (const std::exception& error) {
    if (logsError) Log::Error(fmt::format("The preferences were not saved: {}", error.what()));
    return false;
  }
  return true;
}

void Preferences::Load() {
  const std::string text = ReadFile(_path);
  PreferencesReader reader(text);
  _areOwnersKnown = !reader.Accept(HeaderWithoutOwners);
  bool isWhole = !_areOwnersKnown || reader.Accept(PreferencesHeader);
  while (!reader.IsAtLastLine() && !reader.IsAtEnd()) {
    const PreferencesReader line = reader;
    try {
      const Owner owner = reader.AcceptOwner();
      const bool isNumber = reader.Accept("int ");
      if (!isNumber) reader.Expect("text ");
      const std::size_t keyLength = reader.Length();
      const std::size_t valueLength = reader.Length();
      const std::string key(reader.Bytes(keyLength, " "));
      const std::string_view bytes = reader.Bytes(valueLength, "\n");
      _entries[key] = {isNumber ? Value(PreferencesReader::Number<std::int32_t>(bytes)) : Value(std::string(bytes)),
                       owner};
    } catch (const Exception&) {
      isWhole = false;
      reader = line;
      reader.SkipLine();
    }
  }
  if (!isWhole || reader.IsAtEnd()) throw Exception("it is damaged");
}

// Creates a second name for the file instead of a copy, because a full device has no room for a copy. The first name
// must stay until the next save.
void Preferences::KeepFileAside(std::string_view reason) {
  std::error_code error;
  std::string aside;
  int number = 0;
  do {
    aside = fmt::format("{}.unreadable-{}", _path, ++number);
  } while (std::filesystem::exists(aside, error));
  std::filesystem::create_hard_link(_path, aside, error);
  if (error) std::filesystem::rename(_path, aside, error);
  _isFileInTheWay = static_cast<bool>(error);
  Log::Error(fmt::format("Cannot read all of the preferences in {}: {}. {}", _path, reason,
                         error ? "Nothing will be saved over them" : "They are kept as " + aside));
}

}  // namespace platform
