// Marks on a symbol that steer where a spin puts it. No system acts on them.
#pragma once

#include "engine/model/entity/component.h"

namespace engine {

// The symbol never sits a spin out, as long as there are cells.
class AlwaysOnBoardComponent : public IGameComponent {
 public:
  static void Describe(platform::Description<AlwaysOnBoardComponent>& type);
};

// The symbol takes the centre cell when it is on the board. Of several, only one does.
class AlwaysInCenterComponent : public IGameComponent {
 public:
  static void Describe(platform::Description<AlwaysInCenterComponent>& type);
};

}  // namespace engine
