#include <map>

#include "client/utils/spare/cached_value.h"
#include "client/utils/spare/small_containers.h"
#include "client/utils/spare/state_machine.h"
#include "client/utils/spare/weighted_random.h"
#include "platform/async/application.h"

namespace client {
namespace {

TEST(CachedValue, IsMadeOnceUntilInvalidated) {
  int made = 0;
  CachedValue<int> cached([&] { return ++made; });
  EXPECT_EQ(cached.GetValue() + cached.GetValue(), 2);
  cached.Invalidate();
  EXPECT_EQ(cached.GetValue(), 2);
}

TEST(CircularArray, WalksByPlaceOverWhatHasBeenFilled) {
  CircularArray<char> ring(3);
  std::string walks;
  for (const char letter : {'a', 'b', 'c', 'd'}) {
    ring.Value() = letter;
    ring.Next();
    walks.append(ring.begin(), ring.end()).push_back(' ');
  }
  EXPECT_EQ(walks, "a ab abc dbc ");
  EXPECT_THROW(ring[3], platform::ArgumentException);
}

TEST(DoubledKeyedDictionary, KeepsTheEntriesOfAFirstKeyTogether) {
  DoubledKeyedDictionary<char, char, int> table;
  table.Add('a', 'x', 1);
  table.Set('b', 'y', 2);
  table.Set('a', 'z', 3);
  EXPECT_THROW(table.Add('a', 'x', 5), platform::ArgumentException);
  EXPECT_EQ(table.Get('c', 'x'), 0);
  EXPECT_FALSE(table.Remove('b', 'x'));
  std::vector<int> walked;
  table.ForEach([&](char, char, int value) { walked.push_back(value); });
  EXPECT_THAT(walked, testing::ElementsAre(1, 3, 2));
}

TEST(NullableKeyDictionary, KeepsAValueWithoutAKey) {
  NullableKeyDictionary<int, char> table;
  table[std::nullopt] = 'n';
  table[0] = 'z';
  EXPECT_EQ(table.At(std::nullopt), 'n');
  EXPECT_EQ(table.At(0), 'z');
}

TEST(WeightedChanceGenerator, AMinimumTakesWeightOffTheLikeliest) {
  platform::Application application;
  platform::Random::Seed(1);
  WeightedChanceGenerator<char> generator({{1, 'c'}, {6, 'a'}, {3, 'b'}});
  std::map<char, int> drawn;
  for (int i = 0; i < 2000; ++i) ++drawn[generator.GenerateWeightedResult(6)];
  EXPECT_EQ(drawn['a'], 0);
  EXPECT_NEAR(drawn['b'], 1500, 80);
  generator.WeightedChances().back().Enabled = false;
  EXPECT_EQ(generator.GenerateWeightedResult(99), 'b');
  EXPECT_THROW(generator.AddChance({2, 'c'}), platform::Exception);
  generator.Clear();
  EXPECT_THROW(generator.GenerateWeightedResult(), platform::Exception);
}

struct Marking final : State<std::string, char> {
  explicit Marking(char mark) : Mark(mark) {}
  void Enter() override { Agent() += {'>', Mark}; }
  void Exit() override { Agent() += {Mark, '>'}; }
  void Update() override {
    Agent() += Mark;
    if (Mark == 'a') Owner->ChangeState('b');
  }
  char Mark;
};

TEST(StateMachine, OneStateActsAfterTheGlobalOneUntilItHandsOver) {
  std::string story;
  StateMachine<std::string, char> machine(story, std::make_unique<Marking>('*'));
  for (const char mark : {'a', 'b'}) machine.AddState(mark, std::make_unique<Marking>(mark));
  machine.Update();
  EXPECT_THROW(machine.ChangeState('c'), platform::Exception);
  machine.ChangeState('a');
  machine.Update();
  machine.Update();
  EXPECT_EQ(story, ">**>a*aa>>b*b");
  EXPECT_EQ(machine.CurrentStateType(), 'b');
}

}  // namespace
}  // namespace client
