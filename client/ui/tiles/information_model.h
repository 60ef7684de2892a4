// The data for a popup or a card about one symbol, one relic or one cell of the board.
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

// For example "Duplicate", translated.
std::string TitleOf(ShowConfirmationType type);

struct ShowEntityInformationModel {
  // Absent for a cell if only its history is known.
  std::optional<client::EntityUIOptionModel> EntityUIOptionModel;
  platform::Ref<const engine::CellDTO> CellDto;  // after the last spin
  std::optional<std::int32_t> SpinAmountUsed;
  bool IsFirstTimeShown = false;
  // Only for relics that the player owns.
  bool CanUpgradeInShop = false;
  std::optional<std::int32_t> LevelIndex;
  bool IsGoblin = false;
  bool IsSymbolUpgradeable = false;
  bool ShowInUpgradedState = false;
  bool AllowDisplayRelicUpgradeNumbers = true;
  // If set, the player has to confirm this action.
  std::optional<ShowConfirmationType> SelectionScreenContextType;
};

// If a model needs further values, for example for a new item or for a confirmation, the caller sets them afterwards.
class ShowEntityInformationModelFactory final : public platform::Scoped {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const IEquipmentContext& Equipment;
    EntityUIOptionModelFactory& TileModels;
  };

  using Model = ShowEntityInformationModel;

  explicit ShowEntityInformationModelFactory(const Needs& needs) : _needs(needs) {}

  // `forceShowInUpgradedState` applies only to symbols that can be upgraded.
  Model Create(EntityUIOptionModel tile, std::optional<bool> forceShowInUpgradedState = {}) const;
  platform::Task<Model> CreateFromAsset(engine::EntityMetadataReferencesDTO entityReferences,
                                        bool showAsUnlockedAlways);

  // Contains only the history of that cell.
  static Model Create(const SpinContext& spinContext, engine::SimpleVector2Int cellPosition);
  // Includes the history of the cell in which the symbol is. These two throw if the run doesn't have the instance.
  platform::Task<Model> Create(const SpinContext& spinContext, engine::InstanceId instanceId, bool withDestroyed,
                               bool showAsUnlockedAlways);
  // Includes the history of that cell.
  platform::Task<Model> Create(const SpinContext& spinContext, engine::InstanceId instanceId,
                               engine::SimpleVector2Int coordinate, bool withDestroyed, bool showAsUnlockedAlways);

 private:
  void AddEntity(Model& model, EntityUIOptionModel tile) const;
  platform::Task<Model> WithEntity(Model model, OptionalEntityInstance entity, bool showAsUnlockedAlways);

  const Needs _needs;
};

// Whether anything happened in the cell during the last spin.
bool HasHistory(const ShowEntityInformationModel& model);

}  // namespace client
