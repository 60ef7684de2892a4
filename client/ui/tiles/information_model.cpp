/*
 * Builds the data for an information popup from a finished tile, from an item for which a tile is
 * made first, or from a cell of the board. Each way that includes an item ends in AddEntity, which
 * derives the remaining fields from the tile. For an instance on the board, the cell's data is
 * collected first, and the item is then added to the same model.
 */
#include "client/ui/tiles/information_model.h"

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/words.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/dto/equipment_dto.h"
#include "engine/model/board/cell_dto.h"
#include "engine/model/board/cell_history.h"

namespace client {

using platform::Task;

namespace {

// Several symbols may have been in the cell during a spin. Each row belongs to the one that was there at that time.
bool TellsOf(const engine::CellHistory& history, engine::InstanceId symbol) {
  return std::ranges::any_of(history.History(), [symbol](const engine::HistoryRowDTO& row) {
    // A BaseWorth row names its symbol as the actor, and other rows name it as the target. For
    // symbol 7, a BaseWorth row with actor 7 counts, but a row of another type with actor 7 and
    // target 9 doesn't.
    return symbol == (row.Type == engine::CellHistoryRow::RowType::BaseWorth ? row.Actor : row.Target);
  });
}

}  // namespace

std::string TitleOf(ShowConfirmationType type) {
  namespace Words = ScriptLocalization::Code;
  // Indexed by the value of ShowConfirmationType, so the order must be the same as in the enum,
  // and a new value needs a title here.
  constexpr Term titles[] = {Words::Duplicate, Words::Boost, Words::Upgrade_Selection_Title, Words::Transform,
                             Words::Remove};
  return titles[static_cast<std::size_t>(type)]();
}

void ShowEntityInformationModelFactory::AddEntity(Model& model, EntityUIOptionModel tile) const {
  const IBaseEntityAsset& asset = tile.Asset();
  if (const auto* const owned = _needs.Equipment.Owned().Find(asset.Id())) {
    const EquipmentInstance& relic = **owned;
    model.LevelIndex = relic.EquipmentLevelIndex();
    // Without a cost there is no further upgrade to offer. With a cost of 10 replicas, 9 aren't
    // enough and 10 are.
    model.CanUpgradeInShop = relic.LevelUpCost() && relic.ReplicasAmount() >= relic.LevelUpCost()->ReplicaAmountCost;
  }
  const auto symbol = platform::As<const SymbolAsset>(asset);
  model.IsSymbolUpgradeable = symbol && symbol->Data().IsUpgradable();
  model.ShowInUpgradedState = tile.IsUpgraded();
  model.IsGoblin = asset.Id() == _needs.Resources.GetGameConfig().LootGoblinId();
  // Moves the tile away, so everything that is read from it has to come before this line.
  model.EntityUIOptionModel = std::move(tile);
}

auto ShowEntityInformationModelFactory::WithEntity(Model model, OptionalEntityInstance entity,
                                                   bool showAsUnlockedAlways) -> Task<Model> {
  // The model and the entity are parameters by value, so they live in the coroutine and stay valid
  // during this wait.
  AddEntity(model, co_await _needs.TileModels.Create(std::move(entity), showAsUnlockedAlways));
  co_return model;
}

auto ShowEntityInformationModelFactory::Create(EntityUIOptionModel tile,
                                               std::optional<bool> forceShowInUpgradedState) const -> Model {
  Model model;
  AddEntity(model, std::move(tile));
  // Has to follow AddEntity, which sets both fields. The override works in both directions: false
  // shows an upgraded symbol in its basic state.
  if (forceShowInUpgradedState && model.IsSymbolUpgradeable) model.ShowInUpgradedState = *forceShowInUpgradedState;
  return model;
}

auto ShowEntityInformationModelFactory::CreateFromAsset(engine::EntityMetadataReferencesDTO entityReferences,
                                                        bool showAsUnlockedAlways) -> Task<Model> {
  co_return Create(co_await _needs.TileModels.CreateFromAsset(entityReferences, showAsUnlockedAlways));
}

auto ShowEntityInformationModelFactory::Create(const SpinContext& spinContext, engine::SimpleVector2Int cellPosition)
    -> Model {
  Model model;
  if (const auto history = spinContext.GetHistory(cellPosition)) {
    model.CellDto = history->Cell;
    model.SpinAmountUsed = history->SpinAmountUsed;
  }
  return model;
}

auto ShowEntityInformationModelFactory::Create(const SpinContext& spinContext, engine::InstanceId instanceId,
                                               bool withDestroyed, bool showAsUnlockedAlways) -> Task<Model> {
  const auto position = spinContext.GetSymbolPosition(instanceId);
  if (position) return Create(spinContext, instanceId, *position, withDestroyed, showAsUnlockedAlways);
  // Without a position there is no cell to ask, so the model contains only the item. This method
  // isn't a coroutine: an exception from GetEntity leaves the call itself, not the awaited task.
  return WithEntity({}, OptionalEntityInstance(spinContext.GetEntity(instanceId, withDestroyed)), showAsUnlockedAlways);
}

auto ShowEntityInformationModelFactory::Create(const SpinContext& spinContext, engine::InstanceId instanceId,
                                               engine::SimpleVector2Int coordinate, bool withDestroyed,
                                               bool showAsUnlockedAlways) -> Task<Model> {
  Model cell = Create(spinContext, coordinate);
  // HasHistory goes first, because TellsOf dereferences the cell and its history. If symbol 7 is
  // in the cell but the rows are all about symbol 9, which was there before, the popup for 7 gets
  // no cell.
  if (!HasHistory(cell) || !TellsOf(*cell.CellDto->History, instanceId)) cell.CellDto = nullptr;
  return WithEntity(std::move(cell), OptionalEntityInstance(spinContext.GetEntity(instanceId, withDestroyed)),
                    showAsUnlockedAlways);
}

bool HasHistory(const ShowEntityInformationModel& model) {
  // A cell may lack a history, or have one without rows. Both count as nothing to tell, just like
  // a missing cell.
  return model.CellDto && model.CellDto->History && !model.CellDto->History->History().empty();
}

}  // namespace client
