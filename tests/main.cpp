/*
 * Registers the engine's types once, before any test runs.
 */
#include "engine/module.h"

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  engine::RegisterTypes();
  return RUN_ALL_TESTS();
}
