// The screen at the end of a run. After a defeat the player chooses where to go. After a victory the world's rewards
// fly to their counters, and the player can double the currencies for an advert. It returns an answer even if something
// fails.
#pragma once

#include "client/screens/run_end/run_ended_view.h"
#include "client/ui/controllers/response.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/popups.h"
#include "client/ui/scenes/scene_consts.h"

namespace client {

class AudioLinkManager;
class RewardRow;
class ShowGameModifiersContext;

platform::Task<WorldClearedResponseType> ShowRunFinishedScreen(ScenesController& scenes, RunEndedModel model);
// If the player has chosen a tab there, opens it when the next run has begun.
void GoOnTo(WorldClearedResponseType destination, ScenesController& scenes, NavigationTabs tabs);

class RunEndedScreenController final
    : public MonoControllerWithResponse<RunEndedModel, RunEndedScreenView, WorldClearedResponseType> {
 public:
  struct Needs {
    AudioLinkManager& Audio;
    const ShowGameModifiersContext& Modifiers;
    PlayerDataController& PlayerData;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> SetData(RunEndedModel data, bool andActivate) override;

  static void Describe(platform::Description<RunEndedScreenController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  platform::Task<> PlayAndRespond();
  platform::Task<> PlayWorldCompletedSequence();

  platform::Weak<RewardRow> _rewardsHolder;
  float _delayBeforeClose = 1;
  float _delayBeforeNonDuplicableFly = 0.5f;

  platform::Late<Needs> _needs;
};

class RunEndedSceneController final : public RespondingPopupRoot<RunEndedScreenController> {};

}  // namespace client
