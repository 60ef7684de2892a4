#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace engine {
enum class HeroType : std::int32_t;
}

namespace client {

class ScenesController;

// Shows all symbols that the hero can be offered. Ends when the library is closed.
platform::Task<> ShowLibrary(ScenesController& scenes, engine::HeroType hero);

}  // namespace client
