// One offer of the picker, and the player's answer to it.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/contracts/visual_resource_type.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/requests/pick_entity_request.h"

namespace engine {
class EntityPickEventMetadata;
class IDebug;
struct EntityPickInputState;
}  // namespace engine

namespace client {

class GameDataController;
class IEquipmentContext;
class PlayerDataController;
class VarnholdResourceProvider;

// Symbols has to stay first, because a value-initialized PickerData counts as an offer of symbols.
enum class PickerStateType : std::int32_t { Symbols, Relics, HeroRelics };

// Both amounts come from the relic config's reroll check. RelicPicker subtracts the first from the
// second to tell how many relics are missing.
struct PickerRelicsRerollData {
  std::int32_t OwnedRelicsAmount = 0;  // those that could still be offered
  std::int32_t RequiredRelicsAmount = 0;
  bool HasRvReroll = false;
};

// A copy of the values at one moment. It keeps the engine's state, so that the relic picker can
// build a new copy from it when gems or relics change.
struct PickerData {
  platform::Ref<const engine::EntityPickInputState> EntityPickInputState;
  std::vector<engine::EntityMetadataReferencesDTO> Entities;
  engine::EntityType EntityType{};
  // The type is qualified because the member has the same name and would hide it.
  client::PickerStateType PickerStateType{};
  float LuckModifier = 1;

  bool IsRerollable = false;
  VisualResourceType RerollCurrency{};
  // Empty means that no price is known, which differs from a price of 0.
  std::optional<std::int32_t> RerollCost;
  std::int64_t RerollCurrencyOwned = 0;
  // Stays empty for symbols.
  std::optional<PickerRelicsRerollData> RelicsRerollData;

  std::int32_t RelicLuckLevelIndex = 0;
  std::int32_t RelicLuckStepIndex = 0;

  const engine::EntityPickEventMetadata& Rules() const;
  // With a price of 3, owning 3 is enough and owning 2 is not. Without a price the answer is
  // false, while a price of 0 can be paid with nothing.
  bool CanAffordReroll() const { return RerollCost && RerollCurrencyOwned >= *RerollCost; }
};

struct ItemPickerInputResult {
  engine::PickActionType PickActionType{};
  std::optional<engine::EntityMetadataReferencesDTO> EntityReference = {};  // set for a pick

  bool IsReroll() const {
    return PickActionType == engine::PickActionType::Reroll || PickActionType == engine::PickActionType::RerollWithRv;
  }
};

// Combines an offer with what the player has at that moment. Belongs to the run's scope.
class PickerDataFactory {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const GameDataController& GameData;
    PlayerDataController& PlayerData;
    const IEquipmentContext& Equipment;
    engine::IDebug& Debug;
  };
  explicit PickerDataFactory(const Needs& needs) : _needs(needs) {}

  PickerData Create(platform::Ref<const engine::EntityPickInputState> state) const;

 private:
  void AddSymbolReroll(PickerData& data) const;
  // Expects PickerStateType to be set already.
  void AddRelicReroll(PickerData& data) const;

  const Needs _needs;
};

}  // namespace client
