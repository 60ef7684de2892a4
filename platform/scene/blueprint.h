// The description of a node, with all templates and overrides applied. Only for this folder. assets/README.md explains
// the format.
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
  // Returns a template with the default values of its parameters. It is created once. Throws an AssetError if there are
  // errors.
  static const Blueprint& OfTemplate(const Yaml& name);
  // Returns for example "templates/kit/button.yaml" for "button", or an empty text if there is no such template.
  static std::string TemplatePath(const std::string& name);

  // The node is dormant, and its components are not injected yet. If there are problems, the node contains only the
  // valid parts.
  Node& Build(Node& parent, Scope& scope, Problems& problems, bool isValidating = false) const;

  std::string Name;
  Yaml Settings{Yaml::Kind::Map, {}, {}, {}, {}, 0};
  std::vector<Yaml> Components;  // the key of each entry is the name of the component's class
  std::vector<Blueprint> Children;
  bool IsSlot = false;
};

}  // namespace platform
