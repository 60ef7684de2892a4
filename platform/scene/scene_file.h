// What a file of assets/scenes/ says. For this folder.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/scene/blueprint.h"

namespace platform {

struct SceneFile {
  // Throws an AssetError if the file is no YAML.
  static SceneFile Read(const std::string& path, Problems& problems);
  // "OutOfSpins" for "scenes/run_end/out_of_spins.yaml".
  static std::string NameOf(const std::string& path);

  std::string Name;
  std::optional<int> Number;
  std::vector<std::string> Parents;  // the first that is loaded counts
  bool BecomesActive = false;
  bool IsInjected = true;  // false where other scenes' scopes inject its components
  Blueprint Root;
};

}  // namespace platform
