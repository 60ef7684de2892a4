// Closes a run. After a defeat the player says where to go; after a victory the world's rewards fly to their places,
// and an advert doubles the currencies among them. Whatever fails on the way, it answers.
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
// Opens the tab that the player has asked for there, if any, once the next run has begun.
void GoOnTo(WorldClearedResponseType destination, ScenesController& scenes, NavigationTabs tabs);

class RunEndedScreenController final
    : public MonoControllerWithResponse<RunEndedModel, RunEndedScreenView, WorldClearedResponseType> {
 public:
  void Inject(AudioLinkManager& audioLink, const ShowGameModifiersContext& showGameModifiersContext,
              PlayerDataController& playerData) {
    _audioLink = audioLink;
    _showGameModifiersContext = showGameModifiersContext;
    _playerData = playerData;
  }
  platform::Task<> SetData(RunEndedModel data, bool andActivate) override;

  static void Describe(platform::Description<RunEndedScreenController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  platform::Task<> PlayAndRespond();
  platform::Task<> PlayWorldCompletedSequence();

  platform::Weak<RewardRow> _rewardsHolder;
  float _delayBeforeClose = 1;
  float _delayBeforeNonDuplicableFly = 0.5f;

  platform::Ptr<AudioLinkManager> _audioLink;
  platform::Ptr<const ShowGameModifiersContext> _showGameModifiersContext;
  platform::Ptr<PlayerDataController> _playerData;
};

class RunEndedSceneController final : public RespondingPopupRoot<RunEndedScreenController> {};

}  // namespace client
