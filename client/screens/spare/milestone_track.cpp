/*
 * Builds a short track of the coming stages and plays the step from the completed stage to the
 * next. Create gathers milestones from several sources without regard to order or to stages
 * already passed; LayOutTrack drops, sorts and trims them; SetData makes a column for each
 * distinct stage number. SetData needs the sorted order, and needs the first two columns to be the
 * current stage and the one after it, both of which LayOutTrack ensures. Stage indexes start at 0
 * and stage numbers at 1, hence the additions in Create.
 */
#include "client/screens/spare/milestone_track.h"

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/state/tournament/tournament_context.h"
#include "client/utils/async/pause.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "platform/motion/animator.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

using Milestone = StageMilestoneTrackMilestoneModel;

constexpr std::size_t ChestsOnTheTrack = 2;
constexpr std::size_t ColumnsOnTheTrack = 4;
// Used both for the slider's movement and for the pause before the highlight, so that they take
// equally long.
constexpr float SecondsBeforeNextStage = 1.5f;

// Removes everything after the first `count` stages that have a milestone for which `counts` returns true.
void KeepStages(TrackMilestones& ordered, std::size_t count, bool (*counts)(const Milestone&)) {
  std::vector<std::int32_t> stages;
  for (const Milestone& milestone : ordered) {
    // Needs a sorted list, in which milestones of one stage are neighbours, so a stage with two of
    // them counts once. For a count of 2 and chests on 5, 10 and 15, it collects 5 and 10; a
    // milestone on 7 stays and those after 10 go.
    const bool isNew = stages.empty() || stages.back() != milestone.StageNumber;
    if (isNew && stages.size() < count && counts(milestone)) stages.push_back(milestone.StageNumber);
  }
  // If no stage counts, nothing is removed, so a track without chests isn't cut by the chest
  // limit.
  if (stages.empty()) return;
  std::erase_if(ordered, [&](const Milestone& milestone) { return milestone.StageNumber > stages.back(); });
}

}  // namespace

// Example: at stage 3, with chests on 6 and 10 and other milestones on 2, 8 and 12, the first step
// drops 2 and the chest limit drops 12. Adding 4 and 3 in front gives 3, 4, 6, 8, 10, and the
// column limit leaves 3, 4, 6, 8.
TrackMilestones LayOutTrack(std::int32_t currentStageNumber, TrackMilestones milestones) {
  std::erase_if(milestones, [&](const Milestone& milestone) { return milestone.StageNumber <= currentStageNumber; });
  // Sorts by stage and then by the number of the type, in the order of the struct's fields, which
  // also sets the order within a column.
  std::ranges::sort(milestones);
  KeepStages(milestones, ChestsOnTheTrack,
             [](const Milestone& milestone) { return milestone.Type == MilestoneType::ChestRegular; });

  // The first element is the nearest stage, thanks to the sorting. If it is further away than the
  // next stage, or there is none, an empty milestone makes sure that the next stage still gets a
  // column.
  if (milestones.empty() || milestones.front().StageNumber > currentStageNumber + 1) {
    milestones.insert(milestones.begin(), {currentStageNumber + 1, MilestoneType::NextStageEmpty});
  }
  // The remaining stages are all later than this one, so inserting it in front keeps the list
  // sorted.
  milestones.insert(milestones.begin(), {currentStageNumber, MilestoneType::CurrentStage});
  KeepStages(milestones, ColumnsOnTheTrack, [](const Milestone&) { return true; });
  return milestones;
}

