/*
 * Covers the list of components an entity carries: lookup by type, changes, per-entity states, and
 * running the components through a system. Lookups need their types registered, which happens at
 * namespace scope before the tests run. A controller built from a pointer to another starts with
 * the same components, and its changes do not reach the original. Execute hands components to the
 * system and also reaches those that were added during the run.
 */
#include "engine/model/entity/component_controller.h"

#include "engine/model/context/spin_context.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"
#include "tests/support/test_content.h"

namespace engine {

namespace {

using platform::Description;
using platform::Make;
using platform::Ref;

struct Bell : IGameComponent {
  static void Describe(Description<Bell>& type) { type.Base<IGameComponent>(); }
};
// Has two bases, so one object answers to lookups by Bell and by the interface.
struct HandBell final : Bell, IManuallyActivatedComponent {
  static void Describe(Description<HandBell>& type) { type.Base<Bell>().Base<IManuallyActivatedComponent>(); }
};
struct Merge final : IGameComponent {
  // The highest int, so sorting by execution order puts no component of a lower order behind it.
  int ExecutionOrder() const override { return std::numeric_limits<int>::max(); }
  static void Describe(Description<Merge>& type) { type.Base<IGameComponent>(); }
};
// Left out of the registration below so that a test can ask for a type the cache does not know.
struct Unregistered final : IGameComponent {
  static void Describe(Description<Unregistered>& type) { type.Base<IGameComponent>(); }
};
// The comma expression runs the registration during static initialization and then yields true for
// the constant.
const bool areRegistered = (platform::RegisterTypes<Bell, HandBell, Merge>(), true);

TEST(EntityGameComponentController, FindsComponentsByTypeAndByWhatTheyCanBeUsedAs) {
  const auto handBell = Make<HandBell>();
  // The null entry comes first on purpose: lookups and ForEach have to step over it.
  const EntityGameComponentController controller({nullptr, Make<Merge>(), handBell, Make<Bell>()});
  // True admits derived types, and the first match in list order wins: handBell stands before the
  // plain Bell. False wants the exact class, so handBell is passed over.
  EXPECT_EQ(controller.Get<Bell>(true).Get(), handBell.Get());
  EXPECT_NE(controller.Get<Bell>(false).Get(), handBell.Get());
  EXPECT_EQ(controller.Get<IManuallyActivatedComponent>(true).Get(), handBell.Get());
  // No object has the interface itself as its exact class, so false finds nothing.
  EXPECT_FALSE(controller.Has<IManuallyActivatedComponent>(false));
  EXPECT_FALSE(controller.Has<NonDuplicatableComponent>(true));
  EXPECT_EQ(controller.Get(handBell->Id).Get(), handBell.Get());
  int bells = 0;
  controller.ForEach<Bell>(true, [&bells](const Bell&) { ++bells; });
  EXPECT_EQ(bells, 2);
  // Throws even on an empty list, so the type is checked whether or not there is anything to
  // search.
  EXPECT_THROW(EntityGameComponentController().Has<Unregistered>(true), platform::ArgumentException);
}

TEST(GameComponentTypeCache, NumbersRegisteredTypes) {
  const int bell = GameComponentTypeCache::GetHashCodeForType(typeid(Bell));
  const int handBell = GameComponentTypeCache::GetHashCodeForType(typeid(HandBell));
  EXPECT_EQ(GameComponentTypeCache::GetTypeFromHashCode(bell), typeid(Bell));
  // The derived type goes first and its base second; swapped, the answer is false.
  EXPECT_TRUE(GameComponentTypeCache::IsTypeAssignableFrom(handBell, bell));
  EXPECT_FALSE(GameComponentTypeCache::IsTypeAssignableFrom(bell, handBell));
  // Zero and negative numbers belong to no type and throw instead of giving a default.
  EXPECT_THROW(GameComponentTypeCache::GetTypeFromHashCode(0), platform::ArgumentException);
  EXPECT_THROW(GameComponentTypeCache::GetTypeFromHashCode(-5), platform::ArgumentException);
}

TEST(EntityGameComponentController, ChangesItsOwnListOnly) {
  const auto first = Make<Bell>();
  const auto second = Make<Bell>();
  const EntityGameComponentController content({first, second});
  // Gives the components' addresses in list order, so comparisons are by identity and not by
  // content.
  const auto ids = [](const EntityGameComponentController& controller) {
    std::vector<const IGameComponent*> components;
    for (const auto& component : controller) components.push_back(component.Get());
    return components;
  };

  EntityGameComponentController played(&content);
  // Removal by type takes a single match, here the last of the two bells.
  played.Remove(typeid(Bell));
  EXPECT_THAT(ids(played), testing::ElementsAre(first.Get()));
  const auto merge = Make<Merge>();
  EXPECT_FALSE(played.Has<Merge>(true));
  // No component has this fresh id, so there is nothing to replace and merge is appended.
  played.Replace(platform::Guid::New(), merge);
  EXPECT_TRUE(played.Has<Merge>(true));
  played.Add(second);
  // The list is first, merge, second before sorting. Merge goes to the end, and the bells stay in
  // their order.
  played.OrderByExecutionOrder();
  EXPECT_THAT(ids(played), testing::ElementsAre(first.Get(), second.Get(), merge.Get()));
  // Gives merge, second, merge. The same component may stand in the list twice, and removing
  // second leaves both.
  played.Replace(first->Id, merge);
  played.Remove(*second);
  EXPECT_THAT(ids(played), testing::ElementsAre(merge.Get(), merge.Get()));
  EXPECT_THAT(ids(content), testing::ElementsAre(first.Get(), second.Get()));
}

TEST(EntityGameComponentController, RemembersStatesForOneEntity) {
  struct Strokes final : IComponentState {
    int Count = 0;
  };
  struct Other final : IComponentState {};
  const EntityGameComponentController content;
  EntityGameComponentController played(&content);
  // States are found by their type, and the reference leads to the stored object, so the 3 is
  // still there after Other has been created.
  played.GetOrCreateState<Strokes>().Count = 3;
  played.GetOrCreateState<Other>();
  EXPECT_EQ(played.GetOrCreateState<Strokes>().Count, 3);
  // A new controller on the same content starts afresh: states belong to the controller, not to
  // the content.
  EXPECT_EQ(EntityGameComponentController(&content).GetOrCreateState<Strokes>().Count, 0);
}

// A Bell component adds a Merge component to its entity. The Merge component removes itself when it runs.
struct BellSystem final : IGamePlaySystem, IGameSystemsController {
  explicit BellSystem(EntityGameComponentController& played) : Played(played) {}

