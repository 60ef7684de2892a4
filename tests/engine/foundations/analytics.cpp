/*
 * Checks that an analytics event is built just when a provider takes it. Send wraps the arguments
 * in a function that makes the event: the empty provider doesn't call it, while Recorder calls it
 * at once and keeps the result.
 */
#include "engine/foundations/analytics.h"

#include "engine/foundations/module.h"

namespace engine {

namespace {

struct LevelReached final : IAnalyticsEventV2 {
  explicit LevelReached(int level = 0) : Level(level) {}
  std::string Name() const override { return "level"; }
  AnalyticsParameters ToDictionary() const override { return {{"value", std::int64_t{Level}}}; }
  int Level;
};

struct Recorder final : IAnalyticsEventProvider {
  void Deliver(MakeEvent makeEvent) override { Events.push_back(makeEvent()); }
  std::vector<platform::Ref<const IAnalyticsEventV2>> Events;
};

TEST(Analytics, MakesEventsOnlyForThoseWhoWantThem) {
  int made = 0;
  // Counts its calls and also gives the level, so the first event made has level 1.
  const auto makeLevel = [&made] { return ++made; };
  const auto sendTo = [&](IGameContainer& services) {
    services.GetInstance<IAnalyticsEventProvider>().Send<LevelReached>(makeLevel);
  };
  struct Services : IGameContainer {
    Services() { RegisterEmptyAnalyticsEventProvider(Container()); }
  };

  Services silent;
  sendTo(silent);
  EXPECT_EQ(made, 0);

  Services heard;
  Recorder recorder;
  RegisterAnalyticsEventProvider(heard.Container(), recorder);
  sendTo(heard);
  // A plain value is passed on to the event's constructor, and without one the default level of 0
  // is used.
  recorder.Send<LevelReached>(5);
  recorder.Send<LevelReached>();
  std::vector<std::int64_t> levels;
  for (const auto& event : recorder.Events) levels.push_back(*event->ToDictionary().At("value").As<std::int64_t>());
  EXPECT_THAT(levels, testing::ElementsAre(1, 5, 0));
}

}  // namespace

}  // namespace engine
