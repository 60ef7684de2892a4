// Authored objects that check their own set-up.
#pragma once

#include <vector>

#include "platform/scene/component.h"

namespace client {

class IIntegrityTestable {
 public:
  virtual ~IIntegrityTestable() = default;
  // Throws at the first fault.
  virtual void AssertSetupValidity() const = 0;
};

// Passes over what is absent or cannot check itself, and over components, which are checked with their scenes.
template <class T>
void AssertSetupValidity(const std::vector<platform::Ref<T>>& toValidate) {
  for (const platform::Ref<T>& entry : toValidate) {
    const auto testable = platform::As<const IIntegrityTestable>(entry);
    if (testable && !platform::Is<platform::Component>(entry)) testable->AssertSetupValidity();
  }
}

}  // namespace client
