#include "client/infra/conditions/conditions.h"

#include "client/utils/module.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using Conditions = platform::SmallScene;

TEST_F(Conditions, ATableGivesItsFirstEntryThatHolds) {
  InfraConditionsModule.RegisterTypes();
  platform::TheAssets().Add("piles.yaml", R"(
conditionValues:
  - {value: never, condition: {LongNumConditionCollection: {conditionOperation: Or}}}
  - {value: debt, condition: {NumComparisonCondition: {mathComparisionType: LessThan, comparedTo: 0}}}
  - value: some
    condition:
      LongNumConditionCollection:
        conditionsCollections:
          - NumComparisonCondition: {mathComparisionType: NotEquals, comparedTo: 0}
          - NumComparisonCondition: {mathComparisionType: LessOrEqualsTo, comparedTo: 100}
  - {value: many, condition: {NumComparisonCondition: {mathComparisionType: BiggerThan, comparedTo: 50}}}
)");
  ConditionValueProvider<std::int64_t, std::string> piles;
  platform::ReadAssetFile("piles.yaml", piles);
  EXPECT_EQ(*piles.GetValue(-1), "debt");
  EXPECT_FALSE(piles.GetValue(0));
  EXPECT_EQ(*piles.GetValue(100), "some");
  EXPECT_EQ(*piles.GetValue(101), "many");
}

}  // namespace
}  // namespace client
