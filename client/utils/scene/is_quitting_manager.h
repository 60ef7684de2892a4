// A flag that says that the application is ending.
#pragma once

#include "platform/reactive/property.h"

namespace client {

class IsQuittingManager {
 public:
  // To be called before the first scene is loaded.
  static void Initialize();
  static platform::ReadOnlyReactiveProperty<bool> IsQuitting();
};

}  // namespace client
