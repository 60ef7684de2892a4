// The pictures of the sample messages, painted from assets/sandbox/pictures when the stand-in server is first asked for
// them. They are kept in build/message_pictures/, since painting them takes longer than all the rest of a start.
//
// Such an SVG may place one of the game's own pictures with <image href="picture:lily">. If it has words, it says in
// which other languages by a comment "<!-- languages: es -->", and is painted as "NAME_es" with that class on its root.
// A name that has no file there is that of one of the game's own pictures.
#pragma once

#include <optional>
#include <string>

namespace sandbox {

// A PNG. Absent for a name that is neither; throws for a broken file. Any thread may call it.
std::optional<std::string> PaintMessagePicture(const std::string& name);

}  // namespace sandbox
