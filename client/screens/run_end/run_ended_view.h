#pragma once

#include <vector>

#include "client/contracts/screens/run_destination.h"
#include "client/screens/run_end/run_ended_model.h"
#include "client/ui/controllers/view.h"
#include "client/ui/states/state_animator.h"
#include "platform/async/answer.h"

namespace platform {
class Button;
class Image;
class Localize;
class Slider;
}  // namespace platform

namespace client {

class AdsManager;
class StageTrail;
class UiFader;
class VxTextTemplate;

class RunEndedStateAnimator final : public StateAnimator<RunEndedScreenType> {};

class RunEndedScreenView final : public View<RunEndedModel> {
 public:
  struct Needs {
    AdsManager& Ads;
  };

  struct Choice {
    WorldClearedResponseType Destination = WorldClearedResponseType::PlayNormalGame;
    bool DidWatchAdvert = false;
  };

  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;

  // Returns the first choice. An advert that fails doesn't count.
  platform::Task<Choice> AwaitUserInput() { return _choice.Wait(); }
  // Only for a victory, because a defeat shows its buttons from the start.
  void ShowButtons() { _runEndedStateAnimator->SetTrigger("ShowButtons"); }
  void HideButtons() { _runEndedStateAnimator->SetTrigger("HideButtons"); }

  static void Describe(platform::Description<RunEndedScreenView>& type);

 private:
  using Nodes = std::vector<platform::Weak<platform::Node>>;

  platform::Task<> SetDataInternal() override;
  void SyncTutorialView();
  void ChooseOnClick(platform::Button& button, WorldClearedResponseType destination);
  platform::Task<> WatchRV();

  platform::Weak<UiFader> _fader;
  platform::Weak<RunEndedStateAnimator> _runEndedStateAnimator;
  platform::Weak<platform::Localize> _title;
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<VxTextTemplate> _worldText;
  platform::Weak<VxTextTemplate> _stageNumberText;
  platform::Weak<StageTrail> _trail;
  platform::Weak<VxTextTemplate> _bestStageNumberText;
  platform::Weak<VxTextTemplate> _stageCurrencyText;
  platform::Weak<platform::Slider> _stageProgressSlider;
  platform::Weak<platform::Node> _rewardsArea;
  platform::Weak<platform::Button> _continueButton;
  platform::Weak<platform::Button> _watchAdForDoubleRewardsButton;
  platform::Weak<platform::Button> _goToShopButton;
  platform::Weak<platform::Button> _goToRelicScreenButton;
  platform::Weak<VxTextTemplate> _tutorialStageCurrencyText;
  platform::Weak<VxTextTemplate> _tutorialStageCurrencyGoalText;
  Nodes _objectsToHideOnTutorialDefeat;
  Nodes _objectsToHideOnTutorialVictory;

  platform::Late<Needs> _needs;
  platform::Answer<Choice> _choice;
  bool _isWatching = false;
};

}  // namespace client
