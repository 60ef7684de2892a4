/*
 * Keeps the names in the order in which they were added, which lets Add drop the oldest of a kind.
 */
#include "engine/model/player/served_grants.h"

#include <algorithm>
#include <string_view>

#include "platform/core/description.h"

namespace engine {

namespace {

// Includes the space: "gift of message 41" gives "gift ". Without a space, find returns npos, npos
// + 1 is 0, and the kind is empty.
std::string_view KindOf(std::string_view name) { return name.substr(0, name.find(' ') + 1); }

}  // namespace

bool ServedGrants::Contains(const std::string& name) const { return std::ranges::count(_names, name) > 0; }

void ServedGrants::Add(std::string name) {
  const std::string_view kind = KindOf(name);
  // With 100 names of the kind present, the first match, which is the oldest, makes room for the
  // new one.
  if (kind != "payment " && std::ranges::count(_names, kind, KindOf) >= LatestOfAKind)
    _names.erase(std::ranges::find(_names, kind, KindOf));
  _names.push_back(std::move(name));
}

void ServedGrants::Describe(platform::Description<ServedGrants>& type) {
  type.Member<&ServedGrants::Beginning>("Beginning").Member<&ServedGrants::_names>("Names");
}

}  // namespace engine
