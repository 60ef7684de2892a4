// Finds the symbols that a hero unlocks by finishing a stage or a world, and the next such stage. So far there are
// none: the key for a stage doesn't contain the world, so a symbol that one world's stage unlocks would be announced in
// all worlds.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "platform/core/guid.h"

namespace engine {
class SymbolEntityMetadata;
enum class HeroType : std::int32_t;
}  // namespace engine

namespace client {

class VarnholdResourceProvider;

class VarnholdResourceQuery {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };

  using Entities = std::vector<platform::Guid>;

  explicit VarnholdResourceQuery(const Needs& needs) : _needs(needs) {}
  virtual ~VarnholdResourceQuery() = default;

  // Sorted by type, rarity and name.
  Entities GetEntitiesThatUnlocksWhenFinishWorld(engine::HeroType heroType, std::int32_t worldIndex) const;
  Entities GetEntitiesThatUnlocksWhenFinishStage(engine::HeroType heroType, std::int32_t stageIndex) const;
  // The first such stage after `stageNumber`.
  std::optional<std::int32_t> GetNextStageUnlock(engine::HeroType heroType, std::int32_t stageNumber) const;

 protected:
  // The number of a world or a stage, and the hero that has to finish it.
  using Target = std::pair<engine::HeroType, std::int32_t>;

  virtual std::optional<Target> GetUnlockedWorld(const engine::SymbolEntityMetadata&) const { return std::nullopt; }
  virtual std::optional<Target> GetUnlockedStage(const engine::SymbolEntityMetadata&) const { return std::nullopt; }

 private:
  using Table = std::map<Target, Entities>;
  using TargetFunction = std::optional<Target> (VarnholdResourceQuery::*)(const engine::SymbolEntityMetadata&) const;

  // The table is made when it is first needed.
  const Table& CacheAllIfNeeded(TargetFunction targetOf, std::optional<Table>& table) const;

  const Needs _needs;
  mutable std::optional<Table> _unlockedAtWorldEntitiesCache;
  mutable std::optional<Table> _unlockedAtStageEntitiesCache;
};

}  // namespace client
