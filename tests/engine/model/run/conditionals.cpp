/*
 * Evaluates run conditionals against the shared context of RunBench and checks their setup rules
 * separately. The tests change the game, player or registered content first and then ask the
 * conditional, which reads its values through that context. Evaluation treats a missing bound as
 * open, while the setup checks demand at least one. Compound conditionals are tested with stubs of
 * fixed outcome.
 */
#include "engine/model/run/conditionals.h"

#include <limits>

#include "engine/contracts/worlds.h"
#include "tests/support/empty_content.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/run_bench.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using testing::ElementsAre;
using testing::IsEmpty;

// Has a fixed outcome and no setup rules, so a compound's result depends on nothing but how it
// combines its parts.
struct Always final : IGameConditional {
  explicit Always(bool isMet) : IsMet(isMet) {}
  bool IsConditionalMet(const IGameContext&) const override { return IsMet; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  bool IsMet;
};

// Plays content, world and stage at once, returning itself for each. Only index 1 yields a stage,
// so a run at index 0 has a next stage costing 200 and a run at index 1 has none.
struct WorldOfTwoStages final : EmptyContent, IWorldMetadata, IStageMetadata {
  engine::GameModeType GameModeType() const override { return GameModeType::Standard; }
  platform::Ptr<const IStageMetadata> GetStage(std::int64_t index) const override {
    return index == 1 ? platform::Ptr<const IStageMetadata>(*this) : nullptr;
  }
  std::int32_t GetModifiedCost(const IGameContext&) const override { return 200; }
  platform::Ptr<const IWorldMetadata> GetWorld(const Guid&) const override { return *this; }
};

class Conditionals : public testing::Test, protected RunBench {
 protected:
  // T is deduced from both bounds, so a missing one must be passed as a typed empty optional; a
  // bare std::nullopt would not compile.
  template <class Conditional, class T>
  bool IsMet(Conditional conditional, std::optional<T> min, std::optional<T> max) {
    conditional.Min = min;
    conditional.Max = max;
    return conditional.IsConditionalMet(Context);
  }
};

TEST_F(Conditionals, IncludeTheirBounds) {
  const std::optional<std::int32_t> none;
  for (std::int32_t stage = 1; stage <= 7; ++stage) {
    // The stored index starts at 0 while the bounds count stages from 1: stage 3 is index 2.
    Game.StageData.StageMetaDataIndex = stage - 1;
    EXPECT_EQ(IsMet(StageGameConditional(), std::optional(3), std::optional(5)), stage >= 3 && stage <= 5) << stage;
    EXPECT_EQ(IsMet(StageGameConditional(), none, std::optional(5)), stage <= 5) << stage;
    EXPECT_EQ(IsMet(StageGameConditional(), std::optional(3), none), stage >= 3) << stage;
  }
}

TEST_F(Conditionals, ReadThePlayer) {
  Player.Progress.XpData.Level = 4;
  EXPECT_EQ(PlayerLevelGameConditional().GetValue(Context), 4);
  MetaCurrencyGameConditional gold;
  gold.MetaGameResourceType = MetaGameResourceType::SoftCurrency;
  EXPECT_EQ(gold.GetValue(Context), 0);
  // Three billion does not fit in 32 bits, so the value read below is held at the maximum instead
  // of wrapping to a negative number.
  Player.Resources.TryToAdd(MetaGameResourceType::SoftCurrency, 3'000'000'000);
  EXPECT_EQ(gold.GetValue(Context), std::numeric_limits<std::int32_t>::max());

  HeroExclusiveConditional knight;
  knight.HeroType = HeroType::Knight;
  EXPECT_FALSE(knight.IsConditionalMet(Context));
  Game.InGameHeroType = HeroType::Knight;
  EXPECT_TRUE(knight.IsConditionalMet(Context));
}

TEST_F(Conditionals, CompareCoinsWithTheNextStage) {
  WorldOfTwoStages world;
  // The stage cost is reached through this registration, so it has to come before the first
  // GetValue.
  Services.Container().RegisterInstance<IGameMetadataController>(world);
  Game.StageData.Balance = 50;
  // A balance of 50 against the next stage's cost of 200 gives 0.25.
  EXPECT_EQ(CoinsToStageRelativeGameConditional().GetValue(Context), 0.25f);
  Game.StageData.StageMetaDataIndex = 1;
  EXPECT_EQ(CoinsToStageRelativeGameConditional().GetValue(Context), 0) << "the last stage";
}

TEST_F(Conditionals, AreMetTogether) {
  const auto all = [&](std::vector<platform::Ref<const IGameConditional>> parts) {
    CompoundGameConditional compound;
    compound.Conditionals = std::move(parts);
    return compound.IsConditionalMet(Context);
  };
  // With no parts nothing can fail, so the result is true; the setup check is what rejects an
  // empty compound.
  EXPECT_TRUE(all({}));
  EXPECT_TRUE(all({Make<Always>(true), Make<Always>(true)}));
  // The last conditional would throw if it were evaluated.
  EXPECT_FALSE(all({Make<Always>(true), Make<Always>(false), nullptr}));
}

TEST_F(Conditionals, CheckTheirBounds) {
  // Unlike IsMet, this takes each bound as its own type, so std::nullopt can be passed directly.
  const auto check = [&](auto conditional, auto min, auto max) {
    conditional.Min = min;
    conditional.Max = max;
    return ChecksFailedBy(conditional, Services);
  };
  const std::nullopt_t none = std::nullopt;
  EXPECT_THAT(check(StageGameConditional(), 1, 2), IsEmpty());
  EXPECT_THAT(check(StageGameConditional(), none, none), ElementsAre("Min or Max must be set"));
  // -2 is less than -1, so the order rule holds and just the two sign rules report.
  EXPECT_THAT(check(StageGameConditional(), -2, -1),
              ElementsAre("Min must be greater than or equal to 0", "Max must be greater than or equal to 0"));
  // The bounds must differ: equal ones fail the setup check even though both ends are inclusive
  // when evaluated.
  EXPECT_THAT(check(StageGameConditional(), 2, 2), ElementsAre("Min must be less than Max"));
  EXPECT_THAT(check(CoinsToStageRelativeGameConditional(), 0.5f, none),
              ElementsAre("MaxStage must be lesser than or equal to 1"));
  EXPECT_THAT(check(CoinsToStageRelativeGameConditional(), none, 1.5f),
              ElementsAre("MinStage must be greater than or equal to 0", "MaxStage must be lesser than or equal to 1"));

  CompoundGameConditional compound;
  EXPECT_THAT(ChecksFailedBy(compound, Services), ElementsAre("Conditionals must have at least one element"));
  // The part has no bounds. Its own message must come through, which shows that a compound checks
  // its parts as well.
  compound.Conditionals = {Make<StageGameConditional>()};
  EXPECT_THAT(ChecksFailedBy(compound, Services), ElementsAre("Min or Max must be set"));
}

}  // namespace

}  // namespace engine
