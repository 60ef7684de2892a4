// What a popup or a card tells of one symbol or relic, or of a cell of the board.
#pragma once

#include "client/contracts/screens/entity_info.h"
#include "client/ui/tiles/tile_model.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/primitives/vector2.h"

namespace engine {
struct CellDTO;
}

namespace client {

class SpinContext;

// "Duplicate", in the player's language.
std::string TitleOf(ShowConfirmationType type);

struct ShowEntityInformationModel {
  // Empty for a cell of which only the history is known.
  std::optional<client::EntityUIOptionModel> EntityUIOptionModel;
  platform::Ref<const engine::CellDTO> CellDto;  // after the last spin
  std::optional<std::int32_t> SpinAmountUsed;
  bool IsFirstTimeShown = false;
  // Of a relic that the player owns.
  bool CanUpgradeInShop = false;
  std::optional<std::int32_t> LevelIndex;
  bool IsGoblin = false;
  bool IsSymbolUpgradeable = false;
  bool ShowInUpgradedState = false;
  bool AllowDisplayRelicUpgradeNumbers = true;
  // With one, the player is asked to confirm.
  std::optional<ShowConfirmationType> SelectionScreenContextType;
};

// Where a model needs more than these give it (it is new, or to be confirmed), the caller sets that afterwards.
class ShowEntityInformationModelFactory final : public platform::Scoped {
 public:
  using Model = ShowEntityInformationModel;

  ShowEntityInformationModelFactory(const VarnholdResourceProvider& resourceProvider,
                                    const IEquipmentContext& equipmentContext, EntityUIOptionModelFactory& tileFactory)
      : _resourceProvider(resourceProvider), _equipmentContext(equipmentContext), _tileFactory(tileFactory) {}

  // Only a symbol that can be upgraded is forced into a state.
  Model Create(EntityUIOptionModel tile, std::optional<bool> forceShowInUpgradedState = {}) const;
  platform::Task<Model> CreateFromAsset(engine::EntityMetadataReferencesDTO entityReferences,
                                        bool showAsUnlockedAlways);

  // Only the history of that cell.
  static Model Create(const SpinContext& spinContext, engine::SimpleVector2Int cellPosition);
  // With what happened to it in the cell where it lies. These two throw for an instance that the run doesn't have.
  platform::Task<Model> Create(const SpinContext& spinContext, engine::InstanceId instanceId, bool withDestroyed,
                               bool showAsUnlockedAlways);
  // With what happened to it in that cell.
  platform::Task<Model> Create(const SpinContext& spinContext, engine::InstanceId instanceId,
                               engine::SimpleVector2Int coordinate, bool withDestroyed, bool showAsUnlockedAlways);

 private:
  void AddEntity(Model& model, EntityUIOptionModel tile) const;
  platform::Task<Model> WithEntity(Model model, OptionalEntityInstance entity, bool showAsUnlockedAlways);

  const VarnholdResourceProvider& _resourceProvider;
  const IEquipmentContext& _equipmentContext;
  EntityUIOptionModelFactory& _tileFactory;
};

// Whether the last spin has anything to tell of its cell.
bool HasHistory(const ShowEntityInformationModel& model);

}  // namespace client
