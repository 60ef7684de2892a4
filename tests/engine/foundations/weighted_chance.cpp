#include "engine/foundations/weighted_chance.h"

#include "engine/foundations/game_container.h"
#include "engine/foundations/module.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/json.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using Option = WeightedChance<char>;
using Options = std::vector<Ref<const Option>>;

std::string EightDraws(RandomProvider& random, WeightedChanceGenerator<char>& generator) {
  random.SetSeed(12345);
  std::string drawn;
  for (int i = 0; i < 8; ++i) drawn += generator.GenerateWeightedResult();
  return drawn;
}

TEST(WeightedChanceGenerator, DrawsByWeight) {
  RandomProvider random;
  const Options options{Make<Option>(1.0f, 'A'), Make<Option>(1.0f, 'B'), Make<Option>(1.0f, 'C')};
  WeightedChanceGenerator<char> generator(random, options);
  generator.AddChance(Option(1, 'D'));
  EXPECT_EQ(EightDraws(random, generator), "AADCDDAC");
  EXPECT_EQ(random.GetSeed(), 12353);

  // An option without weight is enabled by being added, but hardly ever drawn.
  generator.RemoveChance('D');
  generator.AddChance(Option(0, 'D'));
  generator.Chances()[1].SetEnabled(false);
  EXPECT_EQ(EightDraws(random, generator), "AACCCCAC");
}

TEST(WeightedChanceGenerator, DrawsBeforeItFindsNothing) {
  RandomProvider random;
  random.SetSeed(1);
  WeightedChanceGenerator<char> generator(random);
  EXPECT_THROW(generator.GenerateWeightedResult(), platform::Exception);
  EXPECT_EQ(random.GetSeed(), 2);
}

TEST(WeightedChanceGenerator, KnowsOptionsByTheirFirstResult) {
  RandomProvider random;
  WeightedChanceGenerator<char> generator(random, std::vector{Option(3, 'A'), Option(5, 'A')});
  EXPECT_EQ(generator.GetChancesForResult('A'), 3);
  generator.RemoveChance('A');
  EXPECT_EQ(generator.GetChancesForResult('A'), 5);
  EXPECT_EQ(generator.GetChancesForResult('B'), 0);
}

TEST(WeightedChance, HasALowestWeightAndNoModifierBelowZero) {
  const struct {
    float Modifier;
    float Chance;
  } cases[] = {{2, 2}, {0, 1}, {-3, 1}, {std::nanf(""), 1}, {0.00001f, 0.0001f}};
  for (const auto& [modifier, chance] : cases) {
    Option option(1, 'A');
    option.SetModifier(modifier);
    EXPECT_EQ(option.Chance(), chance) << modifier;
  }
}

TEST(WeightedChance, IsReadFromContent) {
  std::vector<Ref<const WeightedChance<RarityType>>> options;
  const auto problems = platform::ReadJson(R"([
      {"$type": "Varnhold.Core.Data.WeightedChance.WeightedChance`1, Varnhold.Core.Data",
       "_chance": 10, "Enabled": true, "Modifier": 0, "Result": "Rare"},
      {"_chance": 0.5, "Result": 0}])",
                                           options);
  EXPECT_THAT(problems, testing::IsEmpty());
  ASSERT_EQ(options.size(), 2u);
  EXPECT_EQ(options[0]->Modifier(), 1);
  EXPECT_EQ(options[0]->ToString(), "Result: Rare, Chance: 10");
  EXPECT_EQ(options[1]->ToString(), "Result: Common, Chance: 0.5");
  EXPECT_LT(*options[0], *options[1]) << "the heaviest first";
}

TEST(WeightedChanceGeneratorFactory, ExistsForEveryKindOfResult) {
  DefaultGameContainer services;
  RegisterUtilServices(services);
  auto& factory = services.GetInstance<WeightedChanceGeneratorFactory<char>>();
  EXPECT_EQ(factory.Create(std::vector{Option(1, 'A')}).GenerateWeightedResult(), 'A');
}

}  // namespace

}  // namespace engine
