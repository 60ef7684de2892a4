#include "engine/module.h"

namespace engine {

namespace {

// Before the first test, as a program's main does.
class EngineTypes final : public testing::Environment {
  void SetUp() override { RegisterTypes(); }
};
const testing::Environment* const Registered = testing::AddGlobalTestEnvironment(new EngineTypes);

}  // namespace

}  // namespace engine
