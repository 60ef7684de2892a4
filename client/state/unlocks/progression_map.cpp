/*
 * Turns the player's level into the rows of the progression map. OnNewPlayer compares the level
 * with the last one seen, and on a change builds the rows of all levels from the repository's
 * models. The new rows go to the reactive collection together with ShowsSomethingElse, which tells
 * it whether two rows differ.
 */
#include "client/state/unlocks/progression_map.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "engine/dto/player_dto.h"

namespace client {
namespace {

using MapRow = PlayerProgressionMapMilestoneModel;

// Absent if the map doesn't show this feature. Symbols and relics have rows of their own.
std::optional<PlayerProgressionMapType> RowTypeOf(const PlayerLevelRewardsAndUnlocksModel& singleUnlock) {
  const auto& features = singleUnlock.UnlockedFeatures;
  // Tested first, so a model with one of these two features gets no row, whatever else it holds.
  if (features.Contains(UnlockFeaturesType::RelicTab) || features.Contains(UnlockFeaturesType::Achievements)) return {};
  if (singleUnlock.HasNewHeroUnlocked) return PlayerProgressionMapType::UnlockNewHero;
  // The model that holds the symbols and relics ends here, because it has neither a hero nor a
  // feature. OfLevel adds rows for these items itself.
  if (features.IsEmpty()) return {};
  return PlayerProgressionMapType::UnlockFeature;
}

// Compares two rows. A level has at most one row of each type, except for features.
bool ShowsSomethingElse(const MapRow& one, const MapRow& other) {
  if (one.NeededPlayerLevelIndex != other.NeededPlayerLevelIndex) return true;
  if (one.Type != other.Type || one.IsLocked != other.IsLocked) return true;
  // Both models are present here, because OfLevel gives one to each row of a feature. Rewards and
  // items are not compared.
  return one.Type == PlayerProgressionMapType::UnlockFeature &&
         !std::ranges::equal(one.RewardsAndUnlocks->UnlockedFeatures, other.RewardsAndUnlocks->UnlockedFeatures);
}

}  // namespace

MapRow::Rows MapRow::OfLevel(std::int32_t levelIndex, bool isLocked, const PlayerLevelRewardsAndUnlocksModel& level) {
  using enum PlayerProgressionMapType;
  Rows rows;
  const auto addItems = [&](PlayerProgressionMapType type, const auto& items) {
    if (!items.empty()) rows.push_back({levelIndex, type, isLocked, {}, {items.begin(), items.end()}});
  };
  // The first level has nothing to unlock, so its number is its only row.
  if (levelIndex > 0) {
    if (isLocked) rows.push_back({levelIndex, Rewards, isLocked, level});
    for (const PlayerLevelRewardsAndUnlocksModel& single : level.SplitToSingleUnlocks()) {
      if (const auto type = RowTypeOf(single)) rows.push_back({levelIndex, *type, isLocked, single});
    }
    addItems(UnlockSymbols, level.SymbolsUnlocked);
    addItems(UnlockRelics, level.RelicsUnlocked);
  }
  rows.push_back({levelIndex, PlayerLevel, isLocked});
  return rows;
}

MapRow::Rows MapRow::Create(std::int32_t playerLevelIndex,
                            const UnlockProgressionRepository& unlockProgressionRepository) {
  Rows rows;
  const std::int32_t levels = unlockProgressionRepository.MaxLevel();
  // With a level index of 3 and a MaxLevel of 10, the rows of levels 0 to 3 are open and those of
  // 4 to 9 are locked.
  for (std::int32_t level = 0; level < levels; ++level) {
    std::ranges::move(OfLevel(level, level > playerLevelIndex, unlockProgressionRepository.GetModel(level)),
                      std::back_inserter(rows));
  }
  return rows;
}

void PlayerProgressionMapContext::OnNewPlayer(const engine::PlayerDTO& player) {
  const std::int32_t level = player.Progress.PlayerXpData.LevelIndex;
  // Stores the new level and compares the old one in a single step. The initial -1 is no level
  // index, so the first player builds the rows.
  if (std::exchange(_cachedForLevel, level) == level) return;
  _playerProgressionMapMilestonesModels.CollectionAddChangeRemove(MapRow::Create(level, _needs.Unlocks),
                                                                  &ShowsSomethingElse);
}

}  // namespace client
