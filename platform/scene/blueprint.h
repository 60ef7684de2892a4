// A node as a file describes it, with all templates filled in and all overrides applied. For this folder; the notation
// is told in assets/README.md.
#pragma once

#include <string>
#include <vector>

#include "platform/scene/problems.h"
#include "platform/scene/yaml.h"

namespace platform {

class Node;
class Scope;

struct Blueprint {
  static Blueprint Of(const Yaml& node, Problems& problems);
  // Of a template with the defaults of its parameters. Made once; throws an AssetError.
  static const Blueprint& OfTemplate(const Yaml& name);
  // "templates/kit/button.yaml" for "button"; empty if there is none.
  static std::string TemplatePath(const std::string& name);

  // The node is dormant, and nothing in it is injected. If there are problems, it is what could be made.
  Node& Build(Node& parent, Scope& scope, Problems& problems, bool isValidating = false) const;

  std::string Name;
  Yaml Settings{Yaml::Kind::Map, {}, {}, {}, {}, 0};
  std::vector<Yaml> Components;  // each under its class's name
  std::vector<Blueprint> Children;
  bool IsSlot = false;
};

}  // namespace platform
