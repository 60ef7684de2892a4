// An interface for objects from files that can check themselves.
#pragma once

#include <vector>

#include "platform/scene/component.h"

namespace client {

class IIntegrityTestable {
 public:
  virtual ~IIntegrityTestable() = default;
  // Throws when it finds an error.
  virtual void AssertSetupValidity() const = 0;
};

// Leaves out absent objects and those that can't check themselves. Also leaves out components, because these are
// checked with their scenes.
template <class T>
void AssertSetupValidity(const std::vector<platform::Ref<T>>& toValidate) {
  for (const platform::Ref<T>& entry : toValidate) {
    const auto testable = platform::As<const IIntegrityTestable>(entry);
    if (testable && !platform::Is<platform::Component>(entry)) testable->AssertSetupValidity();
  }
}

}  // namespace client
