#include "engine/module.h"

namespace engine {

void RegisterTypes() {
  RegisterModelTypes();
  RegisterConfigTypes();
  RegisterNodeTypes();
}

}  // namespace engine
