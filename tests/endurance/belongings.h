#pragma once

#include <map>
#include <string>

namespace platform {
class Scope;
struct Type;
}  // namespace platform

namespace endurance {

// Everything that the engine has stored of the player and their runs, and what the player is still owed. The key is a
// value's path: "player.Resources…HardCurrency" → "120". Values that a restart may change without giving or taking
// anything are left out. The list of them in belongings.cpp gives the reasons.
using Belongings = std::map<std::string, std::string>;

Belongings BelongingsIn(platform::Scope& services);
// Lists a single value in the same way.
Belongings ListAll(const platform::Type& type, const void* value);

// Returns a line for each difference, or an empty text if there is none.
std::string Difference(const Belongings& expected, const Belongings& found);

void Write(const Belongings& belongings, const std::string& path);
Belongings ReadBelongings(const std::string& path);

}  // namespace endurance
