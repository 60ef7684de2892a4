// Finds what a player couldn't read: texts that are too small, or too long for their place, that lie over one another,
// or that are pushed out of their row.
#pragma once

#include <string>
#include <vector>

#include "platform/scene/node.h"

namespace robot {

// Of what is on the screen now, below that node, and as large as if that were at its full size. Each is told in a line.
std::vector<std::string> IllegibleTexts(const platform::Node& within = platform::Node::World());

}  // namespace robot
