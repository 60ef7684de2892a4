// Lists the building blocks of items, which are components, nodes, formulas and modifiers, and the files of content
// that use them.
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

// The files that use each type, such as "symbols/heron.json".
std::map<const platform::RecordType*, std::set<std::string>> UsersOfTypes(const ContentFolder& content);

}  // namespace engine
