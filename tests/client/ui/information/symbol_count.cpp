#include "client/ui/information/symbol_count_warning.h"

namespace client {

TEST(SymbolCount, IsJudgedAgainstRoundedSharesOfThePlaces) {
  using enum SymbolCountVerdict;
  // The shares of fourteen places are 2.8 and 16.8, rounded to 3 and 17.
  const std::pair<int, SymbolCountVerdict> cases[] = {{2, VeryLow}, {3, Low},   {13, Low},
                                                      {14, Exact},  {16, Over}, {17, FarOver}};
  for (const auto& [count, verdict] : cases) EXPECT_EQ(JudgeSymbolCount({count, {3, 3}, 5}), verdict) << count;
}

}  // namespace client
