// Which symbols a hero gains by finishing a stage or a world, and where the next such stage lies. So far none does: the
// key of a stage lacks the world, so a lock on one world's stage would be announced in every world.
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
  using Entities = std::vector<platform::Guid>;

  explicit VarnholdResourceQuery(const VarnholdResourceProvider& resourceProvider)
      : _resourceProvider(resourceProvider) {}
  virtual ~VarnholdResourceQuery() = default;

  // By type, rarity and name.
  Entities GetEntitiesThatUnlocksWhenFinishWorld(engine::HeroType heroType, std::int32_t worldIndex) const;
  Entities GetEntitiesThatUnlocksWhenFinishStage(engine::HeroType heroType, std::int32_t stageIndex) const;
  // After that one.
  std::optional<std::int32_t> GetNextStageUnlock(engine::HeroType heroType, std::int32_t stageNumber) const;

 protected:
  // A world's or a stage's number, with the hero who has to finish it.
  using Target = std::pair<engine::HeroType, std::int32_t>;

  virtual std::optional<Target> GetUnlockedWorld(const engine::SymbolEntityMetadata&) const { return std::nullopt; }
  virtual std::optional<Target> GetUnlockedStage(const engine::SymbolEntityMetadata&) const { return std::nullopt; }

 private:
  using Table = std::map<Target, Entities>;
  using TargetFunction = std::optional<Target> (VarnholdResourceQuery::*)(const engine::SymbolEntityMetadata&) const;

  // Made once, when it is first asked for.
  const Table& CacheAllIfNeeded(TargetFunction targetOf, std::optional<Table>& table) const;

  const VarnholdResourceProvider& _resourceProvider;
  mutable std::optional<Table> _unlockedAtWorldEntitiesCache;
  mutable std::optional<Table> _unlockedAtStageEntitiesCache;
};

}  // namespace client
