/*
 * Checks how a row of symbols merges into one result. MergeBench builds a one-row board from a
 * string and reads it back as a string after the spin, so a case is a pair of pictures and a total
 * gain. Its merge component and metadata stay open to change until the spin, which lets tests add
 * components, limits or listeners first. The later tests cover the order of events during a merge,
 * a member lost halfway, a result that is used up, and reading from JSON.
 */
#include "engine/logic/systems/merge/merge.h"

#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/systems/listeners/board_listeners.h"
#include "platform/core/description.h"
#include "platform/core/json.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;
using testing::ElementsAre;
using enum ComponentLifecycleType;

// Three of `a`, worth 1, merge into an `r`, worth 100; a `w` is wild and counts for two.
struct MergeBench : SpinBench {
  explicit MergeBench(std::string_view row) : SpinBench({static_cast<std::int32_t>(row.size()), 1}) {
    Merge->MergeToProvider = Make<ConstantEntityProvider>(Result.Id);
    const auto wild = Make<WildSymbolMergableComponent>();
    wild->MergeSize = Constant(2);
    Place({row}, {{'a', Member}, {'w', DefineSymbol(0, {wild})}});
  }

  std::string Row() {
    std::string row;
    for (const Cell* const cell : Board().Cells()) {
      row += !cell->Entity                         ? '.'
             : cell->Entity->TypeId() == Member.Id ? 'a'
             : cell->Entity->TypeId() == Result.Id ? 'r'
                                                   : 'w';
    }
    return row;
  }

  // Fields are initialised in the order of their declaration, and Member's definition takes Merge,
  // so Merge has to stand before it.
  Ref<MergeComponent> Merge = Make<MergeComponent>();
  SymbolEntityMetadata& Member = DefineSymbol(1, {Merge});
  SymbolEntityMetadata& Result = DefineSymbol(100);
};

TEST(Merge, ReplacesASeriesByItsResult) {
  const struct {
    std::string_view Before;
    std::int32_t Amount;
    bool RequiresAdjacency;
    bool AllowsWild;
    std::string_view After;
    std::int64_t Gain;
  } cases[] = {
      {"aaa", 3, true, true, "r..", 103},    {"aaaa", 3, true, true, "r..a", 104}, {"aa.a", 3, true, true, "aa.a", 3},
      {"aa.a", 3, false, true, "r...", 103}, {".a", 1, true, true, ".r", 101},     {"wa", 3, true, true, ".r", 101},
      {"wa", 3, true, false, "wa", 1},       {"aaa", 0, true, true, "aaa", 3},
  };
  for (const auto& test : cases) {
    MergeBench bench(test.Before);
    bench.Merge->MergeAmount = Constant(test.Amount);
    bench.Merge->RequiresAdjacency = test.RequiresAdjacency;
    bench.Merge->AllowWildSymbols = Constant(test.AllowsWild);
    EXPECT_EQ(bench.Spin(), test.Gain) << test.Before;
    EXPECT_EQ(bench.Row(), test.After) << test.Before;
  }
}

TEST(Merge, MembersActAndAreAnnouncedBeforeTheyGo) {
  MergeBench bench("aaa");
  std::string story;
  const auto notes = [&](char what) { return Does([&story, what](IGameSpinContext&) { story += what; }); };
  for (const auto& [phase, what] : {std::pair{Self, 's'}, {OnMerged, 'm'}, {OnDestroyed, '!'}}) {
    bench.Member.Components->Add(In(phase, notes(what)));
  }
  bench.Result.Components->Add(In(OnCreated, notes('r')));
  const auto merged = Make<EntitiesMergedListenerComponent>();
  merged->ToPerform = notes('M');
  const auto destroyed = Make<EntityDestroyedListenerComponent>();
  destroyed->ToPerformOnDestroyer = notes('D');
  bench.Equip(bench.DefineRelic({merged, destroyed}));

  bench.Spin();

  // All members act first, the merge is announced once, each member runs its OnMerged part, the
  // three destructions are heard, and the result is created last. No `!` appears, so a merge
  // doesn't run the members' own OnDestroyed parts.
  EXPECT_EQ(story, "sssMmmmDDDr");
  const auto events = bench.EventsOf<ComponentActivatedEvent>();
  // Other components send events of this kind too, so the one from the merge is found by its
  // component id.
  const auto event = std::ranges::find(events, bench.Merge->Id, [](auto event) { return event->ComponentId; });
  ASSERT_NE(event, events.end());
  EXPECT_THAT(*(*event)->TargetInstanceIds(), ElementsAre(1, 2, 3));
}

TEST(Merge, AMemberThatIsDestroyedOnTheWayLeavesOnce) {
  MergeBench bench("aaa");
  const auto spoiler = Make<EntitiesMergedListenerComponent>();
  // The target is destroyed while the merge is under way. The merge must not destroy it a second
  // time, hence exactly three events, and the result still arrives.
  spoiler->ToPerform = Does([](IGameSpinContext& context) { context.Logic().Destroy(context, context.Target()); });
  bench.Equip(spoiler);

  bench.Spin();

  EXPECT_EQ(bench.EventsOf<EntityDestroyedEvent>().size(), 3u);
  EXPECT_EQ(bench.Row(), "r..");
}

TEST(Merge, DoesNotMakeWhatTheRunHasUsedUp) {
  MergeBench bench("aaa");
  bench.Result.Components->Add(Make<OnePerGameComponent>());
  // The result is marked as used up by hand. The members must then stay, rather than be spent with
  // nothing in return.
  bench.Game->PickerGameData.ConsumedEntityIds = {bench.Result.Id};
  bench.Spin();
  EXPECT_EQ(bench.Row(), "aaa");
}

TEST(Merge, ReadsTheOlderFormOfItsResult) {
  SpinBench bench({1, 1});
  const platform::Guid id = platform::Guid::New();
  Ref<MergeComponent> merge;
  // The older form holds a bare id under its own key, and reading turns it into a provider that
  // returns that id. The assertion stops the test before a merge that could not be read is
  // dereferenced.
  ASSERT_TRUE(platform::ReadJson(R"({"_toMergeTo": ")" + id.ToString() + R"("})", merge).empty());
  EXPECT_EQ(merge->MergeToProvider->Get(bench.Context()), id);
}

}  // namespace

}  // namespace engine
