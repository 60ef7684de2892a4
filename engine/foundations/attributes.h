// Classes say things about themselves to those who check content, by tags in their descriptions.
#pragma once

#include <vector>

#include "platform/core/visit_records.h"

namespace engine {

// The tags that the object's class carries, inherited ones included; recursively also those of everything the object is
// made of, in the order in which it is found. Tags live as long as the process.
template <class TAttribute>
std::vector<const TAttribute*> GetAllAttributesOfType(platform::Ptr<const platform::Object> obj,
                                                      bool recursively = false) {
  std::vector<const TAttribute*> found;
  platform::VisitRecords(obj, [&](std::span<const platform::ObjectView> path) {
    if (path.size() > 1 && !recursively) return;
    path.back().Record->ForEachTag(typeid(TAttribute),
                                   [&](const void* tag) { found.push_back(static_cast<const TAttribute*>(tag)); });
  });
  return found;
}

// The records of exactly that type among the object's members; recursively the object itself, too, and those of
// everything that it is made of, so many levels deep.
template <class TProperty>
std::vector<const TProperty*> GetAllPropertyValuesOfType(platform::Ptr<const platform::Object> obj,
                                                         bool recursively = false, std::size_t maxDepth = 20) {
  std::vector<const TProperty*> found;
  platform::VisitRecords(obj, [&](std::span<const platform::ObjectView> path) {
    const std::size_t depth = path.size() - 1;
    if (recursively ? depth >= maxDepth : depth != 1) return;
    if (path.back().Record->CppType() == typeid(TProperty))
      found.push_back(static_cast<const TProperty*>(path.back().Address));
  });
  return found;
}

}  // namespace engine
