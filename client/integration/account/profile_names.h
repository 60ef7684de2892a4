// Players' names. Each is a noun and a title out of the engine's lists.
#pragma once

#include <string_view>

#include "engine/model/player/name_format.h"

namespace client {

// A noun may have a space of its own. A name that begins with no known noun is cut at its first.
engine::NameFormat SplitProfileName(std::string_view name);

}  // namespace client
