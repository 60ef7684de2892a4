#pragma once

#include <vector>

#include "client/screens/run_end/run_ended_model.h"
#include "client/ui/controllers/view.h"
#include "client/ui/states/state_animator.h"
#include "platform/async/answer.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Image;
class Label;
class Localize;
class Slider;
}  // namespace platform

namespace client {

class AdsManager;
class AlreadyLocalizedVxText;
class DescriptionParser;
class Haul;
class RunDeeds;
class StageTrail;
class UiFader;
class VxTextTemplate;
class WayOnward;

class RunEndedStateAnimator final : public StateAnimator<RunEndedScreenType> {};

class RunEndedScreenView final : public View<RunEndedModel> {
 public:
  struct Choice {
    bool DidWatchAdvert = false;  // in place of going on
  };

  void Inject(AdsManager& adverts, DescriptionParser& descriptions) {
    _adverts = adverts;
    _descriptions = descriptions;
  }
  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;

  // The first counts. An advert that fails is no choice.
  platform::Task<Choice> AwaitUserInput() { return _choice.Wait(); }
  // These are no choice either: the player comes back to this page.
  platform::Event<> ToCollect;
  platform::Event<> ToRelics;
  platform::Event<OtherHero> ToHero;
  platform::Event<UnlockFeaturesType> ToFeature;
  void ShowWaiting(WaitingAtHome waiting);
  // What the run has brought takes the place of how it went.
  void ShowMore(const ClientRewards& brought);
  // An advert for the rewards once more: that is asked before all else.
  bool OffersMore() const;
  // From then on, once the player has seen what there is.
  void LetLeaveTheRest() { _mayLeaveTheRest = true; }
  // A defeat has its buttons from the start.
  void ShowButtons() { _runEndedStateAnimator->SetTrigger("ShowButtons"); }
  void HideButtons() { _runEndedStateAnimator->SetTrigger("HideButtons"); }
  // After an advert, which leads nowhere.
  void AskAgain();

  static void Describe(platform::Description<RunEndedScreenView>& type);

 private:
  using Nodes = std::vector<platform::Weak<platform::Node>>;

  platform::Task<> SetDataInternal() override;
  // Terms.
  std::string Title() const;
  std::string WayOn() const;
  void ShowStages();
  void ShowPayment();
  void ShowRewards();
  void ShowWhatOpens();
  void ShowOtherHeroes();
  void SyncTutorialView();
  platform::Task<> WatchRV();

  platform::Weak<UiFader> _fader;
  platform::Weak<RunEndedStateAnimator> _runEndedStateAnimator;
  platform::Weak<platform::Localize> _title;
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<VxTextTemplate> _worldText;
  platform::Weak<WayOnward> _wayOnward;
  platform::Weak<VxTextTemplate> _stageNumberText;
  platform::Weak<StageTrail> _trail;
  platform::Weak<VxTextTemplate> _bestStageNumberText;
  platform::Weak<AlreadyLocalizedVxText> _stageCurrencyText;
  platform::Weak<platform::Slider> _stageProgressSlider;
  platform::Weak<platform::Node> _newBest;
  platform::Weak<RunDeeds> _deeds;
  Nodes _celebration;  // of a win, or of a stage that was never reached before
  platform::Weak<AlreadyLocalizedVxText> _lesson;
  platform::Weak<AlreadyLocalizedVxText> _newSymbols;
  platform::Weak<platform::Node> _opened;
  platform::Template<platform::Button> _openedFeature;
  platform::Weak<AlreadyLocalizedVxText> _opening;  // tomorrow
  platform::Weak<Haul> _haul;
  platform::Weak<platform::Node> _rewardsArea;  // of what an advert would double
  // The second, a smaller one, leads past what the player has chosen to leave.
  std::vector<platform::Weak<platform::Button>> _continueButtons;
  platform::Weak<platform::Button> _watchAdForDoubleRewardsButton;
  bool _offersDoubling = true;  // for that advert
  platform::Weak<platform::Button> _collectButton;
  platform::Weak<platform::Label> _prizes;  // how many it collects
  platform::Weak<platform::Button> _goToRelicScreenButton;
  platform::Weak<platform::Node> _otherHeroes;
  platform::Template<platform::Button> _otherHero;  // with a picture, and a mark for whoever is new
  platform::Weak<VxTextTemplate> _tutorialStageCurrencyText;
  platform::Weak<VxTextTemplate> _tutorialStageCurrencyGoalText;
  Nodes _objectsToHideOnTutorialDefeat;
  Nodes _objectsToHideOnTutorialVictory;
  Nodes _news;  // of the run
  Nodes _story;
  platform::Weak<platform::Node> _gains;
  platform::Weak<AlreadyLocalizedVxText> _starsAhead;

  platform::Ptr<AdsManager> _adverts;
  platform::Ptr<DescriptionParser> _descriptions;
  platform::Answer<Choice> _choice;
  bool _isWatching = false;
  bool _mayLeaveTheRest = false;
  bool _isWayOpen = false;
  bool _leadsToRelics = false;
};

}  // namespace client
