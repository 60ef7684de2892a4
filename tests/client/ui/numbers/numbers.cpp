#include "client/ui/numbers/counter_container.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "tests/support/frames.h"
#include "tests/support/toolkit_scene.h"

namespace client {

using namespace platform;
using Numbers = ToolkitScene;

TEST_F(Numbers, AmountsAddedDuringACountAddUp) {
  Load("  Label: '{0:N0} coins'\n  NumericTextTicker:");
  NumericTextTicker& ticker = First<NumericTextTicker>();
  const Task<> first = ticker.AddAmount(700);
  RunFrames(2);
  EXPECT_THAT(ticker.DisplayedBalance(), testing::AllOf(testing::Gt(0), testing::Lt(700)));
  ticker.AddAmount(700).Forget();
  EXPECT_TRUE(first.IsCompleted());
  RunFrames(9);
  EXPECT_EQ(First<Label>().Text(), "1,400 coins");
}

TEST_F(Numbers, ATickerCountsBackToWhereItHasJumpedFrom) {
  Load("  Label: '{0}'\n  NumericTextTicker:");
  NumericTextTicker& ticker = First<NumericTextTicker>();
  ticker.TickTo(100).Forget();
  ticker.SetAmount(40, /*cancelActiveTween=*/true);
  ticker.TickTo(100).Forget();
  RunFrames(9);
  EXPECT_EQ(First<Label>().Text(), "100");
}

TEST_F(Numbers, ATickerKeepsUpWithAValueThatMovesInEveryFrame) {
  Load("  Label: '{0}'\n  NumericTextTicker:");
  NumericTextTicker& ticker = First<NumericTextTicker>();
  TweenValue(0, 1000, 1, [&ticker](int value) { ticker.TickTo(value).Forget(); }).SetEase(Ease::Linear);
  RunFrames(8);
  EXPECT_GT(ticker.DisplayedBalance(), 300);
}

TEST_F(Numbers, ACycleFillsAndACountDownEmpties) {
  Load("  children: [{use: run/items/counter}]");
  First<BaseCounterContainerView>().Show({BaseCounterContainerType::TextAndCyclic, 2, 5, false});
  EXPECT_FLOAT_EQ(At("cyclicView").Get<Image>()->FillAmount(), 0.6f);
  First<BaseCounterContainerView>().Show({BaseCounterContainerType::TextAndCountDown, 2, 5, false});
  EXPECT_FLOAT_EQ(At("countDownView").Get<Image>()->FillAmount(), 0.4f);
  EXPECT_FALSE(At("cyclicView").IsActive());
}

}  // namespace client
