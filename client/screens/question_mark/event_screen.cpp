/*
 * Runs the scene of a question mark: it offers the options, reports the index of the chosen one
 * and plays the result it is handed. A choice goes from an option's slot through HandleChoice to
 * Response, unless currency is missing, which leads to an offer instead. For the result, the scene
 * controller calls the controller, which drives the view: the dice roll first, then the summary
 * appears, and the reward tiles fly off at the end. The data must be set before a result is shown,
 * because the result names its option by index.
 */
#include "client/screens/question_mark/event_screen.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/notices.h"
#include "client/contracts/screens/shop.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/inventory/transitions.h"
#include "client/run/machine/transition_context.h"
#include "client/state/bars/return_back.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/store/gem_payment.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using engine::QuestionMarkRvOptionType;

namespace {

// Whether the text contains an item, which the markup of descriptions marks with "<#".
bool NamesAnItem(const QuestionMarkEventOptionModel& option) {
  return option.TranslatedText.find("<#") != std::string::npos;
}

}  // namespace

// ---- The view

void QuestionMarkEventView::Describe(Description<QuestionMarkEventView>& type) {
  using Self = QuestionMarkEventView;
  type.Members<&Self::_eventOfferArea, &Self::_eventSummaryArea, &Self::_eventImage, &Self::_eventTitleText,
               &Self::_eventDescriptionText, &Self::_lookUpHint, &Self::_eventExitDescriptionText,
               &Self::_eventExitButtonText, &Self::_continueButton, &Self::_diceArea, &Self::_dice,
               &Self::_transitionArea, &Self::_symbolTransitionAnimationController, &Self::_delayBetweenAnimations,
               &Self::_delayBetweenRemovedSymbolsToAddedSymbols>();
}

void QuestionMarkEventView::HandleDataInternal() {
  _eventImage->SetPicture(GetModel().EventImage);
  _eventTitleText->SetText(GetModel().LocalizedTitleText);
  _eventDescriptionText->SetText(GetModel().LocalizedDescriptionText);
  // One option that names an item is enough to show the hint.
  _lookUpHint->SetActive(std::ranges::any_of(GetModel().QuestionMarkEventOptions, NamesAnItem));
}

// Takes its arguments by value because the coroutine still needs them after its first wait.
Task<> QuestionMarkEventView::ShowSummaryScreen(QuestionMarkEventOptionModel selectedOption,
                                                std::vector<SymbolTransitionAnimationModel> transitions) {
  _eventOfferArea->SetActive(false);
  _eventSummaryArea->SetActive(true);
  _transitionArea->SetActive(!transitions.empty());
  _eventExitDescriptionText->SetText(selectedOption.TranslatedResponseText);
  _eventExitButtonText->SetText(selectedOption.TranslatedResponseButtonText);

  // Locked until the symbols have finished moving, so the player can't leave in the middle of the
  // animation.
  _continueButton->SetInteractable(false);
  co_await PlaySymbolsAnimations(std::move(transitions));
  _continueButton->SetInteractable(true);
  ReactiveAction goesOn;
  const Subscription listening = goesOn.ExecuteWhenButtonClicked(*_continueButton);
  co_await AwaitFirstValue(goesOn);
}

Task<> QuestionMarkEventView::Roll(std::vector<std::int32_t> dice) {
  constexpr float SecondsBetweenFaces = 0.07f;
  constexpr int FacesUntilOneRests = 11;
  constexpr float SecondsToSeeThem = 0.8f;
  // Both dice and faces are used as numbers in names or positions, but dice count from 0 and faces
  // from 1. More dice than the scene has animators would make at() throw.
  const auto show = [this](std::size_t die, std::size_t face) {
    _dice.at(die)->GetNode().GetInChildren<Image>()->SetPicture(fmt::format("die_face.n{}", face));
  };
  _eventOfferArea->SetActive(false);
  _diceArea->SetActive(true);
  for (std::size_t resting = 0; resting < dice.size(); ++resting) {
    for (int shown = 0; shown < FacesUntilOneRests; ++shown) {
      // Begins at the die that comes to rest next, so those already resting keep their face.
      for (std::size_t die = resting; die < dice.size(); ++die) {
        // Steps of five modulo six pass through the six faces without a repeat. Die 0 shows 1, 6,
        // 5, 4, while die 1 is shifted by two and shows 3, 2, 1, 6.
        show(die, 1 + (static_cast<std::size_t>(shown) * 5 + die * 2) % 6);
      }
      co_await Pause(SecondsBetweenFaces);
    }
    // Replaces the last passing face with the real result before the die settles.
    show(resting, static_cast<std::size_t>(dice[resting]));
    _dice.at(resting)->SetTrigger("Rest");
  }
  co_await Pause(SecondsToSeeThem);
  _diceArea->SetActive(false);
}

