// Players' names. Each is made of two words from the engine's lists, which servers and saves keep as they always were.
// What is read instead stands in the texts, in the game's own tone and the reader's language.
#pragma once

#include <string>
#include <string_view>

#include "engine/model/player/name_format.h"

namespace client {

// A noun may have a space of its own. A name that begins with no known noun is cut at its first.
engine::NameFormat SplitProfileName(std::string_view name);

// Of a whole name, or of one of its words; or of a card, by which folk of the marsh are known. Any other name stays as
// it is.
std::string ReadableName(std::string_view name);

}  // namespace client
