#pragma once

#include <string>

namespace engine {
class GameContextProvider;
}

namespace client {

class VarnholdResourceProvider;

// What has cost a lost stage most, what helps against it, and what was never spent, in the markup of descriptions.
// Empty where nobody knows.
std::string LessonOfDefeat(const engine::GameContextProvider& contexts, const VarnholdResourceProvider& resources);

}  // namespace client