// Plays the removed symbols first and the added ones second, as two separate groups. Both passes
// read the same list, so each copies out its part instead of moving it.
Task<> QuestionMarkEventView::PlaySymbolsAnimations(std::vector<SymbolTransitionAnimationModel> transitions) {
  using enum SymbolTransitionAnimationType;
  // Gets the whole list before it is split by kind.
  _symbolTransitionAnimationController->Explain(transitions);
  for (const SymbolTransitionAnimationType kind : {RemovedFromInventory, AddedToInventory}) {
    std::vector<SymbolTransitionAnimationModel> ofKind;
    std::ranges::copy_if(transitions, std::back_inserter(ofKind),
                         [kind](const auto& transition) { return transition.AnimationType == kind; });
    // Skips the pause as well, so an option that only adds symbols starts without delay.
    if (ofKind.empty()) continue;
    co_await _symbolTransitionAnimationController->PlayAnimations(std::move(ofKind), _delayBetweenAnimations);
    if (kind == RemovedFromInventory) {
      co_await DelaySeconds(_delayBetweenRemovedSymbolsToAddedSymbols, DestroyToken());
    }
  }
}

// ---- The controller

void QuestionMarkEventController::Describe(Description<QuestionMarkEventController>& type) {
  using Self = QuestionMarkEventController;
  type.Base<ControllerOfView>()
      .Members<&Self::_optionControllers, &Self::_optionClaimAllController, &Self::_optionClaimDoubleController,
               &Self::_rewardArea, &Self::_doubleEffect, &Self::_delayBeforeShowingDoubleEffect,
               &Self::_delayDoubleEffectDuration>();
}

// Connects the slots of the options and of both adverts to the same handler. The subscriptions end
// on deactivation, so activating again doesn't handle a choice twice.
Task<> QuestionMarkEventController::ActivateInternal() {
  std::vector<Weak<QuestionMarkEventOptionController>> slots = _optionControllers;
  slots.insert(slots.end(), {_optionClaimAllController, _optionClaimDoubleController});
  for (const auto& slot : slots) {
    slot->OptionSelected()
        .Subscribe([this](const QuestionMarkEventOptionModel& option) { HandleChoice(option).Forget(); })
        .AddTo(UntilDeactivated());
  }
  return MonoControllerWithResponse::ActivateInternal();
}

// Fills one slot for each option, and one of the two advert slots if an advert is offered.
Task<> QuestionMarkEventController::HandleDataInternal() {
  // Slots that are already active get new data without being activated again, which matters when
  // the data changes while the player is choosing.
  const auto show = [](QuestionMarkEventOptionController& slot, QuestionMarkEventOptionModel option) {
    return slot.SetData(std::move(option), /*andActivate=*/!slot.IsActive());
  };
  for (const QuestionMarkEventOptionModel& option : Data().QuestionMarkEventOptions) {
    // OptionIndex is also the slot's position, so at() throws if the event has more options than
    // the screen has slots.
    co_await show(*_optionControllers.at(static_cast<std::size_t>(option.OptionIndex)), option);
  }
  const QuestionMarkRvOptionType advert = Data().QuestionMarkRvOptionType;
  if (advert == QuestionMarkRvOptionType::None) co_return;
  co_await show(
      advert == QuestionMarkRvOptionType::RvClaimAll ? *_optionClaimAllController : *_optionClaimDoubleController,
      QuestionMarkEventOptionModel::CreateAdOption(advert));
}

