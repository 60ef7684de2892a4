#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/lockers/content_locker.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

using platform::Make;

struct OwnType final : IValueProvider<platform::Guid> {
  platform::Guid Get(const IGameContext& context) const override { return context.AsSpinContext()->Source()->TypeId(); }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const Object>) const override {}
};

TEST(Queries, AValueIsComputedOnAnEntityThatNobodyOwnsAndOneThatThrowsHasNoBody) {
  ApiBench bench;
  bench.LogIn();
  const OwnType ownType;
  const IEntityMetadata& symbol = *bench.Content.Symbols.back();
  EXPECT_EQ(bench(bench.Api.Get(GetValueProviderOnEntityRequest<platform::Guid>{ownType, symbol})).Body->Value,
            symbol.Id);

  const auto failed = bench(bench.Api.Get(GetContextlessValueProviderRequest<platform::Guid>{ownType}));
  EXPECT_EQ(failed.ResultType, ResponseResultType::Fail);
  EXPECT_FALSE(failed.Body);
  EXPECT_THAT(bench.TakeProblems(), testing::ElementsAre(testing::StartsWith("Exception: failed to execute command")));
}

TEST(Queries, TellWhatIsOpenToTheStoredPlayer) {
  ApiBench bench;
  bench.LogIn();
  PlayerLevelContentLocker locker;
  locker.Target = 3;
  EXPECT_FALSE(bench(bench.Api.Get(GetIsUnlockedRequest{locker})).Body->IsUnlocked);
  bench.Player().Progress.XpData.Level = 2;
  EXPECT_TRUE(bench(bench.Api.Get(GetIsUnlockedRequest{locker})).Body->IsUnlocked);
  EXPECT_EQ(bench(bench.Api.Get(GetContentLockerProgressRequest{locker})).Body->Progress, 3);

  bench(bench.Api.RefreshPlayerData({}));
  const auto unlocked = bench(bench.Api.Get(GetAllUnlockedEntityIdsRequest{})).Body->UnlockedIds;
  for (const auto& [id, entity] : bench.Get<GameMetadataController>().AllEntities()) {
    EXPECT_EQ(unlocked.Contains(id), bench(bench.Api.Get(GetIsEntityUnlockedRequest{entity})).Body->IsUnlocked);
  }
}

TEST(Queries, TellTheEligibleOptionsOnlyAtAQuestionMark) {
  ApiBench bench;
  bench.StartRun();
  EXPECT_FALSE(bench(bench.Api.Get(GetQuestionMarkOptionEligibilityRequest{})).Body);
  EXPECT_EQ(bench.TakeProblems().size(), 1u);

  bench.Game().Inventory.Symbols().clear();
  std::vector<bool> all;
  for (const auto& event : bench.Content.QuestionMarkEvents) {
    bench.WaitFor<QuestionMarkInputState>().QuestionMarkMetadataId = event->Id;
    const auto options = bench(bench.Api.Get(GetQuestionMarkOptionEligibilityRequest{})).Body->QuestionMarkEligibility;
    EXPECT_EQ(options.size(), event->Options.size());
    all.insert(all.end(), options.begin(), options.end());
  }
  EXPECT_THAT(all, testing::IsSupersetOf({true, false}));
}

}  // namespace

}  // namespace engine
