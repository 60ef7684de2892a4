// Shows a question mark's story, returns the player's choice, and then shows its result. It sends nothing to the
// engine.
#pragma once

#include "client/screens/question_mark/option.h"
#include "client/ui/controllers/response.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/scenes/scene_controller.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AudioLinkManager;
class IAPManager;
class InventorySymbolsTransitionAnimationController;
class IToastProvider;
class NavigationBarReturnBackHandler;
class ScenesController;
class ScenesControllerTransitionAffect;
class ScenesControllerTransitionContext;
struct SymbolTransitionAnimationModel;
class TopBarRequestsQueueController;

// The result of a choice.
struct QuestionMarkResult {
  std::int32_t ChosenIndex = 0;
  ClientRewards Rewards;
  std::vector<SymbolTransitionAnimationModel> Transitions;
  std::string Response = {};            // set if the result was random; otherwise the option has the text
  std::vector<std::int32_t> Dice = {};  // the dice that decided the result
};

class QuestionMarkEventView final : public View<QuestionMarkEventModel> {
 public:
  // Ends when the changes of symbols have been shown and the player continues.
  platform::Task<> ShowSummaryScreen(QuestionMarkEventOptionModel selectedOption,
                                     std::vector<SymbolTransitionAnimationModel> transitions);
  // The dice stop one after the other. The text follows afterwards.
  platform::Task<> Roll(std::vector<std::int32_t> dice);
  static void Describe(platform::Description<QuestionMarkEventView>& type);

 private:
  void HandleDataInternal() override;
  platform::Task<> PlaySymbolsAnimations(std::vector<SymbolTransitionAnimationModel> transitions);

  platform::Weak<platform::Node> _eventOfferArea;
  platform::Weak<platform::Node> _eventSummaryArea;
  platform::Weak<platform::Image> _eventImage;
  platform::Weak<AlreadyLocalizedVxText> _eventTitleText;
  platform::Weak<AlreadyLocalizedVxText> _eventDescriptionText;
  platform::Weak<platform::Node> _lookUpHint;
  platform::Weak<AlreadyLocalizedVxText> _eventExitDescriptionText;
  platform::Weak<AlreadyLocalizedVxText> _eventExitButtonText;
  platform::Weak<platform::Button> _continueButton;
  platform::Weak<platform::Node> _diceArea;
  std::vector<platform::Weak<platform::Animator>> _dice;
  platform::Weak<platform::Node> _transitionArea;
  platform::Weak<InventorySymbolsTransitionAnimationController> _symbolTransitionAnimationController;
  float _delayBetweenAnimations = 0.3f;
  float _delayBetweenRemovedSymbolsToAddedSymbols = 0.5f;
};

// Returns the index of the chosen option.
class QuestionMarkEventController final
    : public MonoControllerWithResponse<QuestionMarkEventModel, QuestionMarkEventView, std::int32_t> {
 public:
  struct Needs {
    IToastProvider& Toasts;
    engine::IAnalyticsEventProvider& Analytics;
    ScenesController& Scenes;
    PlayerDataController& PlayerData;
    IAPManager& Store;
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Ends when the player has closed the summary and the rewards have flown away.
  platform::Task<> ShowSummaryScreen(QuestionMarkResult result);
  static void Describe(platform::Description<QuestionMarkEventController>& type);

 private:
  using Tiles = std::vector<RewardItemDisplayPrefabsProvider::Tile>;

  platform::Task<> ActivateInternal() override;
  platform::Task<> HandleDataInternal() override;
  platform::Task<> HandleChoice(QuestionMarkEventOptionModel option);
  platform::Task<> OfferCurrency(QuestionMarkEventOptionModel option);
  platform::Task<Tiles> ShowDoubling(ClientRewards rewards);

  std::vector<platform::Weak<QuestionMarkEventOptionController>> _optionControllers;
  platform::Weak<QuestionMarkEventOptionController> _optionClaimAllController;
  platform::Weak<QuestionMarkEventOptionController> _optionClaimDoubleController;
  platform::Weak<platform::Node> _rewardArea;
  platform::Weak<platform::Node> _doubleEffect;
  float _delayBeforeShowingDoubleEffect = 1;
  float _delayDoubleEffectDuration = 2;

  platform::Late<Needs> _needs;
  bool _isOfferingCurrency = false;
};

class QuestionMarkEventSceneController final : public SceneController {
 public:
  struct Needs {
    const ScenesControllerTransitionContext& Transition;
    TopBarRequestsQueueController& TopBar;
    NavigationBarReturnBackHandler& NavigationBar;
    AudioLinkManager& Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // May also be called while the player is choosing.
  platform::Task<> SetQuestionMarkEventData(QuestionMarkEventModel model);
  platform::Task<std::int32_t> ShowEventScreen();
  platform::Task<> ShowResultScreen(QuestionMarkResult result);
  platform::Task<> RollUpScreen();

  static void Describe(platform::Description<QuestionMarkEventSceneController>& type);

 private:
  platform::Task<> ActivateInternal() override;

  platform::Weak<QuestionMarkEventController> _questionMarkEventController;
  platform::Weak<ScenesControllerTransitionAffect> _scenesControllerTransitionAffect;
  platform::Late<Needs> _needs;
};

}  // namespace client
