/*
 * Checks which conditions make the assert tool fail and the exact text of each failure. A failed
 * check throws an AssertException, which FailureOf turns into its message, so that an empty string
 * means success. The records used are tiny: one symbol that judges itself by AppearsInPicker and a
 * content that knows only this symbol. The last tests cover the texts of the exceptions themselves
 * and the search through nested objects for logic that runs in the wrong state.
 */
#include "engine/model/assert_tool.h"

#include "engine/foundations/assert_exception.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"
#include "tests/support/empty_content.h"

namespace engine {

namespace {

using platform::Description;
using platform::Guid;
using platform::Make;
using platform::Ref;
using Context = IAssertTool::Context;

// A record that passes its own check until a test sets AppearsInPicker to false. Its name is fixed
// because the expected messages contain it.
struct SymbolRecord final : IEntityMetadata {
  explicit SymbolRecord(EntityType type = EntityType::Symbol) : _type(type) {
    Id = Guid::New();
    Name = "Lantern";
  }
  EntityType Type() const override { return _type; }
  const EntityGameComponentController& GetComponents(bool isUpgraded) const override {
    return isUpgraded ? Upgraded : Plain;
  }
  void AssertSetupValidity(IAssertTool& assert, IGameContainer&, Context source) const override {
    assert.IsTrue(AppearsInPicker, "AppearsInPicker", source);
  }
  EntityGameComponentController Plain{{Make<IdentifierWildCardComponent>()}};
  // Starts out empty, so a symbol has the wild card component only in its plain form until a test
  // adds it here as well.
  EntityGameComponentController Upgraded;

 private:
  EntityType _type;
};

struct Content final : EmptyContent {
  platform::Ptr<const IEntityMetadata> GetAnyEntityById(const Guid& id) const override {
    // Every other id is unknown, which is what makes ValidateEntityId fail for a new Guid.
    return id == Symbol.Id ? &Symbol : nullptr;
  }
  SymbolRecord Symbol;
};

class AssertToolTest : public testing::Test {
 protected:
  // The message of the failure; empty when there was none.
  template <class Check>
  std::string FailureOf(Check check) {
    // Other exceptions are not caught: they end the test instead of passing for a failed check.
    try {
      check(static_cast<IAssertTool&>(Tool));
      return {};
    } catch (const AssertException& exception) {
      return exception.Message();
    }
  }

