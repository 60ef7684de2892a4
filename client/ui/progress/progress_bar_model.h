// What a bar has to show on its way from one level and value to another: a segment for each level that it passes.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "platform/async/task.h"

namespace client {

struct ProgressBarModelItem {
  std::int32_t CurrentLevel = 0;
  std::int32_t ProgressStart = 0;
  std::int32_t ProgressEnd = 0;
  std::int32_t ProgressMax = 0;

  bool operator==(const ProgressBarModelItem&) const = default;
};

struct LevelAndProgress {
  std::int32_t Level = 0;
  std::int32_t Progress = 0;
};

struct ProgressBarModel {
  using LevelTest = std::function<bool(std::int32_t level)>;
  using LevelUp = std::function<platform::Task<>(std::int32_t levelReached)>;
  using MaxOfLevel = std::function<std::int32_t(std::int32_t level)>;
  // Absent beyond the last level, where the segments stop.
  using MaxIfAny = std::function<std::optional<std::int32_t>(std::int32_t level)>;

  static ProgressBarModel CreateStatic(LevelAndProgress at, LevelTest isMaxLevel, const MaxOfLevel& levelToMax,
                                       LevelUp onLevelUp = {});
  // Without segments if the end's level is below the start's.
  static ProgressBarModel Create(LevelAndProgress start, LevelAndProgress end, LevelTest isMaxLevel,
                                 const MaxOfLevel& levelToMax, LevelUp onLevelUp = {});
  static ProgressBarModel CreateRelicPickerLuckProgress(LevelAndProgress start, LevelAndProgress end,
                                                        MaxIfAny levelToMax, LevelUp onLevelUp = {});
  // Relics count on from slot to slot, so each segment starts where the one before has ended.
  static ProgressBarModel CreateRelicSlotProgress(LevelAndProgress start, LevelAndProgress end,
                                                  MaxIfAny relicsNeededForSlot, LevelUp onLevelUp = {});

  std::vector<ProgressBarModelItem> ProgressBarItems;
  LevelTest IsMaxLevel;  // may be empty: no level is
  LevelUp OnLevelUp;     // may be empty
};

// For displays that are no ProgressBarView: sets each segment, then lets it run. It stops when cancelled, and logs a
// failure in place of passing it on.
platform::Task<> PlaySequence(
    ProgressBarModel sequenceModel, std::function<platform::Task<>(ProgressBarModelItem)> setData,
    std::function<platform::Task<>(ProgressBarModelItem, platform::CancellationToken)> continueTo,
    platform::CancellationToken cancellationToken);

}  // namespace client
