#pragma once

#include <random>
#include <string>

namespace endurance {

// As a disk, a network or a careless hand would leave JSON or YAML: cut off, with a piece missing, doubled or garbled,
// or, hardest to notice, well-formed with one value wrong.
std::string Damage(std::string text, std::mt19937& dice);

// As it would be after an update that has taken something out of the content: one id, wherever it stands, is of
// nothing.
std::string WithAnUnknownId(const std::string& text, std::mt19937& dice);

}  // namespace endurance
