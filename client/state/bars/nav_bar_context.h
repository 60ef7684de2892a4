// What a screen may ask of the navigation bar while it is open. Each wish lasts as long as anybody holds it.
#pragma once

#include "client/utils/data/shared_resource_access.h"

namespace client {

// Locks every tab.
class NavBarContext {
 public:
  platform::Hold BlockNavBar() { return _block.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> BlockNavBarState() const {
    return _block.OnSharedResourceAccessStatusChange();
  }

 private:
  SharedResourceAccess _block;
};

// Folds the bar into one small button.
class MinimizeNavigationBarController {
 public:
  platform::Hold MinimizeNavbar() { return _minimize.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsMinimizeNavbarModeEnabled() const {
    return _minimize.OnSharedResourceAccessStatusChange();
  }

 private:
  SharedResourceAccess _minimize;
};

}  // namespace client
