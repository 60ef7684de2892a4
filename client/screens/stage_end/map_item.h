// One stop on the map: a stage's number, what comes after it, how hard it is, and its chests.
#pragma once

#include <cstdint>

#include "client/integration/rewards/client_rewards.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
// Forward declarations are enough here, because the Weak fields below name these types without
// using their members.
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

class GameDataController;
class SpecialStageContext;
struct SpecialStageDisplayData;
struct StageCompletedData;
class VarnholdResourceProvider;

// The values start at 1, so Next is 2 and ExitTransitionAnimation is 3. A zero value matches none
// of them.
enum class StageEndMapItemStateType : std::int32_t { Current = 1, Next, ExitTransitionAnimation };

struct StageEndMapItemModel {
  // For the completed stage or a later one.
  static StageEndMapItemModel Create(const VarnholdResourceProvider& resourceProvider,
                                     const SpecialStageContext& specialStages, const StageCompletedData& completed,
                                     const GameDataController& gameData, std::int32_t stageIndex);

  // A model that isn't told otherwise describes a stop still ahead, with no special stage, no
  // difficulty and no chests.
  StageEndMapItemStateType State = StageEndMapItemStateType::Next;
  std::int32_t StageIndex = 0;
  bool IsBestScore = false;
  bool IsWorldLastStage = false;
  platform::Ptr<const SpecialStageDisplayData> SpecialStage = {};
  platform::Ptr<const SpecialStageDisplayData> Difficulty = {};
  ClientRewards Chests = {};
};

class StageEndMapItem final : public platform::Component {
 public:
  // Holds a reference, so it can't be made without a provider. That is why _needs is a Late that
  // Inject fills after the component exists.
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Its node must be active.
  void Show(const StageEndMapItemModel& model);
  // The map plays this on its first stop and waits at most 4 seconds for the task, so the page
  // goes on even if it ends late.
  platform::Task<> PlayExitAnimation();
  // Called on the first stop when the map's button is clicked again after its first click was
  // taken.
  void Skip();

  static void Describe(platform::Description<StageEndMapItem>& type);

 private:
  void SetState(StageEndMapItemStateType state);

  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Label> _stageNumber;
  platform::Weak<platform::Node> _specialStage;
  platform::Weak<platform::Label> _specialStageName;
  platform::Weak<platform::Image> _specialStageIcon;
  platform::Weak<platform::Image> _stageDifficulty;
  platform::Weak<platform::Node> _bestScoreIcon;
  platform::Weak<platform::Node> _lastStageOrnament;
  platform::Weak<platform::Node> _rewardsContainer;
  platform::Template<platform::Image> _chest;

  platform::Late<Needs> _needs;
};

}  // namespace client
