// What a player could make out on the screen now, and nothing more.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/function_ref.h"
#include "platform/scene/node.h"

namespace platform {
class Scene;
}

namespace robot {

struct Tappable {
  platform::Weak<platform::Node> Node;
  std::string Words;  // of the texts on it; its node's name where there are none
  platform::Vector2 Point;
};

// In the order of drawing, with single spaces between words.
std::vector<std::string> VisibleTexts();
// As whole words of one text, in any case.
bool IsVisible(std::string_view words);

// All that a tap would act on: not covered, not switched off, not locked.
std::vector<Tappable> Tappables();
bool CanTapAnythingBut(platform::FunctionRef<bool(const platform::Node&)> isLeftOut);
// The frontmost that says exactly this; else the one with a node of that name; else, unless it can only be a name, one
// that says it among other words.
std::optional<Tappable> FindTappable(std::string_view words);

// Habits and scripts are written in English. What the game says for those words in the player's language; the words
// themselves if they are a node's name, or none of the game's.
std::string Translated(std::string_view words);

// Of the scene's nodes with that name or, unless it can only be a name, that text.
std::vector<Tappable> TappablesNamed(const platform::Scene& scene, std::string_view name);

// The first active node of that name, whether or not it takes taps.
platform::Ptr<const platform::Node> FindShown(const platform::Scene& scene, std::string_view name);

// Open scenes, texts, tappables and locks, for a person to read. Places are rounded to tens.
std::string DescribeScreen();

}  // namespace robot
