/*
 * Checks which items the queue asks the top bar to show, by reading its last request instead of
 * drawing a bar.
 */
#include "client/state/bars/top_bar_requests.h"

#include "tests/support/small_scene.h"

namespace client {
namespace {

using enum TopBarItemType;

struct TopBarRequests : platform::SmallScene {
  TopBarItems Shown() const { return Queue.LastRequest().Value()->TopBarItemTypes; }
  TopBarRequestsQueueController Queue;
};

TEST_F(TopBarRequests, AScreenThatReopensAtOnceIsNotRefused) {
  Queue.SetDefaultTopBarItems();
  Queue.HideAll(BeneathAllPages, 0.5f).Dispose();
  // The second hold is taken before a frame has run, so the release of the first must not bring
  // the items back over it. They return once this hold is disposed.
  platform::Hold again = Queue.HideAll(BeneathAllPages, 0.5f);
  platform::RunFrames(5);
  EXPECT_EQ(Shown(), TopBarItems());
  again.Dispose();
  platform::RunFrames(5);
  EXPECT_EQ(Shown(), TopBarItems({Gem, Coins, PlayerLevel}));
}

TEST_F(TopBarRequests, ItemsThatCannotOrMayNotBeShownAreLeftOut) {
  const auto withoutHero =
      Queue.ShowPlayerLevelWithProgressBar(BeneathAllPages, {Gem, HeroBestStage}, SettingsIcon::Shown, false);
  EXPECT_EQ(Shown(), TopBarItems({Gem}));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("HeroBestStage is requested")));

  // In the tutorial even the gems are left out, without an error, while the settings icon stays.
  const auto inTutorial = Queue.ShowPlayerLevelWithProgressBar(BeneathAllPages, {Gem}, SettingsIcon::Shown, true);
  EXPECT_EQ(Shown(), TopBarItems());
  EXPECT_TRUE(Queue.LastRequest().Value()->ShowSettings);
}

}  // namespace
}  // namespace client
