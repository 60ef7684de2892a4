// Visits everything inside a described object: its members, their members, and the objects that they refer to.
#pragma once

#include <span>

#include "platform/core/function_ref.h"
#include "platform/core/type.h"

namespace platform {

// Visits each record before its members. `path` contains all records from the root to the current one, which comes
// last. An object inside itself is not visited again. Classes without a description are skipped.
void VisitRecords(Ptr<const Object> root, FunctionRef<void(std::span<const ObjectView> path)> visit);

// Whether the object contains a record of type T, at any depth, for which `isMeant` returns true.
template <class T, class Test>
bool Holds(Ptr<const Object> root, const Test& isMeant) {
  bool isFound = false;
  VisitRecords(root, [&](std::span<const ObjectView> path) {
    if (path.back().Record->CppType() == typeid(T)) isFound |= isMeant(*static_cast<const T*>(path.back().Address));
  });
  return isFound;
}

}  // namespace platform
