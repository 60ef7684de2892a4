#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"
#include "platform/core/exception.h"

namespace engine {

// Values that change with each use: for the first time, the second time, and so on.
template <class T>
class EscalatingParam : public platform::Object, public IGameIntegrityTestable {
 public:
  std::vector<platform::Ref<const T>> Values;
  // If true, the last value is used for all further times. Otherwise there is no value after it.
  bool InfiniteEscalation = false;

  // `counter` is the number of earlier uses. Throws for a negative number.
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
