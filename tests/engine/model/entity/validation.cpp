// What the assertion tool says about records of content that describe entities.
#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/foundations/assert_exception.h"
#include "engine/model/assert_tool.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/description.h"
#include "tests/support/test_content.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;

// Runs records through the assertion tool and compares the message of the first failed check, so
// the expected texts also fix the order of the checks.
class EntityValidation : public testing::Test {
 protected:
  EntityValidation() {
    Container.Container().RegisterInstance<IGameMetadataController>(Content);
    // The constructor's body runs after all members are made, so the symbols already exist.
    // Lantern is given no hero here and serves as the generic entity.
    Squire->HeroPoolType = HeroType::Knight;
    Lancer->HeroPoolType = HeroType::Knight;
    Thief->HeroPoolType = HeroType::CrimeWorld;
  }

  // The message of the first failed check; empty when all is well.
  std::string FailureOf(const IGameIntegrityTestable& record, platform::Ptr<const platform::Object> source = nullptr) {
    try {
      // The source is the object that the record sits on; null means it stands alone.
      record.AssertSetupValidity(Tool, Container, source);
      return {};
    } catch (const AssertException& exception) {
      return exception.Message();
    }
  }

  TestContent Content;
  DefaultGameContainer Container;
  // Needs Content and Container to be declared above it. The entities below need Content in the
  // same way.
  AssertTool Tool{Content, Container};
  const Ref<TestSymbol> Lantern = Content.Add(Make<TestSymbol>("Lantern"));
  const Ref<TestSymbol> Squire = Content.Add(Make<TestSymbol>("Squire"));
  const Ref<TestSymbol> Lancer = Content.Add(Make<TestSymbol>("Lancer"));
  const Ref<TestSymbol> Thief = Content.Add(Make<TestSymbol>("Thief"));
  const Ref<TestRelic> Anvil = Content.Add(Make<TestRelic>("Anvil"));
};

TEST_F(EntityValidation, WantsGroupsOfKnownEntitiesOfOneHero) {
  const struct {
    // An ordered set, so that names appear in the message in the order given here: Squire before
    // Lancer.
    platform::OrderedSet<Guid> Members;
    platform::Ptr<const platform::Object> Source;
    std::string Expected;
  } cases[] = {
      {{}, Lantern, "(Lantern): Member IDs null or empty"},
      {{Guid::New()}, Lantern, "(Lantern): Invalid entity ID in group"},
      {{Lantern->Id, Anvil->Id}, Lantern, ""},
      {{Squire->Id, Lantern->Id, Lancer->Id}, Squire, ""},
      {{Squire->Id}, Anvil, ""},
      {{Squire->Id, Lantern->Id, Lancer->Id},
       Lantern,
       "entity is generic but contains hero specific entities\nKnight: Squire,Lancer"},
      {{Squire->Id, Thief->Id, Lancer->Id},
       Anvil,
       "the group contains Entities that belong to multiple heroes\nKnight: Squire,Lancer\nCrimeWorld: Thief"},
  };
  // A hero's symbol may own a group that mixes its hero with generic members: Squire, Lantern and
  // Lancer pass on Squire. The same group fails on the generic Lantern. On the relic Anvil, one
  // hero's members pass, but Knight and CrimeWorld together fail.
  for (const auto& [members, source, expected] : cases) {
    const EntityGroup group(Guid::New(), members);
    EXPECT_EQ(FailureOf(group, source), expected);
  }
}

// Adds no checks of its own, so the failures below come from what it inherits.
class RelicLevelUp final : public BaseOutsideOfSpinComponent {
 public:
  static void Describe(platform::Description<RelicLevelUp>& type) { type.Base<BaseOutsideOfSpinComponent>(); }
};

