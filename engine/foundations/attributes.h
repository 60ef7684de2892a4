// Finds tags in the descriptions of classes, for code that checks content.
#pragma once

#include <vector>

#include "platform/core/visit_records.h"

namespace engine {

// The tags of the object's class, including inherited ones. With `recursively`, also those of all objects inside it, in
// the order in which they are found. Tags live until the process ends.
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

// All members of the object that have exactly this type. With `recursively`, also the object itself, and matching
// objects inside it, down to `maxDepth` levels.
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
