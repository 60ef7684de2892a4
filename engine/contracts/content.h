// The loaded content, as the data model uses it. Records are constant and live as long as the registry, so other code
// refers to them without owning them.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/identifiable.h"
#include "platform/core/ref.h"

namespace engine {

class EntityGameComponentController;
class EntityGroup;
class IEntityBoosterMetadata;
class IWorldMetadata;
enum class EntityType : std::int32_t;
enum class HeroType : std::int32_t;
enum class RarityType : std::int32_t;

// The description of a symbol or a relic in content. All instances in all runs refer to it by its id.
class IEntityMetadata : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::string Name;
  RarityType Rarity{};
  bool AppearsInPicker = true;
  // If false, changes of counters and luck by the entity grow with the spin's stake.
  bool ShouldIgnoreSpinMultiplier = false;

  virtual EntityType Type() const = 0;
  virtual const EntityGameComponentController& GetComponents(bool isUpgraded) const = 0;

  std::string ToString() const override { return Name; }
};

// An entity that the player can pick during a run, which is a symbol.
class IInGameEntityMetadata : public IEntityMetadata {
 public:
  // The hero to whom the symbol belongs; absent if it is for all heroes.
  std::optional<HeroType> HeroPoolType;
};

// Lookups return nothing if content has no such record. None of these functions throws.
class IGameMetadataController {
 public:
  virtual ~IGameMetadataController() = default;

  virtual platform::Ptr<const IEntityMetadata> GetAnyEntityById(const platform::Guid& id) const = 0;
  virtual platform::Ptr<const EntityGameComponentController> GetBoosterComponents(const platform::Guid& id) const = 0;
  virtual platform::Ptr<const EntityGroup> GetEntityGroupById(const platform::Guid& id) const = 0;
  virtual platform::Ptr<const IWorldMetadata> GetWorld(const platform::Guid& id) const = 0;
};

}  // namespace engine
