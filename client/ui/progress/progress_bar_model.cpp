/*
 * Cuts the way from one level and value to another into a segment for each level, and plays such
 * segments in order. The factories put the segments into a model together with a test for the last
 * level and a level-up callback. PlaySequence walks through a finished model: for each segment it
 * first waits for the display to be set and then for its run to end, so segments don't overlap.
 */
#include "client/ui/progress/progress_bar_model.h"

#include "platform/core/log.h"

namespace client {

namespace {

std::vector<ProgressBarModelItem> SegmentsBetween(LevelAndProgress start, LevelAndProgress end,
                                                  const ProgressBarModel::MaxIfAny& levelToMax) {
  std::vector<ProgressBarModelItem> segments;
  for (std::int32_t level = start.Level; level <= end.Level; ++level) {
    const std::optional<std::int32_t> max = levelToMax(level);
    if (!max) break;
    // The first segment starts at the given progress and later ones at 0. A segment below the end
    // level runs to its maximum. From level 2 at 30 to level 4 at 10, with 100 for each level,
    // this gives 30 to 100, 0 to 100 and 0 to 10.
    segments.push_back(
        {level, level == start.Level ? start.Progress : 0, level == end.Level ? end.Progress : *max, *max});
  }
  return segments;
}

}  // namespace

ProgressBarModel ProgressBarModel::CreateStatic(LevelAndProgress at, LevelTest isMaxLevel, const MaxOfLevel& levelToMax,
                                                LevelUp onLevelUp) {
  return Create(at, at, std::move(isMaxLevel), levelToMax, std::move(onLevelUp));
}

ProgressBarModel ProgressBarModel::Create(LevelAndProgress start, LevelAndProgress end, LevelTest isMaxLevel,
                                          const MaxOfLevel& levelToMax, LevelUp onLevelUp) {
  return {SegmentsBetween(start, end, levelToMax), std::move(isMaxLevel), std::move(onLevelUp)};
}

ProgressBarModel ProgressBarModel::CreateRelicPickerLuckProgress(LevelAndProgress start, LevelAndProgress end,
                                                                 MaxIfAny levelToMax, LevelUp onLevelUp) {
  return {SegmentsBetween(start, end, levelToMax), [levelToMax](std::int32_t level) { return !levelToMax(level); },
          std::move(onLevelUp)};
}

ProgressBarModel ProgressBarModel::CreateRelicSlotProgress(LevelAndProgress start, LevelAndProgress end,
                                                           MaxIfAny relicsNeededForSlot, LevelUp onLevelUp) {
  ProgressBarModel model =
      CreateRelicPickerLuckProgress(start, end, std::move(relicsNeededForSlot), std::move(onLevelUp));
  // With 2 relics at the start, 7 at the end, and slots that need 5 and 10, the segments become 2
  // to 5 and 5 to 7.
  std::int32_t relics = start.Progress;
  for (ProgressBarModelItem& slot : model.ProgressBarItems)
    slot.ProgressStart = std::exchange(relics, slot.ProgressEnd);
  return model;
}

platform::Task<> PlaySequence(
    ProgressBarModel sequenceModel, std::function<platform::Task<>(ProgressBarModelItem)> setData,
    std::function<platform::Task<>(ProgressBarModelItem, platform::CancellationToken)> continueTo,
    platform::CancellationToken cancellationToken) {
  try {
    for (const ProgressBarModelItem& item : sequenceModel.ProgressBarItems) {
      cancellationToken.ThrowIfCancelled();
      co_await setData(item);
      // Setting the data can take a while, so a cancellation during it must stop the run before it
      // starts.
      cancellationToken.ThrowIfCancelled();
      co_await continueTo(item, cancellationToken);
    }
  } catch (const platform::CancelledException&) {
    // The caller has cancelled this itself.
  } catch (const std::exception& error) {
    platform::Log::Exception(error);
  }
}

}  // namespace client
