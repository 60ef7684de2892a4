// Components that control where a spin places a symbol. They have no systems.
#pragma once

#include "engine/model/entity/component.h"

namespace engine {

// The symbol is on the board in every spin, as long as there are enough cells.
class AlwaysOnBoardComponent : public IGameComponent {
 public:
  static void Describe(platform::Description<AlwaysOnBoardComponent>& type);
};

// The symbol takes the centre cell when it is on the board. If there are several such symbols, only one does.
class AlwaysInCenterComponent : public IGameComponent {
 public:
  static void Describe(platform::Description<AlwaysInCenterComponent>& type);
};

}  // namespace engine
