#pragma once

#include <map>
#include <string>

namespace platform {
class Scope;
struct Type;
}  // namespace platform

namespace endurance {

// All that the engine has stored of the player and their runs, by the path to it: "player.Resources…HardCurrency" →
// "120", and what the player is still owed. What a restart may change without giving or taking anything is left out,
// each with its reason.
using Belongings = std::map<std::string, std::string>;

Belongings BelongingsIn(platform::Scope& services);
// The same of one value.
Belongings ListAll(const platform::Type& type, const void* value);

// A line for each difference, and nothing if there is none.
std::string Difference(const Belongings& expected, const Belongings& found);

void Write(const Belongings& belongings, const std::string& path);
Belongings ReadBelongings(const std::string& path);

}  // namespace endurance
