// What graphics name in order to look alike: assets/pictures/, assets/styles/text.yaml and assets/styles/tints.yaml.
#pragma once

#include <string>

#include "platform/drawing/pictures.h"
#include "platform/text/markup.h"

namespace platform {

class Problems;

struct Theme {
  // A broken file of styles is logged, and what could be read of it holds.
  Theme();

  // Lists every picture and style that is broken.
  static void Check(Problems& problems);
  // An empty name is none, and fine.
  void CheckTint(const std::string& name, Problems& problems) const;

  platform::Pictures Pictures;
  platform::TextStyles TextStyles;
  OrderedMap<std::string, Tint> Tints;
};

Theme& TheTheme();

}  // namespace platform
