// Lets open screens change the navigation bar. Each change lasts as long as at least one hold for it.
#pragma once

#include "client/utils/data/shared_resource_access.h"

namespace client {

// Locks all tabs.
class NavBarContext {
 public:
  platform::Hold BlockNavBar() { return _block.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> BlockNavBarState() const {
    return _block.OnSharedResourceAccessStatusChange();
  }

 private:
  SharedResourceAccess _block;
};

// Replaces the bar by one small button.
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
