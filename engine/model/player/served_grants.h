// What the player has been given on the client's word alone, by the names that the client has for it, such as
// "gift of message 41/Chests". Whichever of the player's devices asks, nothing is given twice under one name.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/core/date_time.h"
#include "platform/core/described.h"

namespace engine {

class ServedGrants {
 public:
  // A name's first word is its kind. Each is counted by itself, so that no flood of gifts can drive a payment out.
  static constexpr std::ptrdiff_t LatestOfAKind = 100;

  // Unknown to earlier versions of the game, which drop it with the names when they save. Only a list that began at the
  // same time as another can be missed in.
  std::optional<platform::DateTime> Beginning;

  bool Contains(const std::string& name) const;
  void Add(std::string name);
  // The oldest first.
  const std::vector<std::string>& Names() const { return _names; }

  static void Describe(platform::Description<ServedGrants>& type);

 private:
  std::vector<std::string> _names;
};

}  // namespace engine
