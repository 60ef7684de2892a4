// Walks over everything that a described object is made of: its members, their members, and the objects that they refer
// to.
#pragma once

#include <span>

#include "platform/core/function_ref.h"
#include "platform/core/type.h"

namespace platform {

// Shows each record before what it holds. The path leads from the root to the record itself, which stands last. An
// object that holds itself is not entered again; a class without a description is passed over.
void VisitRecords(Ptr<const Object> root, FunctionRef<void(std::span<const ObjectView> path)> visit);

// Whether it is made of a record of that kind, however deep, which is meant.
template <class T, class Test>
bool Holds(Ptr<const Object> root, const Test& isMeant) {
  bool isFound = false;
  VisitRecords(root, [&](std::span<const ObjectView> path) {
    if (path.back().Record->CppType() == typeid(T)) isFound |= isMeant(*static_cast<const T*>(path.back().Address));
  });
  return isFound;
}

}  // namespace platform
