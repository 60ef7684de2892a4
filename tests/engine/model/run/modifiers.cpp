/*
 * Registers and removes modifiers in a run, alone or in conditional groups, and folds changes into
 * numeric parameters. The fixture adds a recording handler to the bench's services, so what the
 * active collection announces shows up as ids in that handler's lists, and refusals show up as
 * messages in the recorded debug log. A group puts its inner modifiers into the same active
 * collection, so one handler hears of both kinds. The numeric test at the end stands apart and
 * shares no state with the fixture.
 */
#include "engine/model/run/modifiers.h"

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "platform/core/description.h"
#include "platform/core/json.h"
#include "tests/support/run_bench.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

struct Rule : IGameModifier {
  // Passing an id makes two distinct objects with the same id possible, which the first test needs
  // to tell identity from id. Without one, each rule gets a fresh id.
  explicit Rule(const Guid& id = Guid::New()) { Id = id; }
  bool IsEligibleForPicking(std::span<const Ref<const IGameModifier>>, const IGameContext&) const override {
    return true;
  }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<Rule>& type) { type.Named("Test.Rule", "Test").Base<IGameModifier>(); }
};

struct TaxRule final : Rule {
  using Rule::Rule;
};

// Its conditions are plain switches that a test flips between calls, so the context plays no part
// in the answers.
struct Group final : IConditionalGameModifier {
  bool IsEligible = true;
  bool IsOver = false;

  bool IsEligibleForRegistration(const IGameContext&) const override { return IsEligible; }
  bool ShouldUnregister(const IGameContext&) const override { return IsOver; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<Group>& type) {
    // The flag has to survive the way through JSON: a group that came back with the default of
    // false would not end in the read-back test.
    type.Named("Test.Group", "Test").Base<IConditionalGameModifier>().Member<&Group::IsOver>("IsOver");
  }
};

// Keeps ids in the order of the signals. Two objects with one id look alike here, so tests that
// care which object is left ask the collection itself.
struct Handler final : Receives<ModifierAddedSignal, ModifierRemovedSignal> {
  void OnSignalReceived(const ModifierAddedSignal& signal) override { Added.push_back(signal.GameModifier.Id); }
  void OnSignalReceived(const ModifierRemovedSignal& signal) override { Removed.push_back(signal.GameModifier.Id); }
  std::vector<Guid> Added, Removed;
};

class RunModifiers : public testing::Test, protected RunBench {
 protected:
  static void SetUpTestSuite() { platform::RegisterTypes<Rule, Group>(); }
  // Returns the container's own instance, the one that signals reach; a Handler built separately
  // would hear nothing.
  Handler& ListeningHandler() {
    Services.Container().Register<Handler>();
    AppendReceivers<Handler>(Services.Container());
    return Services.GetInstance<Handler>();
  }
  GameModifiers& Active = Game.ActiveModifiers;
  GameConditionalModifiers& Groups = Game.ActiveConditionalModifiers;
  // Initialising this member is what registers the handler, so it listens before a test body
  // begins. It needs Services, which is ready by then because base classes are constructed before
  // members.
  Handler& Heard = ListeningHandler();
};

TEST_F(RunModifiers, TellsHandlersWhatBeginsAndEnds) {
  const auto tax = Make<const TaxRule>();
  const auto twin = Make<const Rule>(tax->Id);
  Active.RegisterModifier(Context, tax);
  // A different object under the same id, so it is accepted and announced as a second entry.
  Active.RegisterModifier(Context, twin);
  Active.RegisterModifier(Context, tax);
  EXPECT_THAT(Heard.Added, ElementsAre(tax->Id, tax->Id)) << "an object is refused the second time, an id is not";
  EXPECT_THAT(Debug.Messages, ElementsAre("Error: Attempted to register a modifier more than once: TaxRule"));
  EXPECT_EQ(Active.Get<TaxRule>(), tax);

  Active.UnRegisterModifier(Context, *twin);
  // Removal by object takes out that object alone: twin is gone, and tax still answers because a
  // TaxRule is also a Rule.
  EXPECT_EQ(Active.Get<Rule>(), tax);
  Active.UnRegisterModifier(Context, tax->Id);
  EXPECT_EQ(Active.Get<Rule>(), nullptr);
  Active.UnRegisterModifier(Context, tax->Id);
  // One for twin by object and one for tax by id. The second call by id found nothing, so it
  // logged an error and sent no signal.
  EXPECT_EQ(Heard.Removed.size(), 2u);
  EXPECT_EQ(Debug.Messages.back(), "Error: can't find modifier with Id " + tax->Id.ToString() + " on Active Game");
  Active.UnRegisterModifier(Context, *tax);
  EXPECT_EQ(Heard.Removed.size(), 3u) << "an object is announced even if it was not registered";
}

// The range has to stay valid while its collection grows, and to reach what was added after the
// loop began. One TaxRule is there at the start and visits 1, 2 and 3 add one each, so the fourth
// is the last; the plain Rule is passed over.
TEST_F(RunModifiers, VisitsModifiersThatAreRegisteredOnTheWay) {
  Active.RegisterModifier(Context, Make<const TaxRule>());
  Active.RegisterModifier(Context, Make<const Rule>());
  int visited = 0;
  for ([[maybe_unused]] const TaxRule& rule : Active.GetAll<TaxRule>()) {
    if (++visited < 4) Active.RegisterModifier(Context, Make<const TaxRule>());
  }
  EXPECT_EQ(visited, 4);
}

