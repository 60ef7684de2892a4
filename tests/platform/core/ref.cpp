/*
 * Checks, with either base class, that a counted object lives until the last Ref to it goes, by
 * means of lamps that raise a shared number when made and lower it when destroyed.
 */
#include "platform/core/ref.h"

namespace platform {

namespace {

template <class Base>
struct CountedLamp final : Base {
  explicit CountedLamp(int& lit) : Lit(lit) { ++Lit; }
  CountedLamp(const CountedLamp& other) : Base(other), Lit(other.Lit) { ++Lit; }
  ~CountedLamp() override { --Lit; }

  int& Lit;
};

template <class Base>
void KeepUntilTheLastOneGoes() {
  int lit = 0;
  const CountedLamp<Base> onTheStack(lit);
  EXPECT_FALSE(onTheStack.IsCounted());
  Ref<CountedLamp<Base>> first = Make<CountedLamp<Base>>(onTheStack);
  EXPECT_TRUE(first->IsCounted());
  {
    const Ref<Object> second = first;
    const Ref<CountedLamp<Base>> copy = Make<CountedLamp<Base>>(*first);  // has a reference count of its own
    first = nullptr;
    // The three are the lamp on the stack, the first counted one, which second still holds, and
    // copy.
    EXPECT_EQ(lit, 3);
  }
  EXPECT_EQ(lit, 1);
}

TEST(Ref, KeepsAnObjectUntilTheLastOneGoes) {
  KeepUntilTheLastOneGoes<Object>();
  KeepUntilTheLastOneGoes<UnsharedObject>();
}

}  // namespace

}  // namespace platform
