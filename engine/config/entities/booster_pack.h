#pragma once

#include "engine/contracts/context.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"

namespace engine {

class GameMetadataController;
class Inventory;

// Returns the id of a booster, or the empty id if there is none to give.
class IBoosterIdProvider : public IValueProvider<platform::Guid> {};

// Puts boosters on several symbols of the inventory at once.
class BoosterPackMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  BoosterPackType Type = BoosterPackType::Random;
  RarityType Rarity = RarityType::Common;
  platform::Ref<const IBoosterIdProvider> BoosterIdProvider;  // evaluated once for each symbol
  std::int32_t BoostAmount = 1;

  // Whether there are enough symbols that can still take a booster.
  bool IsApplicable(const Inventory& inventory, const GameMetadataController& content) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BoosterPackMetadata>& type);
};

}  // namespace engine