TEST_F(RunModifiers, LetsAGroupInAndOutAsItsConditionsSay) {
  const auto group = Make<Group>();
  group->Modifiers = {Make<const Rule>(), Make<const Rule>()};
  group->IsEligible = false;
  // Refused quietly and not remembered: otherwise the next attempt with this group would count as
  // a duplicate.
  Groups.TryRegisterConditionalModifiers(Context, group);
  EXPECT_THAT(Heard.Added, IsEmpty());

  group->IsEligible = true;
  Groups.TryRegisterConditionalModifiers(Context, group);
  Groups.TryRegisterConditionalModifiers(Context, group);
  EXPECT_THAT(Heard.Added, ElementsAre(group->Modifiers[0]->Id, group->Modifiers[1]->Id));
  // Exactly one message for three attempts: the ineligible one logs nothing, the second succeeds,
  // and the third is the duplicate, which also must not announce the inner modifiers again.
  EXPECT_THAT(Debug.Messages, ElementsAre("Error: Attempted to register a conditional modifier more than once: Group"));

  Groups.TryUnregisterAllApplicableModifiers(Context);
  EXPECT_THAT(Heard.Removed, IsEmpty());
  group->IsOver = true;
  Groups.TryUnregisterAllApplicableModifiers(Context);
  // The group left with the call before, so this one finds nothing to end. A repeated removal
  // would make Removed longer than the two ids in Added.
  Groups.TryUnregisterAllApplicableModifiers(Context);
  EXPECT_EQ(Heard.Removed, Heard.Added);
}

TEST_F(RunModifiers, EndAfterTheRunWasReadBack) {
  const auto group = Make<Group>();
  group->Modifiers = {Make<const Rule>()};
  // Being over does not keep a group out, as registration asks for eligibility only. It therefore
  // gets in and is due to end at the first check after loading.
  group->IsOver = true;
  Groups.TryRegisterConditionalModifiers(Context, group);
  // Groups and active modifiers travel in separate JSON texts, so after reading, a group cannot
  // count on holding the very objects that are active. Ending it has to work through their ids.
  const std::string groups = platform::WriteJson(Groups);
  const std::string active = platform::WriteJson(Active);
  Groups = {};
  Active = {};
  ASSERT_THAT(platform::ReadJson(groups, Groups), IsEmpty());
  ASSERT_THAT(platform::ReadJson(active, Active), IsEmpty());
  // Shows that the rule did come back, so that its absence further down is due to the group's end
  // and not to a failed read.
  ASSERT_TRUE(Active.Get<Rule>());

  Groups.TryUnregisterAllApplicableModifiers(Context);
  EXPECT_FALSE(Active.Get<Rule>());
  EXPECT_THAT(Heard.Removed, ElementsAre(group->Modifiers[0]->Id));
}

TEST(GameNumericParameterModifiers, ChangesEachParameterByItsOwnRule) {
  using enum NumericParameterType;
  GameNumericParameterModifiers modifiers;
  const struct {
    NumericParameterType Type;
    // The value before the row's changes. One object serves all rows, so a type that appears twice
    // starts where its earlier row stopped: the last row begins at 3, not at 0.
    float Default;
    std::vector<float> Changes;
    // Amounts, costs and the multiplier add up, as in 1 + 0.5 = 1.5. The maximum only goes down:
    // 1500 leaves 1000, then 12 holds against 40. For the absolute amount 5 and then 3 give 3, not
    // 8, and -3 ends at 0.
    float Result;
  } cases[] = {
      {StageSpinAmount, 0, {2, 2}, 4},
      {StageCurrencyCost, 0, {0.5f, -0.25f}, 0.25f},
      {MaxSpinAmount, 1000, {1500}, 1000},
      {MaxSpinAmount, 1000, {12, 40}, 12},
      {InGameCurrencyFromStageCompletionMultiplier, 1, {0.5f}, 1.5f},
      {CurrentStageAbsoluteSpinAmount, 0, {5, 3}, 3},
      {CurrentStageAbsoluteSpinAmount, 3, {-3}, 0},
  };
  for (const auto& [type, initial, changes, result] : cases) {
    SCOPED_TRACE(platform::ToString(type));
    EXPECT_EQ(modifiers.GetModifierValue(type), initial);
    for (const float change : changes) modifiers.ChangeModifierValue(type, change);
    // Exact comparison of floats works because every number in the table can be represented
    // exactly in binary.
    EXPECT_EQ(modifiers.GetModifierValue(type), result);
  }
  constexpr auto unknown = static_cast<NumericParameterType>(5);
  // Must neither throw nor make the type known: reading it afterwards still throws.
  modifiers.ChangeModifierValue(unknown, 1);
  EXPECT_THROW(modifiers.GetModifierValue(unknown), platform::ArgumentException);
  EXPECT_THROW(GameNumericParameterModifiers::GetDefaultValue(unknown), platform::ArgumentException);
}

}  // namespace

}  // namespace engine
