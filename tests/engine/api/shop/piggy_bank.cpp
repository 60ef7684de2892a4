/*
 * Follows a piggy bank from its opening day through filling, sale and expiry, while Wait moves the
 * clock. Savings reads the bank from the player and is empty while there is none.
 */
#include "tests/support/lobby_bench.h"

namespace engine {

namespace {

using platform::TimeSpan;

// A piggy bank starts with 100 gems and lasts for 3 days. The next one opens a day later. A stage adds half of 20.
struct PiggyBank : testing::Test, LobbyBench {
  std::optional<int> Savings() {
    const auto& bank = Player().PremiumShopData.PiggyBank.PiggyBankInstance;
    return bank ? std::optional(bank->CurrentAmount) : std::nullopt;
  }
};

TEST_F(PiggyBank, FillsWhenARunEndsAndPaysOnce) {
  Enter(14);
  StartRun();
  CompleteStage();
  EXPECT_EQ(Savings(), 100);
  (*this)(Api.EndGame({}));
  // Half of 20 is added to the 100 when the run ends, not when the stage is completed.
  EXPECT_EQ(Savings(), 110);

  const std::int64_t before = Gems();
  EXPECT_EQ((*this)(Api.BuyPiggyBankRequest({}))->HardCurrencyGiven, 110);
  EXPECT_EQ(Gems(), before + 110);
  EXPECT_THAT(ExpectRefused(ResponseResultType::Fail, [&] { return Api.BuyPiggyBankRequest({}); }),
              Logged("piggy bank is null"));
  Wait(TimeSpan::FromDays(1));
  EXPECT_EQ(Savings(), 100);
}

TEST_F(PiggyBank, EarnsNothingInEndlessStages) {
  Enter(14);
  StartRun();
  Game().WorldData.IsEndlessMode = true;
  CompleteStage();
  EXPECT_EQ(Game().GameSessionData.PiggyBankCurrencyAwarded, 0);
}

TEST_F(PiggyBank, OpensOnItsDayAndIsLostWhenItExpires) {
  Enter(13);
  EXPECT_EQ(Savings(), std::nullopt);
  Enter(14);
  // An amount of 300 tells this bank from the next one, which starts at 100.
  Player().PremiumShopData.PiggyBank.PiggyBankInstance.value().CurrentAmount = 300;

  // The visits fall at 71, 72, 95 and 96 hours. The bank is lost at 72, exactly 3 days, and the
  // next opens at 96.
  const std::pair<double, std::optional<int>> visits[] = {{71, 300}, {1, {}}, {23, {}}, {1, 100}};
  for (const auto& [hoursLater, savings] : visits) {
    Wait(TimeSpan::FromHours(hoursLater));
    EXPECT_EQ(Savings(), savings);
  }
}

}  // namespace

}  // namespace engine