// Takes the option by value, because the task runs on its own after the slot's event has returned.
Task<> QuestionMarkEventController::HandleChoice(QuestionMarkEventOptionModel option) {
  // Ignores taps on the options while a payment is open.
  if (_isOfferingCurrency) co_return;
  if (option.Status == QuestionMarkEventOptionType::UnavailableDueToCurrency) co_return co_await OfferCurrency(option);
  Response.OnNext(option.OptionIndex);
}

// If the player buys enough, the option can be chosen afterwards.
Task<> QuestionMarkEventController::OfferCurrency(QuestionMarkEventOptionModel option) {
  constexpr auto Source = AnalyticsOffersExposureSourceType::QuestionMarkEvent;
  // A requirement is there, because Create sets UnavailableDueToCurrency only if the list isn't
  // empty.
  const CurrencyRequirement cost = option.CurrencyRequirements.front();
  if (cost.ResourceType == engine::MetaGameResourceType::SoftCurrency) {
    // The shop opens without being awaited, so this path ends at once and doesn't set the flag.
    co_return ShowShopAndCloseNavBarScenes(_needs->Scenes, Source, ShopSectionType::Soft).Forget();
  }
  // Set before the first wait and cleared by the Hold on the way out, whether or not the player
  // pays.
  _isOfferingCurrency = true;
  const Hold offering([this] { _isOfferingCurrency = false; });
  const AnalyticsOffersExposureEvent offer(Source, option.TranslatedText,
                                           AnalyticsOffersExposureOfferType::HardCurrency);
  // Nothing goes to Response here. ShowEventScreen keeps waiting, and the player still has to
  // choose after paying.
  co_await HandlePayWithGems(_needs->PlayerData, _needs->Store, cost.CurrencyAmount, _needs->Toasts,
                             Make<AnalyticsOffersExposurePrepare>(_needs->Analytics, offer));
}

// Plays a result from the dice to the flight of the rewards. An unknown index is logged and shows
// nothing.
Task<> QuestionMarkEventController::ShowSummaryScreen(QuestionMarkResult result) {
  std::optional<QuestionMarkEventOptionModel> option = Data().OptionAt(result.ChosenIndex);
  if (!option) {
    co_return CrashlyticsBridge::LogException(fmt::format(
        "Index {0} not found in  Data.QuestionMarkEventOptions, the  Data.QuestionMarkEventOptions.Count: {1}",
        result.ChosenIndex, Data().QuestionMarkEventOptions.size()));
  }
  // Leaves before the dice and rewards too, not just before the text.
  if (option->SkipSummary) co_return;
  // Only a random result brings a text of its own. It goes into the copy from OptionAt, so the
  // data stays unchanged.
  if (!result.Response.empty()) option->TranslatedResponseText = std::move(result.Response);

  if (!result.Dice.empty()) co_await GetView().Roll(std::move(result.Dice));
  _rewardArea->SetActive(!result.Rewards.empty());
  // Kept as a task instead of being awaited at once. Otherwise the reward tiles would appear only
  // after the player had already continued.
  const Task<> goesOn = GetView().ShowSummaryScreen(*option, std::move(result.Transitions));
  const Tiles tiles = option->QuestionMarkRvOptionType == QuestionMarkRvOptionType::RvClaimDouble
                          ? co_await ShowDoubling(result.Rewards)
                          : _needs->RewardTiles.CreateRewardItems(result.Rewards, *_rewardArea);
  // Waits for the player to continue, so the tiles stay in place until then.
  co_await goesOn;

  std::vector<Task<>> flights;
  // Collects the flights first and waits for them together, so the tiles don't leave one after the
  // other. A tile that no longer exists is skipped.
  for (const auto& tile : tiles) {
    if (tile)
      flights.push_back(tile->FlyAndDestroy({.HolderDuringFlight = _rewardArea, .CancellationToken = DestroyToken()}));
  }
  co_await WhenAll(std::move(flights));
}