  // Container and Loaded must be declared before Tool, which is constructed from them.
  DefaultGameContainer Container;
  Content Loaded;
  AssertTool Tool{Loaded, Container};
  SymbolRecord& Symbol = Loaded.Symbol;
};

TEST_F(AssertToolTest, FailsWithMessagesThatNameTheRecord) {
  const std::vector<int> none;
  const std::vector<int> one{1};
  const Ref<SymbolRecord> absent;
  // Messages are compared whole. IsNotNullOrEmpty and ValidateEntityId put the record's name in
  // front, as in "(Lantern): ", or "(): " without a record. The other checks here give the bare
  // text.
  const struct {
    std::string Message;
    std::function<void(IAssertTool&)> Check;
  } cases[] = {
      {"", [&](IAssertTool& assert) { assert.IsNullOrEmpty(none, "empty", Symbol); }},
      {"empty", [&](IAssertTool& assert) { assert.IsNullOrEmpty(one, "empty", Symbol); }},
      {"", [&](IAssertTool& assert) { assert.IsNotNullOrEmpty(one, "filled", Symbol); }},
      {"(Lantern): filled", [&](IAssertTool& assert) { assert.IsNotNullOrEmpty(none, "filled", Symbol); }},
      {"(): filled", [&](IAssertTool& assert) { assert.IsNotNullOrEmpty(none, "filled", nullptr); }},
      {"Value", [&](IAssertTool& assert) { assert.IsNotNull(absent, "Value", Symbol); }},
      {"", [&](IAssertTool& assert) { assert.IsNull(absent, "Value", Symbol); }},
      {"Price > 0", [&](IAssertTool& assert) { assert.IsFalse(true, "Price > 0", Symbol); }},
      {"", [&](IAssertTool& assert) { assert.ValidateEntityId(Symbol.Id, "no entity", Symbol); }},
      {"(Lantern): no entity", [&](IAssertTool& assert) { assert.ValidateEntityId(Guid::New(), "no entity", Symbol); }},
  };
  for (const auto& [message, check] : cases) EXPECT_EQ(FailureOf(check), message);
}

TEST_F(AssertToolTest, LetsRecordsCheckThemselves) {
  const auto failureOf = [&](const auto& records, bool allowNulls) {
    return FailureOf([&](IAssertTool& assert) { assert.AssertIntegrity(records, Symbol, allowNulls); });
  };
  std::vector<Ref<SymbolRecord>> records{Make<SymbolRecord>(), nullptr};
  EXPECT_EQ(failureOf(records, true), "");
  EXPECT_EQ(failureOf(records, false), "Integrity failed on null");
  // The null in second place is still there, but the message is now that of the first record: the
  // check goes in order and stops at the first failure.
  records[0]->AppearsInPicker = false;
  EXPECT_EQ(failureOf(records, false), "AppearsInPicker");
  std::array<SymbolRecord, 2> values;
  // Only the second value is broken, so the check has to go past the first.
  values[1].AppearsInPicker = false;
  EXPECT_EQ(failureOf(values, false), "AppearsInPicker");
  EXPECT_EQ(failureOf(records[0], false), "AppearsInPicker");
}

TEST_F(AssertToolTest, WantsComponentsAlsoInUpgradedSymbols) {
  const auto failureOf = [&](platform::Ptr<const IEntityMetadata> entity) {
    return FailureOf([&](IAssertTool& assert) { assert.HasComponent<IdentifierWildCardComponent>(entity, nullptr); });
  };
  const std::string missing = "has no component of type engine::IdentifierWildCardComponent";
  // The plain form has the component and the upgraded one lacks it, which is enough to fail.
  EXPECT_EQ(failureOf(Symbol), "(): Entity Lantern " + missing);
  // A missing entity counts as one without the component. Its name is empty, hence the two spaces.
  EXPECT_EQ(failureOf(nullptr), "(): Entity  " + missing);
  // This record has the same two sets of components, but for a relic the upgraded one is not asked
  // for.
  EXPECT_EQ(failureOf(SymbolRecord(EntityType::Relic)), "");
  Symbol.Upgraded.Add(Make<IdentifierWildCardComponent>());
  EXPECT_EQ(failureOf(Symbol), "");
}

TEST_F(AssertToolTest, ReportsAllBrokenRulesOfAValidatorTogether) {
  const std::vector<ValidationFailure> failures{{"Brackets", "must not be empty"}, {"Duration", "must be above 0"}};
  const auto failureOf = [&](std::span<const ValidationFailure> found) {
    return FailureOf(
        [&](IAssertTool& assert) { ValidateAndThrowAsAssertionException(found, assert, "TournamentConfig"); });
  };
  EXPECT_EQ(failureOf({}), "");
  // The failures are joined by line breaks alone. The space before Brackets belongs to the
  // heading, so the second line has none.
  EXPECT_EQ(failureOf(failures),
            "(): [TournamentConfig] is not valid:\n Brackets: must not be empty\nDuration: must be above 0");
}

TEST(AssertException, NamesItsRecord) {
  const SymbolRecord symbol;
  AssertException exception("Value", symbol);
  // Without an identifier of its own, the exception uses the record's name twice. Only the start
  // is compared, since the stack trace varies.
  EXPECT_THAT(exception.ToString(), testing::StartsWith("Source: Lantern - Lantern\n\rValue\nStackTrace:\n "));
  exception.Identifier = "17";
  EXPECT_THAT(exception.ToString(), testing::StartsWith("Source: Lantern - 17\n\r"));
  EXPECT_THAT(AssertException("Value", nullptr).ToString(), testing::StartsWith("Source:  - \n\rValue\n"));
}

TEST(AggregatedAssertException, HasALineForEachRecord) {
  const AggregatedAssertException exception({{"Lantern", {"no value", "no rarity"}}, {"Game Config", {"no quests"}}});
  // Messages of the same record are joined by a line break and a comma, different records by a
  // line break alone.
  EXPECT_EQ(exception.Message(), "Lantern: no value\n, no rarity\nGame Config: no quests");
}

struct MultiplyCell final : platform::Object {
  static void Describe(Description<MultiplyCell>& type) {
    type.Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
  }
};
// Has no tag of its own. It only adds a step between a modifier and the constrained action.
struct ForEveryCell final : platform::Object {
  Ref<platform::Object> Action = Make<MultiplyCell>();
  static void Describe(Description<ForEveryCell>& type) { type.Member<&ForEveryCell::Action>("Action"); }
};
// The state is tagged on this base, so the derived types have it only through Base<Modifier>() in
// their descriptions.
template <GameLogicStateType State>
struct Modifier : platform::Object {
  ForEveryCell Repeated;
  static void Describe(Description<Modifier>& type) {
    // The word template is needed because the type that Tagged returns depends on the template
    // parameter.
    type.Tagged(LogicStateAttribute{State}).template Member<&Modifier::Repeated>("Repeated");
  }
};
struct OnSpinModifier final : Modifier<GameLogicStateType::MidSpin> {
  static void Describe(Description<OnSpinModifier>& type) { type.Base<Modifier>(); }
};
struct OnPickModifier final : Modifier<GameLogicStateType::OutOfSpin> {
  static void Describe(Description<OnPickModifier>& type) { type.Base<Modifier>(); }
};

TEST_F(AssertToolTest, FindsLogicThatRunsAtTheWrongTime) {
  platform::RegisterTypes<MultiplyCell, OnSpinModifier, OnPickModifier>();
  const auto failureOf = [&](const platform::Object& target) {
    return FailureOf([&](IAssertTool& assert) { AssertLogicConstraints(assert, target); });
  };
  // Without a state above it, the constraint has nothing to contradict.
  EXPECT_EQ(failureOf(MultiplyCell()), "");
  EXPECT_EQ(failureOf(OnSpinModifier()), "");
  // OutOfSpin contradicts the MidSpin that the innermost action demands. The message gives the
  // path from the outermost object down to it, through a member held by value and one held by
  // reference.
  EXPECT_EQ(failureOf(OnPickModifier()),
            "Invalid logic constraint (MidSpin) and logic state (OnPickModifier -> ForEveryCell -> MultiplyCell)");
}

}  // namespace

}  // namespace engine
