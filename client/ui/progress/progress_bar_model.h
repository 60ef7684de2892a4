// The steps of a progress bar from one level and value to another. There is a segment for each level.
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
  // Absent after the last level. The segments end there.
  using MaxIfAny = std::function<std::optional<std::int32_t>(std::int32_t level)>;

  static ProgressBarModel CreateStatic(LevelAndProgress at, LevelTest isMaxLevel, const MaxOfLevel& levelToMax,
                                       LevelUp onLevelUp = {});
  // Has no segments if the last level is lower than the first.
  static ProgressBarModel Create(LevelAndProgress start, LevelAndProgress end, LevelTest isMaxLevel,
                                 const MaxOfLevel& levelToMax, LevelUp onLevelUp = {});
  static ProgressBarModel CreateRelicPickerLuckProgress(LevelAndProgress start, LevelAndProgress end,
                                                        MaxIfAny levelToMax, LevelUp onLevelUp = {});
  // Relics are counted through all slots, so each segment starts where the last one has ended.
  static ProgressBarModel CreateRelicSlotProgress(LevelAndProgress start, LevelAndProgress end,
                                                  MaxIfAny relicsNeededForSlot, LevelUp onLevelUp = {});

  std::vector<ProgressBarModelItem> ProgressBarItems;
  LevelTest IsMaxLevel;  // may be empty; then no level is the last
  LevelUp OnLevelUp;     // may be empty
};

// For displays other than ProgressBarView. Sets each segment and then lets it run. Stops if it is cancelled. Failures
// are logged and not thrown.
platform::Task<> PlaySequence(
    ProgressBarModel sequenceModel, std::function<platform::Task<>(ProgressBarModelItem)> setData,
    std::function<platform::Task<>(ProgressBarModelItem, platform::CancellationToken)> continueTo,
    platform::CancellationToken cancellationToken);

}  // namespace client