StageMilestoneTrackModel StageMilestoneTrackModel::Create(std::int32_t currentStageNumber,
                                                          std::int32_t currentBestNumber, std::int32_t maxStageNumber,
                                                          const SpecialStageContext& specialStages,
                                                          const VarnholdResourceProvider& resourceProvider,
                                                          const TournamentContext& tournamentContext) {
  using enum MilestoneType;
  TrackMilestones milestones;
  // Starts from the best stage and not the current one: for a best of 5, index 5 is stage 6, the
  // first beyond it.
  for (std::int32_t index = currentBestNumber; index < maxStageNumber; ++index) {
    if (!specialStages.GetChests(index).empty()) milestones.push_back({index + 1, ChestRegular});
  }
  // This one and the tournament's may lie at or before the current stage, in which case
  // LayOutTrack drops them.
  milestones.push_back({currentBestNumber, BestScore});
  const auto tournamentLevel = static_cast<std::int32_t>(tournamentContext.GetTournamentUnlockLevelNumber());
  milestones.push_back({tournamentLevel - 1, UnlockTournament});

  for (std::int32_t index = currentStageNumber; index < maxStageNumber; ++index) {
    if (specialStages.GetEndEvent(index) != SpecialStageDisplayType::MidRunShop) continue;
    milestones.push_back({index + 1, MidRunShopAppear});
    // Only the nearest shop is shown, whereas the encounters below are all added.
    break;
  }
  for (const auto slot : resourceProvider.GetGameConfig().Data().RelicPickerConfig->GetOrderedPickerStageIndexes()) {
    milestones.push_back({slot->StageIndex + 1, RelicPicker});
  }
  for (std::int32_t index = currentStageNumber; index < maxStageNumber; ++index) {
    const bool isEncounter = specialStages.GetEndEvent(index) == SpecialStageDisplayType::QuestionMark;
    if (isEncounter) milestones.push_back({index + 1, QuestionMark});
  }
  return {LayOutTrack(currentStageNumber, std::move(milestones)), currentStageNumber, currentBestNumber,
          maxStageNumber};
}

void StageMilestoneTrackColumn::Describe(Description<StageMilestoneTrackColumn>& type) {
  using This = StageMilestoneTrackColumn;
  type.Members<&This::_stagePassAnimator, &This::_stageNumber, &This::_arrows, &This::_rows, &This::_row>();
}

void StageMilestoneTrackColumn::Show(std::int32_t stageNumber, bool isLast) {
  _stageNumber->SetText(std::to_string(stageNumber));
  _arrows->SetActive(!isLast);
}

void StageMilestoneTrackColumn::InsertMilestone(MilestoneType type) {
  // The type's number is sent as the animator's state and also sorts the column, so changing an
  // enum value affects both.
  _row.Instantiate(*_rows).SetInteger("StateAnimator", static_cast<std::int32_t>(type));
}

void StageMilestoneTrackColumn::PlayStagePassAnimation(bool next) {
  _stagePassAnimator->SetBool(next ? "Next" : "Current", true);
}

void StageMilestoneTrackController::Describe(Description<StageMilestoneTrackController>& type) {
  using This = StageMilestoneTrackController;
  type.Members<&This::_slider, &This::_highestRun, &This::_columns, &This::_column>();
}

// Moves it from the beginning of the completed stage to the middle of the next.
void StageMilestoneTrackController::MoveSlider(const StageMilestoneTrackModel& model) {
  const auto current = static_cast<float>(model.CurrentStageNumber), stages = static_cast<float>(model.MaxStageNumber);
  const float value = (current + 0.5f) / stages;
  // With 3 of 10 stages completed, it moves from 0.2 to 0.35. With none completed, there is no
  // earlier stage to start from, so it begins at its target, 0.05, and stays there.
  _slider->SetValue(current > 0 ? (current - 1) / stages : value);
  TweenTo(*_slider, &Slider::Value, &Slider::SetValue, value, SecondsBeforeNextStage);
}

Task<> StageMilestoneTrackController::SetData(StageMilestoneTrackModel model) {
  MoveSlider(model);
  _highestRun->SetActive(model.CurrentStageNumber == model.CurrentBestStageNumber);

  std::vector<Weak<StageMilestoneTrackColumn>> columns;
  std::int32_t stageNumber = -1;
  for (const Milestone& milestone : model.Models) {
    // The exchange stores the new number and compares the previous one, so a column begins
    // wherever the number changes. The initial -1 matches no stage number, so the first milestone
    // also begins one.
    if (std::exchange(stageNumber, milestone.StageNumber) != milestone.StageNumber) {
      columns.emplace_back(_column.Instantiate(*_columns));
      columns.back()->Show(stageNumber, /*isLast=*/stageNumber == model.Models.back().StageNumber);
    }
    columns.back()->InsertMilestone(milestone.Type);
  }
  // The current stage and the next are in the first two places. With a shorter list, at() would
  // throw here or after the pause.
  columns.at(0)->PlayStagePassAnimation(/*next=*/false);
  co_await Pause(SecondsBeforeNextStage);
  columns.at(1)->PlayStagePassAnimation(/*next=*/true);
}

}  // namespace client
