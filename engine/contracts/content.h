// Loaded content, as the data model reads it. Records are constant once loaded and live as long as the registry, so
// references to them are borrowed everywhere.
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

// A symbol or a relic as content describes it. Every instance in every run refers to its record by id.
class IEntityMetadata : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::string Name;
  RarityType Rarity{};
  bool AppearsInPicker = true;
  // When false, what the entity adds to counters and luck grows with the amount staked on the spin.
  bool ShouldIgnoreSpinMultiplier = false;

  virtual EntityType Type() const = 0;
  virtual const EntityGameComponentController& GetComponents(bool isUpgraded) const = 0;

  std::string ToString() const override { return Name; }
};

// Something that the player picks into a run: a symbol.
class IInGameEntityMetadata : public IEntityMetadata {
 public:
  // The hero whose pool it belongs to; empty for every hero.
  std::optional<HeroType> HeroPoolType;
};

// Looking up what content does not have gives nothing; nothing here throws.
class IGameMetadataController {
 public:
  virtual ~IGameMetadataController() = default;

  virtual platform::Ptr<const IEntityMetadata> GetAnyEntityById(const platform::Guid& id) const = 0;
  virtual platform::Ptr<const EntityGameComponentController> GetBoosterComponents(const platform::Guid& id) const = 0;
  virtual platform::Ptr<const EntityGroup> GetEntityGroupById(const platform::Guid& id) const = 0;
  virtual platform::Ptr<const IWorldMetadata> GetWorld(const platform::Guid& id) const = 0;
};

}  // namespace engine
