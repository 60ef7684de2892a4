// The shared styles of all graphics: assets/pictures/, assets/styles/text.yaml and assets/styles/tints.yaml.
#pragma once

#include <string>

#include "platform/drawing/pictures.h"
#include "platform/text/markup.h"

namespace platform {

class Problems;

struct Theme {
  // If a file of styles has errors, they are logged, and the valid styles are used.
  Theme();

  // Lists all pictures and styles with errors.
  static void Check(Problems& problems);
  // An empty name is valid and means no tint.
  void CheckTint(const std::string& name, Problems& problems) const;

  platform::Pictures Pictures;
  platform::TextStyles TextStyles;
  OrderedMap<std::string, Tint> Tints;
};

Theme& TheTheme();

}  // namespace platform
