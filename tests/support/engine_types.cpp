#include "engine/module.h"

namespace engine {

namespace {

// Registers the engine's types before the first test, as main() does in a program.
class EngineTypes final : public testing::Environment {
  void SetUp() override { RegisterTypes(); }
};
const testing::Environment* const Registered = testing::AddGlobalTestEnvironment(new EngineTypes);

}  // namespace

}  // namespace engine
