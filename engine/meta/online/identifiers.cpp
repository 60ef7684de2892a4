/*
 * Turns the separate id fields of a player into one list, from which the lookups by type and by
 * rank are answered.
 */
#include "engine/meta/online/identifiers.h"

#include <algorithm>

namespace engine {

std::optional<std::string> IdentifiersCollection::GetIdentifier(ExternalIdType type) const {
  for (const Identifier& identifier : GetIdentifiers()) {
    if (identifier.Type == type) return identifier.Id;
  }
  return std::nullopt;
}

std::vector<Identifier> IdentifiersCollection::GetIdentifiers() const {
  std::vector<Identifier> identifiers;
  if (PlatformId) identifiers.push_back({ExternalIdType::Platform, *PlatformId});
  if (FacebookId) identifiers.push_back({ExternalIdType::Facebook, *FacebookId});
  // Added without a condition, so the list is never empty, which std::ranges::max below requires.
  identifiers.push_back({ExternalIdType::Anonymous, DeviceId});
  return identifiers;
}

// The rank is the numeric order of ExternalIdType, so reordering its values changes the result.
Identifier IdentifiersCollection::GetHighestLevelIdentifiers() const {
  return std::ranges::max(GetIdentifiers(), {}, &Identifier::Type);
}

}  // namespace engine
