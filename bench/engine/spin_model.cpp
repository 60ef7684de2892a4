// What every spin does, with twenty symbols on the board and five relics beside it. A fifth of them acts on whomever it
// meets.
#include <benchmark/benchmark.h>

#include "engine/model/board/board.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/meta_components.h"
#include "engine/module.h"
#include "platform/description.h"
#include "tests/support/test_content.h"
#include "tests/support/test_entity.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;

// Carries no data: its type alone tells MagnetSystem that the owner acts.
struct Magnet final : IGameComponent {
  static void Describe(platform::Description<Magnet>& type) { type.Base<IGameComponent>(); }
};

// Serves both as the lookup for systems and as the system found, so Get can return the object
// itself. For components other than Magnet it gives null and an empty phase mask.
struct MagnetSystem final : IGamePlaySystem, IGameSystemsController {
  // Sums the instance ids of all targets met, so that a missed or repeated meeting shows in the
  // total, except one with the target whose id is 0.
  std::int64_t Attracted = 0;

  platform::Ptr<IGamePlaySystem> Get(const IGameComponent& component) override {
    return platform::Is<Magnet>(component) ? this : nullptr;
  }
  PhaseMask GetPhases(const IGameComponent& component) override {
    return platform::Is<Magnet>(component) ? MaskOf(ComponentLifecycleType::Other) : 0;
  }
  void Execute(ComponentLifecycleType, IGameSpinContext& context, const IGameComponent&) override {
    Attracted += context.Target()->WrappedEntity().InstanceId;
  }
};

// The library creates one fixture object for each BENCHMARK_F and may run it several times with
// growing iteration counts, so state in the members outlives a single run.
class Spin : public benchmark::Fixture {
 protected:
  Spin() {
    RegisterTypes();
    platform::RegisterTypes<Magnet>();
    Services.Container().RegisterInstance<IGameSystemsController>(Magnets);
    // Both symbols are optional so that they can be built here, after the types have been
    // registered, and not before the constructor's body.
    Lantern.emplace("Lantern", Components<NonDuplicatableComponent, LockedContentComponent>());
    Iron.emplace("Iron", Components<NonDuplicatableComponent, Magnet, LockedContentComponent>());
    for (int i = 0; i < 25; ++i) {
      Inventory.push_back(Make<Symbol>());
      // Ids run from 0 to 24 and add up to 300, which the check in LetsAllMeet relies on.
      Inventory.back()->InstanceId = i;
    }
  }

  std::vector<Ref<IEntityDecorator>> FillBoard(Board& board) {
    std::vector<Ref<IEntityDecorator>> entities;
    entities.reserve(Inventory.size());
    for (const Ref<Symbol>& symbol : Inventory) {
      // The size is read before the entity is added, so entities 0, 5, 10, 15 and 20 become Iron.
      // Their ids add up to 50.
      const TestSymbol& metadata = entities.size() % 5 == 0 ? *Iron : *Lantern;
      entities.push_back(Make<TestEntity>(symbol, metadata, metadata.GetComponents(false)));
      // Here the new entity is already counted: on a board of 5 by 4, sizes 1 to 20 fill cells 0
      // to 19, and the last five entities become equipment.
      if (entities.size() <= board.Cells().size()) {
        board.SetEntityInCell(entities.back(), *board.Cells()[entities.size() - 1]);
      } else {
        board.AddEquipment(entities.back());
      }
    }
    return entities;
  }

  DefaultGameContainer Services;
  MagnetSystem Magnets;
  GameSpinContextProvider Contexts{Services};
  std::optional<TestSymbol> Lantern;
  std::optional<TestSymbol> Iron;
  std::vector<Ref<Symbol>> Inventory;
};

// Times a search that fails, since Iron has no such component. Adding up the results also keeps
// the calls from being optimised away.
BENCHMARK_F(Spin, LooksForAComponent)(benchmark::State& state) {
  const EntityGameComponentController& components = Iron->GetComponents(false);
  std::int64_t found = 0;
  for (auto _ : state) found += components.Has<BaseOutsideOfSpinComponent>(true);
  if (found != 0) state.SkipWithError("Found what is not there");
}

BENCHMARK_F(Spin, FillsABoard)(benchmark::State& state) {
  for (auto _ : state) {
    Board board({5, 4}, 1);
    FillBoard(board);
    // Id 24 belongs to the last piece of equipment, so finding it takes a search beyond the cells.
    if (!board.TryGetEntityWithInstanceId(24)) state.SkipWithError("The last relic is missing");
  }
}

BENCHMARK_F(Spin, LetsAllMeet)(benchmark::State& state) {
  Board board({5, 4}, 1);
  const std::vector<Ref<IEntityDecorator>> entities = FillBoard(board);
  // Clears what an earlier run of the same fixture has added, because the total is compared with
  // this run's iterations alone.
  Magnets.Attracted = 0;
  for (auto _ : state) {
    const IGameSpinContext& root = Contexts.CreateNew(nullptr, nullptr, nullptr, nullptr, board, nullptr, nullptr);
    for (const Ref<IEntityDecorator>& target : entities) {
      for (const Ref<IEntityDecorator>& source : entities) {
        // Of the 625 pairs in a round, only 5 times 24, or 120, get past this line and need a
        // context of their own.
        if (source == target || !source->Components().ActsIn(ComponentLifecycleType::Other, Magnets)) continue;
        source->TryActivate(ComponentLifecycleType::Other, root.CreateNewContext(source, target));
      }
    }
    // Reclaims the round's contexts only after the last meeting, since root and those created from
    // it are in use until then.
    Contexts.ReclaimAllContexts();
  }
  // Five magnets meet everyone but themselves.
  if (Magnets.Attracted != state.iterations() * (5 * 300 - 50)) state.SkipWithError("Someone was not met");
}

}  // namespace

}  // namespace engine
