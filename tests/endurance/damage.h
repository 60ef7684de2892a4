#pragma once

#include <random>
#include <string>

namespace endurance {

// Damages JSON or YAML as a disk, a network or a careless edit would. The text is cut off, or a piece of it is missing,
// doubled or garbled. Or it stays well-formed and has one wrong value, which is the hardest to notice.
std::string Damage(std::string text, std::mt19937& dice);

// Replaces one id everywhere in the text by an id that the content doesn't have, as if an update had removed that item.
std::string WithAnUnknownId(const std::string& text, std::mt19937& dice);

}  // namespace endurance
