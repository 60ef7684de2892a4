/*
 * Checks how a symbol orders its components, how upgrades change that list, and which mistakes its
 * integrity check reports. The helpers make components with fresh ids and wrap them into upgrades
 * that add a component or replace one. Prepare has to run before the components are read in order,
 * and GetComponents then gives the list with or without the upgrades.
 */
#include "engine/config/entities/symbol_metadata.h"

#include "engine/logic/systems/merge/merge.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/lockers/content_locker.h"
#include "engine/model/primitives/constant_providers.h"
#include "tests/support/game_bench.h"
#include "tests/support/recorded_checks.h"

namespace engine {
namespace {

using platform::Make;
using Component = platform::Ref<const IGameComponent>;
using Upgrade = platform::Ref<const IUpgradedSymbolComponentWrapper>;

template <class Kind = NonDuplicatableComponent>
Component NewComponent() {
  const auto component = Make<Kind>();
  // The id is set here because the component is handed out as const.
  component->Id = platform::Guid::New();
  return component;
}

Component NewLock() {
  const auto lock = Make<LockedContentComponent>();
  lock->Id = platform::Guid::New();
  lock->LockConditions = UnlockedContentLocker::Instance();
  return lock;
}

Upgrade Adds(Component component) {
  const auto upgrade = Make<AdditiveUpgradeSymbolComponent>();
  upgrade->Component = component;
  return upgrade;
}

// Only the id of the replaced component is kept, so an upgrade can name one that the symbol does
// not have.
Upgrade Replaces(Component replaced, Component component) {
  const auto upgrade = Make<ReplacingUpgradeSymbolComponent>();
  upgrade->ReplacementComponentId = replaced->Id;
  upgrade->Component = component;
  return upgrade;
}

TEST(SymbolMetadata, ComponentsAreOrderedBeforeUpgradesApplyAndNotAfter) {
  // Merging runs last.
  const Component late = NewComponent<MergeComponent>(), better = NewComponent<MergeComponent>();
  const Component early = NewComponent(), added = NewComponent();
  SymbolEntityMetadata symbol;
  // Added in the wrong order on purpose, so that Prepare has something to sort.
  symbol.Components->Add(late);
  symbol.Components->Add(early);
  symbol.Upgrades = {Adds(added), Replaces(early, better)};
  symbol.Prepare();
  EXPECT_THAT(symbol.GetComponents(false).Components(), testing::ElementsAre(early, late));
  // The replacement takes the place of the early component, and the added one goes to the end.
  // Sorting again would move both merging components behind the added one.
  EXPECT_THAT(symbol.GetComponents(true).Components(), testing::ElementsAre(better, late, added));
}

TEST(SymbolMetadata, SaysWhatIsWrongWithComponentsAndUpgrades) {
  GameBench bench;
  const Component plain = NewComponent(), other = NewComponent();
  const Component lock = NewLock(), otherLock = NewLock();
  // Each row gives a symbol's components, its upgrades and a part of the message expected. The
  // components are shared between rows, which is fine for their ids because each row builds a new
  // symbol.
  const struct {
    std::vector<Component> Components;
    std::vector<Upgrade> Upgrades;
    const char* Message;
  } cases[] = {
      {{plain, other, plain}, {}, "is not unique"},
      {{lock, otherLock}, {}, "Only one LockedContentComponent"},
      {{nullptr, plain}, {}, "contains null component"},
      {{}, {Adds(nullptr)}, "Integrity failed on null"},
      {{}, {Adds(plain), Adds(plain)}, "Duplicate upgrade Component id"},
      {{plain}, {Adds(plain)}, "has the same id as another component"},
      {{plain}, {Replaces(plain, lock)}, "that is not a locked content component"},
      {{lock}, {Adds(otherLock)}, "please use a replacement upgrade instead"},
      {{}, {Replaces(plain, other)}, "that is not in the original components list"},
  };
  for (const auto& [components, upgrades, message] : cases) {
    SymbolEntityMetadata symbol;
    // A symbol without a value fails as well, and that could hide the failure that the row is
    // about.
    symbol.Value = Constant(1);
    for (const Component& component : components) symbol.Components->Add(component);
    symbol.Upgrades = upgrades;
    EXPECT_THAT(FirstFailureOf(symbol, bench.Services), testing::HasSubstr(message));
  }
}

}  // namespace
}  // namespace engine
