// The content of a file in assets/scenes/. Only for this folder.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/scene/blueprint.h"

namespace platform {

struct SceneFile {
  // Throws an AssetError if the file is not valid YAML.
  static SceneFile Read(const std::string& path, Problems& problems);
  // Returns for example "OutOfSpins" for "scenes/run_end/out_of_spins.yaml".
  static std::string NameOf(const std::string& path);

  std::string Name;
  std::optional<int> Number;
  std::vector<std::string> Parents;  // the first of these that is loaded becomes the parent
  bool BecomesActive = false;
  bool IsInjected = true;  // false if the scopes of other scenes provide the services for its components
  Blueprint Root;
};

}  // namespace platform
