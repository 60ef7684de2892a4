#pragma once

#include <string>

namespace engine {
class GameContextProvider;
}

namespace client {

class VarnholdResourceProvider;

// One piece of advice after a lost stage, in the markup of descriptions: about what has cost it most, or else about
// what was never spent. Empty where nobody knows any.
std::string LessonOfDefeat(const engine::GameContextProvider& contexts, const VarnholdResourceProvider& resources);

}  // namespace client
