// What a player could see on the screen now.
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
  std::string Words;  // the texts on it, or its node's name if there are none
  platform::Vector2 Point;
};

// In the order in which they are drawn, with single spaces between words.
std::vector<std::string> VisibleTexts();
// Whether one text on the screen contains these whole words. Upper and lower case don't matter.
bool IsVisible(std::string_view words);

// Everything that a tap would act on: not covered, not switched off and not locked.
std::vector<Tappable> Tappables();
bool CanTapAnythingBut(platform::FunctionRef<bool(const platform::Node&)> isLeftOut);
// Finds the frontmost thing with exactly this text. If there is none, finds the one whose node has that name, and then,
// unless the words can only be a name, one whose text contains them.
std::optional<Tappable> FindTappable(std::string_view words);

// Habits and scripts are written in English. Returns what the game says for these words in the player's language, or
// the words themselves if they are a node's name or no text of the game.
std::string Translated(std::string_view words);

// The scene's nodes with that name or, unless it can only be a name, with that text.
std::vector<Tappable> TappablesNamed(const platform::Scene& scene, std::string_view name);

// The first active node with that name, even if it takes no taps.
platform::Ptr<const platform::Node> FindShown(const platform::Scene& scene, std::string_view name);

// Describes open scenes, texts, things to tap and locks for a person. Positions are rounded to tens.
std::string DescribeScreen();

}  // namespace robot
