/*
 * Checks that a tutorial item follows its state condition only if the page that lists it belongs
 * to the StartingHero. Two pages are loaded from a scene written here, and one feature state is
 * then changed.
 */
#include "client/state/tutorial/tutorial_global_data.h"
#include "platform/scene/assets.h"
#include "tests/client/support/game_player.h"

namespace client {
namespace {

TEST(TutorialHooks, FollowTheirConditionOnlyOnTheFirstHerosPage) {
  GamePlayer player;
  platform::TheAssets().Add("scenes/pages.yaml", R"(
root:
  children:
    - TutorialHeroPageController: {heroType: StartingHero, tutorialItems: [first]}
    - TutorialHeroPageController: {heroType: Knight, tutorialItems: [second]}
    - name: first
      TutorialItemEnabler: {tutorialStateTypeComparisonCondition: {TutorialRVGiftStateTypeComparisonCondition: TutorialGoToShop}}
    - name: second
      TutorialItemEnabler: {tutorialStateTypeComparisonCondition: {TutorialRVGiftStateTypeComparisonCondition: TutorialGoToShop}}
)");
  const platform::Weak<platform::Node> pages = platform::TheScenes().LoadNow("Pages").TopNodes().at(0);
  EXPECT_FALSE(pages->Find("first")->IsActive());

  // Both items wait for the same condition, so only the hero type of its page can keep the second
  // one hidden.
  player.Get<TutorialGlobalData>().SetFeatureState(TutorialFeatureType::ShowRvGift, 10);
  EXPECT_TRUE(pages->Find("first")->IsActive());
  EXPECT_FALSE(pages->Find("second")->IsActive());
}

}  // namespace
}  // namespace client
