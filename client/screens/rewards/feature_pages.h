// Leads to where a feature is found. Whatever tells that one has opened offers it.
#pragma once

#include "client/ui/scenes/navigation_tab.h"

namespace client {

enum class UnlockFeaturesType : std::int32_t;

class FeaturePages {
 public:
  FeaturePages(ScenesController& scenes, NavigationTabs tabs) : _scenes(scenes), _tabs(tabs) {}

  // A tab ends when it is shown, and a popup when the player has closed it.
  platform::Task<> Show(UnlockFeaturesType feature) const;

 private:
  ScenesController& _scenes;
  NavigationTabs _tabs;
};

}  // namespace client
