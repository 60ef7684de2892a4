/*
 * Checks values that depend on the entity asking for them: groups that let wildcard symbols in,
 * and numbers or entities read from a relic's parameters. Entities are put on a SpinBench, and the
 * provider under test is asked with one of them as the source. The relic providers look up the
 * parameter by its id and choose an option by the level in the player's data. They are also run
 * through their setup checks, with RecordedChecks collecting the failures.
 */
#include "engine/logic/nodes/values/groups.h"

#include "engine/logic/nodes/values/relic_values.h"
#include "engine/model/entity/meta_components.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A wildcard belongs to a group only from the point of view of a symbol that asks. It stays out if
// the group ignores wildcards, if the wildcard's component blacklists the group or the asking
// type, or if the source is a relic or absent.
TEST(Groups, TakeInWildcardsForSymbolsThatAsk) {
  SpinBench bench({3, 1});
  const auto exceptions = Make<IdentifierWildCardComponent>();
  const auto& wildcard = bench.DefineSymbol(1, {exceptions});
  const Symbol& asker = bench.Place({0, 0}, 1);
  const Symbol& shunned = bench.Place({1, 0}, 1);
  bench.Place({2, 0}, wildcard);
  const Relic& relic = bench.Equip(bench.DefineRelic());
  // Each group holds only the asker's type, so a second member can only be the wildcard.
  const auto defineGroup = [&] {
    bench.Content.EntityGroups.push_back(
        Make<EntityGroup>(platform::Guid::New(), platform::OrderedSet{asker.TypeId()}));
    return Make<ConstantEntityGroupProvider>(bench.Content.EntityGroups.back()->Id);
  };
  const auto open = defineGroup(), closed = defineGroup(), strict = defineGroup();
  strict->IgnoreWildcardSymbols = true;
  // The wildcard's type was defined with this same component object, so blacklist entries added
  // now still take effect.
  exceptions->GroupsBlacklist.Add(closed->GroupId);
  exceptions->EntitiesBlacklist.Add(shunned.TypeId());
  const auto joined = Make<FlatEntityGroupOfGroups>();
  joined->EntityGroups = {closed, strict};

  // Contains and Get have to agree about the wildcard, and the listing that ignores wildcards has
  // to keep just the one real member, whoever asks.
  const auto seesWildcard = [&](const BaseEntity& source, const IEntityGroupProvider& group) {
    const IGameSpinContext& context = bench.ContextOf(bench.InPlay(source));
    EXPECT_TRUE(group.Contains(context, asker.TypeId()));
    EXPECT_EQ(group.Contains(context, wildcard.Id), group.Get(context)->Contains(wildcard.Id));
    EXPECT_EQ(group.GetIgnoringWildcards(context)->GetAllEntityIds().Count(), 1);
    return group.Contains(context, wildcard.Id);
  };
  EXPECT_TRUE(seesWildcard(asker, *open));
  // Neither part lets the wildcard in by itself, one through the blacklist and the other through
  // its own flag, but these limits don't carry over to the joined group.
  EXPECT_TRUE(seesWildcard(asker, *joined));
  EXPECT_FALSE(seesWildcard(asker, *closed));
  EXPECT_FALSE(seesWildcard(asker, *strict));
  EXPECT_FALSE(seesWildcard(shunned, *open));
  EXPECT_FALSE(seesWildcard(relic, *open));
  EXPECT_FALSE(open->Contains(bench.Context(), wildcard.Id));
}

// The level is an index into Options, and a level past the end uses the last option: 0 gives 3, 1
// gives 5, and 9 gives 5 as well. It is read from the player's data at each call, so changing it
// needs no new provider.
TEST(RelicValues, FollowThePlayersLevelOfTheRelic) {
  SpinBench bench({1, 1});
  const auto coins = Make<IntRelicParameter>();
  coins->Id = "Coins";
  coins->Options = {3, 5};
  RelicEntityMetadata& type = bench.DefineRelic();
  type.RelicParameters = {coins};
  const Relic& relic = bench.Equip(type);
  bench.Place({0, 0}, 1);
  IntRelicValueProvider value;
  value.EquipmentParameterId = "Coins";
  for (const auto& [level, expected] : {std::pair{0, 3}, {1, 5}, {9, 5}}) {
    bench.Player.RelicData.Relics.At(type.Id).Level = level;
    EXPECT_EQ(value.Get(bench.ContextOf(bench.InPlay(relic))), expected);
  }
  // A source that isn't a relic gives 0 and a log message, while a parameter of another type or a
  // relic the player doesn't own throws.
  EXPECT_EQ(value.Get(bench.ContextOf(bench.At({0, 0}))), 0);
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("is not a relic entity")));

  FloatRelicValueProvider mistyped;
  mistyped.EquipmentParameterId = "Coins";
  EXPECT_THROW(mistyped.Get(bench.ContextOf(bench.InPlay(relic))), platform::Exception);
  // The relic is still equipped on the bench, so what fails here is the lookup in the player's
  // data.
  bench.Player.RelicData.Relics.Clear();
  EXPECT_THAT([&] { value.Get(bench.ContextOf(bench.InPlay(relic))); },
              testing::ThrowsMessage<platform::Exception>(HasSubstr("doesn't own")));
  // The first check passes without a record, so the two failures belong to the mistyped provider
  // and to the one that has no holder.
  RecordedChecks checks(bench.Services);
  value.AssertSetupValidity(checks, bench.Services, type);
  mistyped.AssertSetupValidity(checks, bench.Services, type);
  value.AssertSetupValidity(checks, bench.Services, nullptr);
  EXPECT_THAT(checks.Failures, ElementsAre("Type of EquipmentParameter with Id: Coins is not of type float",
                                           "IntRelicValueProvider placed on a non equipment entity"));
}

// At level 1 the provider gives the second option of Gift. Kin holds a group id rather than an
// entity id, and the setup check has to tell these two parameter types apart.
TEST(RelicValues, NameAnEntityButDoNotTakeAGroupForOne) {
  SpinBench bench({1, 1});
  const auto gift = Make<EntityGuidRelicParameter>();
  gift->Id = "Gift";
  gift->Options = {bench.DefineSymbol(1).Id, bench.DefineSymbol(2).Id};
  const auto kin = Make<EntityGroupGuidRelicParameter>();
  kin->Id = "Kin";
  RelicEntityMetadata& type = bench.DefineRelic();
  type.RelicParameters = {kin, gift};
  const Relic& relic = bench.Equip(type);
  bench.Player.RelicData.Relics.At(type.Id).Level = 1;

  RelicEntityProvider entity;
  RecordedChecks checks(bench.Services);
  entity.EquipmentParameterId = "Gift";
  EXPECT_EQ(entity.Get(bench.ContextOf(bench.InPlay(relic))), gift->Options[1]);
  entity.AssertSetupValidity(checks, bench.Services, type);
  entity.EquipmentParameterId = "Kin";
  entity.AssertSetupValidity(checks, bench.Services, type);
  // A single failure also proves that the check with Gift passed.
  EXPECT_THAT(checks.Failures, ElementsAre("Parameter is not equipmentParameter"));
}

}  // namespace

}  // namespace engine