// The rewards arrive with the doubled amount. For 100 coins a tile shows 50, the effect plays, and
// a new tile counts from 50 up to 100.
Task<QuestionMarkEventController::Tiles> QuestionMarkEventController::ShowDoubling(ClientRewards rewards) {
  Tiles tiles;
  for (ClientRewardData half : rewards) {
    // Changes a copy, so the second loop still finds the full amount.
    half.Amount /= 2;
    tiles.push_back(_needs->RewardTiles.CreateRewardItem(half, *_rewardArea));
  }
  co_await DelaySeconds(_delayBeforeShowingDoubleEffect, DestroyToken());
  _doubleEffect->SetActive(true);
  co_await DelaySeconds(_delayDoubleEffectDuration, DestroyToken());
  _doubleEffect->SetActive(false);

  // Empties the list before it is filled again, so only the new tiles are returned and fly away
  // later. The old ones may have vanished during the delays, hence the check.
  for (const auto& tile : std::exchange(tiles, {})) {
    if (tile) tile->GetNode().DestroyNow();
  }
  for (const ClientRewardData& reward : rewards) {
    // Starting at half the amount continues from the number that the first tile showed, without a
    // visible jump.
    const RewardShowOptions countsUp{.MultiplyAmountStart = 0.5f, .MultiplyAmountEnd = 1.0f};
    tiles.push_back(_needs->RewardTiles.CreateRewardItem(reward, *_rewardArea, countsUp));
  }
  co_return tiles;
}

// ---- The scene

void QuestionMarkEventSceneController::Describe(Description<QuestionMarkEventSceneController>& type) {
  using Self = QuestionMarkEventSceneController;
  type.Base<SceneController>().Members<&Self::_questionMarkEventController, &Self::_scenesControllerTransitionAffect>();
}

Task<> QuestionMarkEventSceneController::ActivateInternal() {
  // Comes before the base activation, so the transition effect is already running when that is
  // awaited.
  if (_needs->Transition.ShouldPlayTransitionAnimation()) {
    _scenesControllerTransitionAffect->ShowControllerTransitionEffect();
  }
  co_await SceneController::ActivateInternal();
  // The top bar, the hidden navigation bar and the music are requested after the base activation.
  // All three are tied to deactivation, so leaving the scene gives them back.
  _needs->TopBar
      .ShowPlayerLevelWithProgressBar(*this, {TopBarItemType::Gem, TopBarItemType::Coins, TopBarItemType::PlayerLevel},
                                      SettingsIcon::Shown, /*isInTutorial=*/false)
      .AddTo(UntilDeactivated());
  // Hides the navigation bar, because its button below the options would look like another option.
  _needs->NavigationBar.Request(ReturnBackButtonModel::CreateHideNavBar("QuestionMarkEvent", *this))
      .AddTo(UntilDeactivated());
  _needs->Audio.PlayAndHold(AudioLinkType::QuestionMarkMusicLoop).AddTo(UntilDeactivated());
}

// The first call activates the controller. Later calls only replace its data.
Task<> QuestionMarkEventSceneController::SetQuestionMarkEventData(QuestionMarkEventModel model) {
  return _questionMarkEventController->SetData(std::move(model),
                                               /*andActivate=*/!_questionMarkEventController->IsActive());
}

// Returns the first index that arrives. The result isn't shown here; for that the caller uses
// ShowResultScreen.
Task<std::int32_t> QuestionMarkEventSceneController::ShowEventScreen() {
  // Runs beside the wait for a choice instead of delaying it.
  RefuseHastyTaps().Forget();
  return AwaitFirstValue(_questionMarkEventController->ControllerResponse());
}

Task<> QuestionMarkEventSceneController::ShowResultScreen(QuestionMarkResult result) {
  return _questionMarkEventController->ShowSummaryScreen(std::move(result));
}

Task<> QuestionMarkEventSceneController::RollUpScreen() {
  // Needs a UiFader on the controller's own node, since the result of Get is dereferenced
  // directly.
  return RollUp(*_questionMarkEventController->GetNode().Get<UiFader>());
}

}  // namespace client
