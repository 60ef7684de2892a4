// Paints the pictures of the sample messages from assets/sandbox/pictures, when the stand-in server is first asked for
// them. They are stored in build/message_pictures/, because painting them takes longer than the rest of the start.
//
// These SVGs may contain pictures of the game: <image href="picture:lily">. If an SVG contains text, a comment lists
// the other languages: "<!-- languages: es -->". The picture "NAME_es" is then painted with the class "es" on the root.
// If there is no file with the name, it is the name of one of the game's own pictures.
#pragma once

#include <optional>
#include <string>

namespace sandbox {

// Returns a PNG, or nothing if there is no picture with this name. Throws if the file is invalid. Can be called on any
// thread.
std::optional<std::string> PaintMessagePicture(const std::string& name);

}  // namespace sandbox
