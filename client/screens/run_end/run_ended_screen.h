// Closes a run, until the player sails on. The shop and the relics open over it. After a victory the world's rewards
// fly to their places first, and an advert doubles the currencies among them. Whatever fails on the way, it ends.
#pragma once

#include "client/screens/run_end/run_ended_view.h"
#include "client/ui/controllers/response.h"
#include "client/ui/scenes/popups.h"
#include "client/ui/scenes/scene_consts.h"

namespace client {

class AudioLinkManager;
class FeaturePages;
class Harvest;
class HeroPlayRequests;
class NewFeaturesGreeter;
class PlayButtonModelFactory;
class RewardRow;
class ShowGameModifiersContext;

platform::Task<> ShowRunFinishedScreen(ScenesController& scenes, RunEndedModel model);

class RunEndedScreenController final
    : public MonoControllerWithResponse<RunEndedModel, RunEndedScreenView, WorldClearedResponseType> {
 public:
  void Inject(AudioLinkManager& audioLink, const ShowGameModifiersContext& showGameModifiersContext,
              NewFeaturesGreeter& newFeatures, ScenesController& scenes, NavigationTabs tabs,
              const RunEndedModelFactory& models, const Harvest& harvest, HeroPlayRequests& playRequests,
              const PlayButtonModelFactory& playButtons, const FeaturePages& featurePages) {
    _audioLink = audioLink;
    _showGameModifiersContext = showGameModifiersContext;
    _newFeatures = newFeatures;
    _scenes = scenes;
    _tabs = tabs;
    _models = models;
    _harvest = harvest;
    _playRequests = playRequests;
    _playButtons = playButtons;
    _featurePages = featurePages;
  }
  platform::Task<> SetData(RunEndedModel data, bool andActivate) override;

  static void Describe(platform::Description<RunEndedScreenController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  platform::Task<> Collect();
  // They introduce themselves first, if they never have.
  platform::Task<> SailWith(OtherHero other);
  platform::Task<> PlayAndRespond();
  platform::Task<> PlayWorldCompletedSequence();

  platform::Weak<RewardRow> _rewardsHolder;
  float _delayBeforeClose = 1;
  float _delayBeforeNonDuplicableFly = 0.5f;

  platform::Ptr<AudioLinkManager> _audioLink;
  platform::Ptr<const ShowGameModifiersContext> _showGameModifiersContext;
  platform::Ptr<NewFeaturesGreeter> _newFeatures;
  platform::Ptr<ScenesController> _scenes;
  NavigationTabs _tabs;
  platform::Ptr<const RunEndedModelFactory> _models;
  platform::Ptr<const Harvest> _harvest;
  platform::Ptr<HeroPlayRequests> _playRequests;
  platform::Ptr<const PlayButtonModelFactory> _playButtons;
  platform::Ptr<const FeaturePages> _featurePages;
  bool _isCollecting = false;
};

class RunEndedSceneController final : public RespondingPopupRoot<RunEndedScreenController> {};

}  // namespace client
