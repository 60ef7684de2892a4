// What a screen may ask of the navigation bar while it is open. Each wish lasts as long as anybody holds it.
#pragma once

#include "client/utils/data/shared_resource_access.h"

namespace client {

class NavBarContext {
 public:
  // Locks every tab.
  platform::Hold BlockNavBar() { return _block.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> BlockNavBarState() const {
    return _block.OnSharedResourceAccessStatusChange();
  }
  // Ends the tabs before the lower right corner, where the board has a button.
  platform::Hold KeepCornerFree() { return _corner.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsCornerKeptFree() const {
    return _corner.OnSharedResourceAccessStatusChange();
  }

 private:
  SharedResourceAccess _block;
  SharedResourceAccess _corner;
};

// Folds the bar into one small button.
class MinimizeNavigationBarController {
 public:
  // Also if the player has unfolded it meanwhile.
  platform::Hold MinimizeNavbar() {
    platform::Hold folded = _minimize.Acquire();
    IsFolded.Set(true);
    return folded;
  }
  platform::ReadOnlyReactiveProperty<bool> IsMinimizeNavbarModeEnabled() const {
    return _minimize.OnSharedResourceAccessStatusChange();
  }
  // Leaves it to the player.
  platform::Hold OfferFolding() { return _offer.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsFoldingOffered() const {
    return _offer.OnSharedResourceAccessStatusChange();
  }
  // Until the player unfolds it.
  platform::ReactiveProperty<bool> IsFolded;

  // By the player's own hand.
  void Toggle() {
    IsFolded.Set(!IsFolded.Value());
    IsLeftOpen.Set(!IsFolded.Value());
  }
  platform::ReactiveProperty<bool> IsLeftOpen;

 private:
  SharedResourceAccess _minimize;
  SharedResourceAccess _offer;
};

}  // namespace client
