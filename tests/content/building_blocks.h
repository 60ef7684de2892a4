// What items are scripted with: components, nodes, formulas and modifiers, and which files of content use them.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/config/loading/content_folder.h"
#include "platform/core/type.h"

namespace engine {

// In the order of the modules that list them.
std::vector<const platform::RecordType*> BuildingBlocks();

// "symbols/heron.json", for every type that the content is made of.
std::map<const platform::RecordType*, std::set<std::string>> UsersOfTypes(const ContentFolder& content);

}  // namespace engine