  EntityGameComponentController& Played;
  std::vector<std::string> Executed;

  platform::Ptr<IGamePlaySystem> Get(const IGameComponent& component) override {
    return platform::Is<NonDuplicatableComponent>(component) ? nullptr : this;
  }
  PhaseMask GetPhases(const IGameComponent& component) override {
    // An empty mask means the component acts in no phase; this matches the null system that Get
    // gives for it.
    return platform::Is<NonDuplicatableComponent>(component) ? 0 : MaskOf(ComponentLifecycleType::OnCreated);
  }
  void Execute(ComponentLifecycleType, IGameSpinContext& context, const IGameComponent& component) override {
    // Changes the very list that is being run, which Execute has to withstand.
    if (platform::Is<Bell>(component)) Played.Add(Make<Merge>());
    if (platform::Is<Merge>(component)) Played.Remove(component);
    Executed.push_back(component.ToString());
    // While a component runs, the context must name that same object as the active one.
    EXPECT_EQ(context.ActiveComponent().Get(), &component);
  }
};

TEST(EntityGameComponentController, RunsComponentsThatAreAddedOnTheWay) {
  const EntityGameComponentController content({nullptr, Make<NonDuplicatableComponent>()});
  EntityGameComponentController played(&content);
  BellSystem system(played);
  DefaultGameContainer services;
  GameSpinContextProvider contexts(services);

  // Neither the null entry nor the component with an empty mask acts in this phase.
  EXPECT_FALSE(played.ActsIn(ComponentLifecycleType::OnCreated, system));
  played.Add(Make<Bell>());
  EXPECT_TRUE(played.ActsIn(ComponentLifecycleType::OnCreated, system));
  EXPECT_FALSE(played.ActsIn(ComponentLifecycleType::Other, system));
  played.Execute(ComponentLifecycleType::OnCreated,
                 contexts.CreateNew(nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr), system);
  EXPECT_THAT(system.Executed, testing::ElementsAre("Bell", "Merge"));
  // The null entry counts too: null, NonDuplicatableComponent and Bell remain after Merge has
  // removed itself.
  EXPECT_EQ(played.Count(), 3u);
}

}  // namespace

}  // namespace engine
