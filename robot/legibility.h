// Finds texts that a player couldn't read, because they are too small or too long for their place, lie over one
// another, or are pushed out of their row.
#pragma once

#include <string>
#include <vector>

#include "platform/scene/node.h"

namespace robot {

// Looks at what is below that node on the screen now, as if the node were shown at its full size. Returns a line for
// each fault.
std::vector<std::string> IllegibleTexts(const platform::Node& within = platform::Node::World());

}  // namespace robot
