/*
 * Checks a Container that builds objects from what their constructors ask for, or from a nested
 * Needs struct passed to a constructor or to Inject. Each test registers a few small structs in a
 * container of its own, fetches one, and looks at which objects it was given. Failing cases read
 * the Exception text, which has to name both what is missing and who asked for it. The last test
 * uses a shared vector to record the order in which services end.
 */
#include "platform/container/container.h"

#include "platform/core/exception.h"

namespace platform {

namespace {

struct IClock {
  virtual ~IClock() = default;
  virtual int Now() const = 0;
};
struct SystemClock : IClock {
  int Now() const override { return 1; }
};
struct TestClock : IClock {
  int Now() const override { return 2; }
};

struct IListener {
  virtual ~IListener() = default;
};
struct Quests : IListener {
  explicit Quests(const IClock& clock) : Clock(clock) {}
  const IClock& Clock;
};
struct Shop : IListener {};

struct Announcer {
  Announcer(Quests& quests, std::span<IListener* const> listeners) : TheQuests(quests), Listeners(listeners) {}
  Quests& TheQuests;
  std::span<IListener* const> Listeners;
};

// Each of the two needs the other in its constructor, so neither can be made first. Verify has to
// report the circle.
struct Chicken;
struct Egg {
  explicit Egg(Chicken&) {}
};
struct Chicken {
  explicit Chicken(Egg&) {}
};

TEST(Container, MakesServicesFromWhatTheirConstructorsAskFor) {
  Container container;
  container.Register<IClock, SystemClock>();
  container.Register<Quests>();
  container.Register<Announcer>();
  container.Append<IListener, Shop>();
  container.Append<IListener, Quests>();
  // Nothing has been fetched yet, so this replaces SystemClock. The same kind of call after Get
  // throws.
  container.Register<IClock, TestClock>();

  Announcer& announcer = container.Get<Announcer>();
  EXPECT_EQ(announcer.TheQuests.Clock.Now(), 2) << "the later registration counts";
  ASSERT_EQ(announcer.Listeners.size(), 2u);
  // Shop was appended first, so index 1 is Quests. It must be the very object that Announcer got
  // by reference, not a second one.
  EXPECT_EQ(announcer.Listeners[1], &announcer.TheQuests) << "one object in all its roles";
  EXPECT_THROW((container.Register<IClock, SystemClock>()), Exception) << "already in use";
}

struct Ticks {
  struct Needs {
    const IClock& Clock;
    std::span<IListener* const> Listeners;
  };
  void Inject(const Needs& needs) { Given = needs; }
  Late<Needs> Given;
};
struct Watch : Ticks {
  // Adds two needs to the inherited ones. Ptr marks a need that may stay null, and WithId asks for
  // the binding registered under "test".
  struct Needs : Ticks::Needs {
    Ptr<Shop> OptionalShop;
    WithId<IClock, "test"> Other;
  };
  Watch(int seconds, const Needs& needs) : Seconds(seconds), Given(needs) {}
  int Seconds;
  // Hides Ticks::Given, which is filled separately through Inject. The test therefore has to write
  // watch.Ticks::Given to reach the base's copy.
  const Needs Given;
};

TEST(Container, FillsTheNeedsOfAClass) {
  Container container;
  container.Register<IClock, SystemClock>();
  container.Register<IClock, TestClock>(Only::WithId("test"));
  container.Register<Shop>();
  container.Append<IListener, Shop>();

  // The 60 goes to the seconds parameter, and the container supplies the Needs that follow it.
  const Watch& watch = container.Own<Watch>(60);
  EXPECT_EQ(watch.Seconds, 60);
  EXPECT_EQ(watch.Given.Clock.Now(), 1);
  EXPECT_EQ(watch.Given.Listeners.size(), 1u);
  EXPECT_EQ(watch.Given.OptionalShop, &container.Get<Shop>());
  EXPECT_EQ(watch.Given.Other->Now(), 2);
  ASSERT_TRUE(watch.Ticks::Given);
  EXPECT_EQ(watch.Ticks::Given->Listeners.size(), 1u);
}

TEST(Container, GivesTheNeedsOfAClassWhatIsBoundForTheClass) {
  Container container;
  container.Register<IClock, SystemClock>();
  // A binding made for one class beats the general one there, so Ticks sees 2 and not 1.
  container.Register<IClock, TestClock>(Only::Into<Ticks>());
  container.Register<Ticks>();
  EXPECT_EQ(container.Get<Ticks>().Given->Clock.Now(), 2);
}

TEST(Container, NamesTheClassWhoseNeedsCannotBeFilled) {
  Container container;
  container.Register<Ticks>();
  try {
    container.Get<Ticks>();
    FAIL() << "the clock is missing";
  } catch (const Exception& exception) {
    EXPECT_THAT(exception.Message(), testing::MatchesRegex(".*IClock is not registered, for .*Ticks"));
  }
}

TEST(Container, SaysWhatIsMissing) {
  Container container;
  container.Register<Announcer>();
  container.Register<Quests>();
  container.Register<Egg>();
  container.Register<Chicken>();
  try {
    // Both the missing clock and the circle are expected in one message, so Verify can't stop at
    // the first problem.
    container.Verify();
    FAIL() << "nothing was missing";
  } catch (const Exception& exception) {
    EXPECT_THAT(exception.Message(), testing::HasSubstr("IClock is not registered, for "));
    EXPECT_THAT(exception.Message(), testing::HasSubstr("Egg needs itself, for "));
  }
}

struct Counted {
  explicit Counted(std::vector<int>& order) : Order(order) {}
  std::vector<int>& Order;
};
struct First : Counted {
  using Counted::Counted;
  ~First() { Order.push_back(1); }
};
struct Second : Counted {
  // The parameter is there only to make Second depend on First.
  Second(First& first, std::vector<int>& order) : Counted(order) { (void)first; }
  ~Second() { Order.push_back(2); }
};

TEST(Container, EndsServicesBeforeWhatTheyUse) {
  std::vector<int> order;
  {
    Container container;
    // The vector is declared outside the block because the destructors still write to it while the
    // container ends.
    container.RegisterInstance(order);
    container.Register<First>();
    container.Register<Second>();
    // Fetching Second makes First on the way. Ending in reverse gives 2, then 1, so Second could
    // still use First in its destructor.
    container.Get<Second>();
  }
  EXPECT_THAT(order, testing::ElementsAre(2, 1));
}

}  // namespace

}  // namespace platform
