/*
 * Checks an entity's counter, which refuses negative values, and the references that gather an
 * entity's components from content. References hold an entity id, an optional booster and an
 * upgrade flag, and resolve them against the content given to GetComponents. Changing any of the
 * three must show in the next call, while a list handed out earlier stays as it was.
 */
#include "engine/model/entity/entity.h"

#include "engine/foundations/signals.h"
#include "engine/model/context/game_context.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/json.h"
#include "tests/support/recorded_debug.h"
#include "tests/support/test_content.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;

TEST(BaseEntity, RefusesNegativeCounters) {
  Symbol symbol;
  symbol.SetCounter(5);
  // A negative value is ignored, not clamped: the counter stays at 5 and does not drop to 0.
  symbol.SetCounter(-1);
  EXPECT_EQ(symbol.Counter(), 5);
  symbol.SetCounter(0);
  EXPECT_EQ(symbol.Counter(), 0);

  Ref<Symbol> read;
  platform::ReadJson(R"({"InstanceId": {"Id": 3}, "Counter": -7, "InEffect": false})", read);
  // The saved -7 comes out as 0.
  EXPECT_EQ(read->ToString(), "InstanceId: Id: 3, Counter: 0, EntityId: 00000000-0000-0000-0000-000000000000");
  EXPECT_FALSE(read->InEffect);
}

class SymbolMetadataReferencesTest : public testing::Test {
 protected:
  // The components' classes.
  std::string ComponentsOf(const IEntityMetadataReferences& references) {
    // Names are joined in list order, so the comparisons cover order and repeats as well.
    std::string names;
    for (const auto& component : references.GetComponents(Content)) names += component->ToString() + " ";
    return names;
  }

  TestContent Content;
  // The first list is for the plain symbol, the second for the upgraded one. The second replaces
  // the first, which is why it repeats NonDuplicatableComponent.
  const Ref<TestSymbol> Lantern =
      Content.Add(Make<TestSymbol>("Lantern", Components<NonDuplicatableComponent>(),
                                   Components<NonDuplicatableComponent, ExcludeFromInGameShopComponent>()));
  const Guid Booster = Content.AddBooster(Components<IdentifierWildCardComponent>());
};

TEST_F(SymbolMetadataReferencesTest, HasTheComponentsOfItsUpgradeAndBooster) {
  const std::string plain = "NonDuplicatableComponent ";
  const std::string upgraded = plain + "ExcludeFromInGameShopComponent ";
  const std::string boost = "IdentifierWildCardComponent ";
  const struct {
    std::optional<Guid> Booster;
    bool IsUpgraded;
    std::string Expected;
  } cases[] = {
      {{}, false, plain},
      {{}, true, upgraded},
      {Booster, false, plain + boost},
      {Booster, true, upgraded + boost},
      {Guid::New(), true, upgraded},  // a booster that content no longer has
  };
  for (const auto& [booster, isUpgraded, expected] : cases) {
    // The booster's components follow the symbol's own. An unknown booster adds nothing and does
    // not throw.
    EXPECT_EQ(ComponentsOf(SymbolMetadataReferences(Lantern->Id, booster, isUpgraded)), expected);
  }
  // Lantern is a symbol, so its id finds no relic and the list is empty.
  EXPECT_EQ(ComponentsOf(RelicMetadataReferences(Lantern->Id)), "");
}

TEST_F(SymbolMetadataReferencesTest, NoticesEveryChange) {
  DefaultGameContainer services;
  RecordedDebug debug;
  GameSignalController signals(services, debug);
  const GameContext context(services, nullptr, nullptr, nullptr);

  SymbolMetadataReferences references;
  EXPECT_EQ(ComponentsOf(references), "");
  references.SetEntityId(Lantern->Id);
  EXPECT_EQ(ComponentsOf(references), "NonDuplicatableComponent ");
  references.Boost(Booster, context, signals);
  // Holds one plain and one booster component, 2 in all. The reference is kept across Upgrade to
  // look at the same list afterwards.
  const EntityGameComponentController& boosted = references.GetComponents(Content);
  references.Upgrade(context, signals);
  EXPECT_EQ(ComponentsOf(references),
            "NonDuplicatableComponent ExcludeFromInGameShopComponent IdentifierWildCardComponent ");
  // An entity in play may still use the earlier list, so that list must not change.
  EXPECT_EQ(boosted.Count(), 2u);
}

}  // namespace

}  // namespace engine
