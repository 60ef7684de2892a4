// One window about a completed stage: the next stages, the experience and marks that it has given, and what comes next.
// It changes only shown values. So far the game never opens it, because the celebration and the map (screens/stage_end)
// have replaced it. They use the same model.
#pragma once

#include "client/contracts/screens/stage_end.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/ui/windows/choice_popup.h"

namespace platform {
class Label;
}

namespace client {

// References and weak handles to these classes are all that this header needs, so the full
// definitions are included in the source file.
class GameDataController;
class IDelayedHeroLevelUpCoordinator;
class IMidRunShopGainDisplayController;
class PlayerDataController;
class SpecialStageContext;
class SpinContext;
class StageCompletedExperienceSequenceController;
class StageMilestoneTrackController;
class TopBarRequestsQueueController;
class TournamentContext;
class VarnholdResourceProvider;
class VxTextTemplate;

platform::Task<> ShowStageCompletedPayPopup(ScenesController& scenes, StageEndMapModel model);

// The popup holds handles to parts of its scene, which Describe lists, and the services that it
// gets through Inject. Converse runs the whole visit, and the private methods are its steps.
class StageCompletedPayWindowController final : public ChoicePopup {
 public:
  // These are references, so the services must outlive the popup. Those marked const are only
  // read.
  struct Needs {
    const VarnholdResourceProvider& Resources;
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    const SpinContext& Spin;
    const SpecialStageContext& SpecialStages;
    const TournamentContext& Tournament;
    TopBarRequestsQueueController& TopBar;
    IMidRunShopGainDisplayController& ShopGains;
    IDelayedHeroLevelUpCoordinator& LevelUps;
  };
  // Must come before Converse, which uses the services from its first lines.
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> Converse(StageEndMapModel model);

  static void Describe(platform::Description<StageCompletedPayWindowController>& type);

 private:
  // Decides whether the experience is visible, and ShowProgress relies on that, so this step comes
  // first.
  void ShowGains(const StageCompletedData& data);
  void ShowUnlocked(const std::vector<platform::Guid>& entityIds);
  void SyncUpNext(const StageCompletedData& data);
  platform::Task<> ShowProgress(const StageCompletedData& data);
  platform::Task<> ShowTrack(const StageCompletedData& data);
  // Needs the texts of the gains still in place, because the flights start from their centres.
  platform::Task<> FlyGains(const StageCompletedData& data);
  platform::Task<> ShowEXPProgressBar();

  platform::Weak<platform::Label> _levelText;
  platform::Weak<platform::Node> _newHighScoreContainer;
  platform::Weak<StageMilestoneTrackController> _track;
  platform::Weak<StageCompletedExperienceSequenceController> _experience;
  platform::Weak<VxTextTemplate> _marksText;
  platform::Weak<platform::Node> _midRunShopContainer;
  platform::Weak<platform::Node> _symbolUnlockedContainer;
  platform::Weak<VxTextTemplate> _symbolUnlockedAmountText;
  platform::Weak<platform::Node> _symbolUnlockedContentContainer;
  // The pool in ShowUnlocked makes its tiles from this template.
  platform::Template<EntityUIOptionController> _tile;
  platform::Weak<platform::Node> _upNextArea;
  platform::Weak<VxTextTemplate> _nextRewardAtStageText;
  platform::Weak<platform::Node> _upComingRewardsHolder;
  platform::Weak<platform::Node> _nextMidRunShop;
  platform::Weak<platform::Node> _nextSymbolUnlocked;
  // Switched on after the progress has been shown, or at once in the tutorial.
  platform::Weak<platform::Node> _continueButton;

  platform::Late<Needs> _needs;
  // Kept as a member because the tiles are filled in by work that goes on after ShowUnlocked has
  // returned.
  EntityTiles _unlockedDisplays;
};

}  // namespace client
