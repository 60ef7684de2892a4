// Lists what the player has received only because the client asked for it. Each entry is a name that the client
// chooses, such as "gift of message 41/Chests". Nothing is given twice under the same name, even if several of the
// player's devices ask for it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/core/date_time.h"
#include "platform/core/described.h"

namespace engine {

class ServedGrants {
 public:
  // The first word of a name is its kind. The limit applies to each kind except payments. All of these are kept,
  // because a device repeats a payment that the save of the player's other device doesn't contain.
  static constexpr std::ptrdiff_t LatestOfAKind = 100;

  // When this list was started. Earlier versions of the game don't know the list and drop it when they save. So a
  // missing name proves that nothing was given only if the list is still the one that the client knew before.
  std::optional<platform::DateTime> Beginning;

  bool Contains(const std::string& name) const;
  void Add(std::string name);
  // Oldest first.
  const std::vector<std::string>& Names() const { return _names; }

  static void Describe(platform::Description<ServedGrants>& type);

 private:
  std::vector<std::string> _names;
};

}  // namespace engine
