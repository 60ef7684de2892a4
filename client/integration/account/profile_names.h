// Players' names. Each consists of a noun and a title from the engine's lists.
#pragma once

#include <string_view>

#include "engine/model/player/name_format.h"

namespace client {

// Splits the name after its noun, which may contain a space. If the name doesn't begin with a known noun, splits it at
// the first space.
engine::NameFormat SplitProfileName(std::string_view name);

}  // namespace client
