// Reads what an earlier session has saved, without ever losing any of it.
//
// A save is soon overwritten, and everything that could not be read would be lost. So if a text is broken, or if some
// of its values had to be left out, that is logged and the text is also stored under a separate key, where support and
// later versions can find it.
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

// Returns false, and doesn't change the record, if there is no readable text under the key.
bool ReadSaved(ITextStorage& storage, const std::string& key, const platform::Type& type, void* record, IDebug& debug);

template <class T>
bool ReadSaved(ITextStorage& storage, const std::string& key, T& record, IDebug& debug) {
  return ReadSaved(storage, key, platform::TypeOf<T>(), &record, debug);
}

}  // namespace engine
