// The player's progress in a world, and the milestones of the next stages, one column for each: `use: stage_pay/track`.
// The number of a stage includes the stage itself, so the first is 1.
#pragma once

#include <compare>
#include <cstdint>
#include <vector>

#include "platform/async/task.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Label;
class Slider;
}  // namespace platform

namespace client {

class SpecialStageContext;
class TournamentContext;
class VarnholdResourceProvider;

// In the order of the column.
enum class MilestoneType : std::int32_t {
  ChestRegular = 0,
  BestScore = 1,
  UnlockTournament = 5,
  MidRunShopAppear = 7,
  CurrentStage = 8,
  NextStageEmpty = 9,
  RelicPicker = 10,
  QuestionMark = 11,
};

struct StageMilestoneTrackMilestoneModel {
  std::int32_t StageNumber = 0;
  MilestoneType Type{};

  auto operator<=>(const StageMilestoneTrackMilestoneModel&) const = default;
};
using TrackMilestones = std::vector<StageMilestoneTrackMilestoneModel>;

// Contains the present stage, the next one, and the following ones with milestones, up to the second chest. At most
// four columns.
TrackMilestones LayOutTrack(std::int32_t currentStageNumber, TrackMilestones milestones);

struct StageMilestoneTrackModel {
  // For the world of the open run.
  static StageMilestoneTrackModel Create(std::int32_t currentStageNumber, std::int32_t currentBestNumber,
                                         std::int32_t maxStageNumber, const SpecialStageContext& specialStages,
                                         const VarnholdResourceProvider& resourceProvider,
                                         const TournamentContext& tournamentContext);

  TrackMilestones Models;
  std::int32_t CurrentStageNumber = 0;
  std::int32_t CurrentBestStageNumber = 0;
  std::int32_t MaxStageNumber = 0;
};

class StageMilestoneTrackColumn final : public platform::Component {
 public:
  void Show(std::int32_t stageNumber, bool isLast);
  void InsertMilestone(MilestoneType type);
  void PlayStagePassAnimation(bool next);

  static void Describe(platform::Description<StageMilestoneTrackColumn>& type);

 private:
  platform::Weak<platform::Animator> _stagePassAnimator;
  platform::Weak<platform::Label> _stageNumber;
  platform::Weak<platform::Node> _arrows;
  platform::Weak<platform::Node> _rows;
  platform::Template<platform::Animator> _row;  // its state is the type of the milestone
};

class StageMilestoneTrackController final : public platform::Component {
 public:
  // May be called only once, while its node is active. Ends when the column of the next stage has been highlighted.
  platform::Task<> SetData(StageMilestoneTrackModel model);

  static void Describe(platform::Description<StageMilestoneTrackController>& type);

 private:
  void MoveSlider(const StageMilestoneTrackModel& model);

  platform::Weak<platform::Slider> _slider;
  platform::Weak<platform::Node> _highestRun;  // shown while the run is the player's best
  platform::Weak<platform::Node> _columns;
  platform::Template<StageMilestoneTrackColumn> _column;
};

}  // namespace client
