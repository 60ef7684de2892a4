// Reading what an earlier session saved, without ever losing it.
//
// A save is soon written anew, and with it goes whatever could not be read. So a text that is broken, or from which
// some values had to be left out, is logged and kept under a key of its own, where support and later versions find it.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/description.h"

namespace engine {

class IDebug;

// Texts by key, as the device keeps them.
class ITextStorage {
 public:
  virtual ~ITextStorage() = default;
  virtual std::optional<std::string> Read(const std::string& key) const = 0;
  virtual void Write(const std::string& key, std::string text) = 0;
};

std::string KeyOfDamagedText(std::string_view key);

// False when nothing is saved under the key, or nothing that can be read; the record is then as it was.
bool ReadSaved(ITextStorage& storage, const std::string& key, const platform::Type& type, void* record, IDebug& debug);

template <class T>
bool ReadSaved(ITextStorage& storage, const std::string& key, T& record, IDebug& debug) {
  return ReadSaved(storage, key, platform::TypeOf<T>(), &record, debug);
}

}  // namespace engine
