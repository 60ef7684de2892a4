#include "engine/model/player/served_grants.h"

#include <algorithm>

#include "platform/core/description.h"

namespace engine {

namespace {

std::string_view KindOf(std::string_view name) { return name.substr(0, name.find(' ') + 1); }

}  // namespace

bool ServedGrants::Contains(const std::string& name) const { return std::ranges::count(_names, name) > 0; }

bool ServedGrants::IsFullFor(std::string_view name) const {
  return std::ranges::count(_names, KindOf(name), KindOf) >= LatestOfAKind;
}

void ServedGrants::Add(std::string name) {
  if (IsFullFor(name)) _names.erase(std::ranges::find(_names, KindOf(name), KindOf));
  _names.push_back(std::move(name));
}

void ServedGrants::Describe(platform::Description<ServedGrants>& type) {
  type.Member<&ServedGrants::Beginning>("Beginning").Member<&ServedGrants::_names>("Names");
}

}  // namespace engine
