#pragma once

#include <random>
#include <string>

namespace endurance {

// As a disk, a network or a careless hand would leave JSON or YAML: cut off, with a piece missing, doubled or garbled,
// or, hardest to notice, well-formed with one value wrong.
std::string Damage(std::string text, std::mt19937& dice);

}  // namespace endurance