TEST_F(EntityValidation, WantsComponentsWhereTheyWork) {
  RelicLevelUp relicsOnly;
  relicsOnly.CompatibleWith = {EntityType::Relic};
  EXPECT_EQ(FailureOf(relicsOnly, Anvil), "");
  EXPECT_EQ(FailureOf(relicsOnly, Lantern), "[RelicLevelUp] can only be used on Relic");
  // Without a source there is no entity to compare with the list, and that has a message of its
  // own.
  EXPECT_EQ(FailureOf(relicsOnly), "component can only be placed on an entity");
  // Symbol now stands in the list, yet Lantern is still refused: the list itself is checked, not
  // just whether the source is in it.
  relicsOnly.CompatibleWith.Add(EntityType::Symbol);
  EXPECT_EQ(FailureOf(relicsOnly, Lantern), "[RelicLevelUp] CompatibleWith can't contain symbol");

  const ExcludeFromInGameShopComponent excluded;
  EXPECT_EQ(FailureOf(excluded, Lantern), "");
  EXPECT_EQ(FailureOf(excluded, Anvil), "ExcludeFromInGameShopComponent can only be placed on a symbol or an item");

  EXPECT_EQ(FailureOf(LockedContentComponent(), Lantern), "Integrity failed on null");

  const Guid unknown = Guid::New();
  IdentifierWildCardComponent wildCard;
  wildCard.EntitiesBlacklist = {Lantern->Id};
  EXPECT_EQ(FailureOf(wildCard), "");
  wildCard.EntitiesBlacklist.Add(unknown);
  EXPECT_EQ(FailureOf(wildCard), "can't find entity with id " + unknown.ToString());
  // The unknown id is now in both lists, and the message is about the group, so groups are checked
  // before entities.
  wildCard.GroupsBlacklist.Add(unknown);
  EXPECT_EQ(FailureOf(wildCard), "can't find group with id " + unknown.ToString());
}

// Gives the same group whatever the context, so the number of picked entities is known beforehand.
// Its own check does nothing, which leaves failures to the picker.
struct FixedGroup final : IEntityGroupProvider {
  explicit FixedGroup(std::initializer_list<Guid> members) : Group(Make<EntityGroup>(Guid(), members)) {}
  Ref<const EntityGroup> Group;
  Ref<const EntityGroup> Get(const IGameContext&) const override { return Group; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
};

TEST_F(EntityValidation, WantsPickersThatCanBeFilled) {
  const std::string prefix = "[EntityPickMetadataEditorProxy] PredeterminedEntitiesPositions must ";
  EntityPickMetadataEditorProxy picker;
  // Picking nothing is allowed as long as nothing else asks for more.
  picker.TotalPickAmount = 0;
  EXPECT_EQ(FailureOf(picker), "");
  // One upgraded entity out of 0 picked is too many.
  picker.AmountOfUpgraded = 1;
  EXPECT_EQ(FailureOf(picker), "AmountOfUpgraded <= TotalPickAmount");
  // Two ids against a total of 0. AmountOfUpgraded is still too high as well, so the ids are
  // checked first.
  picker.PredeterminedEntityIds = Make<FixedGroup>(std::initializer_list<Guid>{Squire->Id, Lancer->Id});
  EXPECT_EQ(FailureOf(picker), "PredeterminedEntityIds.Count <= TotalPickAmount");
  picker.TotalPickAmount = 2;
  EXPECT_EQ(FailureOf(picker), "");
  // One position for two ids: the sizes differ.
  picker.PredeterminedEntitiesPositions = {{0, Lancer->Id}};
  EXPECT_EQ(FailureOf(picker), prefix + "be the same size as PredeterminedEntityIds or set to null");
  // The sizes now agree at 2, and Thief exists in content, but it is not one of the predetermined
  // ids.
  picker.PredeterminedEntitiesPositions.Set(1, Thief->Id);
  EXPECT_EQ(FailureOf(picker), prefix + "contain only valid entity ids");
  // Overwrites Thief at position 1. Lancer at 0 and Squire at 1 is valid although the group lists
  // them the other way round.
  picker.PredeterminedEntitiesPositions.Set(1, Squire->Id);
  EXPECT_EQ(FailureOf(picker), "");
}

}  // namespace

}  // namespace engine
