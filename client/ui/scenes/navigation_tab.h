// A screen that a button of the navigation bar opens. Its folder appends it to the global scope. A button without such
// a screen stays locked. The bar closes the screen by unloading its scene.
#pragma once

#include <span>

#include "client/ui/scenes/scenes_controller.h"
#include "platform/core/enumeration.h"

namespace client {

constexpr auto ValuesOf(NavigationButtonType) {
  using enum NavigationButtonType;
  return platform::Enumeration<PermaItems, HeroCenter, PlayerProgressionMap, TournamentCenter, Shop, Equipment,
                               Achievement, SeasonPass>;
}

class INavigationTab {
 public:
  virtual NavigationButtonType Type() const = 0;
  virtual SceneName Scene() const = 0;
  // The bar ignores other taps until this has ended.
  virtual platform::Task<> Show() = 0;

  virtual ~INavigationTab() = default;
};

using NavigationTabs = std::span<INavigationTab* const>;

inline platform::Ptr<INavigationTab> FindTab(NavigationTabs tabs, NavigationButtonType type) {
  for (INavigationTab* const tab : tabs) {
    if (tab->Type() == type) return tab;
  }
  return nullptr;
}

}  // namespace client
