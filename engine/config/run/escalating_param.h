#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"
#include "platform/core/exception.h"

namespace engine {

// What applies the first time, the second time, and so on.
template <class T>
class EscalatingParam : public platform::Object, public IGameIntegrityTestable {
 public:
  std::vector<platform::Ref<const T>> Values;
  // The last value goes on for ever; otherwise there is nothing after it.
  bool InfiniteEscalation = false;

  // `counter` is how often it has applied before. Throws for a negative one.
  platform::Ptr<const T> GetValue(std::int32_t counter) const {
    if (counter < 0) throw platform::ArgumentException("Nothing has happened fewer times than never", "counter");
    if (counter < std::ssize(Values)) return Values[static_cast<std::size_t>(counter)];
    if (InfiniteEscalation && !Values.empty()) return Values.back();
    return nullptr;
  }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                           platform::Ptr<const platform::Object> source) const override {
    assert.IsNotNullOrEmpty(Values, "Escalating prices null or empty", source);
    assert.AssertIntegrity(Values, source, false);
  }

  static void Describe(platform::Description<EscalatingParam>& type) {
    type.template Member<&EscalatingParam::Values>("Values").template Member<&EscalatingParam::InfiniteEscalation>(
        "InfiniteEscalation");
  }

 protected:
  EscalatingParam() = default;
};

}  // namespace engine
