#include "client/events/event_bus.h"

#include "client/events/game_events.h"
#include "platform/core/exception.h"
#include "platform/scene/component.h"
#include "platform/scene/component_type.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct SceneWatcher : IEventReceiver<GameSceneLoaded>, IEventReceiver<SkippedAdWithGemsEvent> {
  SceneWatcher(std::string& heard, char name) : Heard(heard), Name(name) { EventBus::Register(*this); }
  void OnEventReceived(const GameSceneLoaded&) override {
    Heard += Name;
    if (Then) Then();
  }
  void OnEventReceived(const SkippedAdWithGemsEvent& event) override { Heard += std::to_string(event.GemCost); }

  std::string& Heard;
  char Name;
  std::function<void()> Then;
};

struct LobbyCounter : platform::Component, IEventReceiver<LobbySceneLoaded> {
  void OnEventReceived(const LobbySceneLoaded&) override { ++Count; }
  int Count = 0;
};

struct GameEventBus : platform::SmallScene {
  platform::Subscription Callback(char name, std::function<void()> then = [] {}) {
    return EventBus::Subscribe<GameSceneLoaded>([=, this](const GameSceneLoaded&) {
      Heard += name;
      then();
    });
  }
  std::string Raise() {
    EventBus::Raise(GameSceneLoaded{});
    return std::exchange(Heard, {});
  }
  std::string Heard;
};

TEST_F(GameEventBus, CallsTheNewestCallbackFirstAndReceiversLast) {
  SceneWatcher receiver(Heard, 'R');
  const auto a = Callback('a'), b = Callback('b');
  EXPECT_EQ(Raise(), "baR");
  EventBus::Raise(SkippedAdWithGemsEvent{.GemCost = 30});
  EventBus::Raise(LobbySceneLoaded{});
  EXPECT_EQ(Heard, "30");
}

TEST_F(GameEventBus, CallbacksEndedOrAddedDuringARaiseAreLeftOutOfIt) {
  platform::Subscription late, a = Callback('a'), b = Callback('b');
  platform::Subscription c = Callback('c', [&] {
    b.Dispose();
    late = Callback('l');
    c.Dispose();
  });
  EXPECT_EQ(Raise(), "ca");
  EXPECT_EQ(Raise(), "la");
}

TEST_F(GameEventBus, ANewReceiverTakesThePlaceOfOneThatWasFreed) {
  SceneWatcher a(Heard, 'A');
  auto b = std::make_unique<SceneWatcher>(Heard, 'B');
  SceneWatcher c(Heard, 'C');
  EventBus::Register(a);
  b.reset();
  SceneWatcher d(Heard, 'D');
  EXPECT_EQ(Raise(), "ADC");

  a.Then = [&] { EventBus::Unregister(a); };
  EXPECT_EQ(Raise(), "AC");
  EXPECT_EQ(Raise(), "DC");
}

TEST_F(GameEventBus, AClearedChannelForgetsItsReceiversAndTheyMayReturn) {
  SceneWatcher a(Heard, 'A'), b(Heard, 'B');
  const auto callback = Callback('c');
  EventBus::Clear<GameSceneLoaded>();
  EXPECT_EQ(Raise(), "c");
  EventBus::Register(b);
  std::size_t count = 0;
  EventBus::IterateOnBuffer<GameSceneLoaded>([&](IEventReceiver<GameSceneLoaded>&) { ++count; });
  EXPECT_EQ(count, 1u);
  EventBus::Raise(SkippedAdWithGemsEvent{.GemCost = 30});
  EXPECT_EQ(Heard, "3030");
}

TEST_F(GameEventBus, AFailingListenerSpoilsNothing) {
  const auto fail = [] { throw platform::Exception("torn"); };
  SceneWatcher first(Heard, 'A'), second(Heard, 'B');
  first.Then = fail;
  const auto a = Callback('a'), b = Callback('b', fail);
  EXPECT_EQ(Raise(), "baAB");
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("torn")));
  EXPECT_THAT(Logged.Others, testing::Contains(HasSubstr("GameSceneLoaded but got an exception from SceneWatcher")));
}

TEST_F(GameEventBus, ATrackedComponentLeavesWithItsNodeThoughItIsStillHeld) {
  platform::RegisterComponents<LobbyCounter>();
  Load("  children: [{name: menu, LobbyCounter: {}}]");
  const platform::Ref<LobbyCounter> counter(&First<LobbyCounter>());
  EventBus::RegisterAndTrackForDestroy(*counter);
  EventBus::Raise(LobbySceneLoaded{});
  At("menu").Destroy();
  platform::RunFrames(1);
  EventBus::Raise(LobbySceneLoaded{});
  EXPECT_EQ(counter->Count, 1);
}

}  // namespace
}  // namespace client
