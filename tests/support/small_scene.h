#pragma once

#include <string>

#include "platform/host/host.h"
#include "platform/scene/assets.h"
#include "platform/scene/scenes.h"
#include "tests/support/frames.h"
#include "tests/support/recorded_log.h"

namespace platform {

// A scene that a test writes in a few lines. The test fails if it leaves logged errors behind.
struct SmallScene : testing::Test {
  SmallScene() { RegisterStageComponents(); }
  void TearDown() override { EXPECT_THAT(Logged.Errors, testing::IsEmpty()); }

  Node& Load(const std::string& root) {
    TheAssets().Add("scenes/small.yaml", "root:\n" + root);
    return *(Root = TheScenes().LoadNow("Small").TopNodes().at(0));
  }
  Node& At(std::string_view path) const { return *Root->Find(path); }
  template <class T>
  T& First() const {
    return *Root->GetInChildren<T>(Inactive::Include);
  }
  std::vector<std::string> TakeErrors() { return std::exchange(Logged.Errors, {}); }

  RecordedLog Logged;
  Application Running;
  Weak<Node> Root;
};

}  // namespace platform
