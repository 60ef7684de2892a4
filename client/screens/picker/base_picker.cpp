/*
 * Runs one offer of cards from its display to the player's answer. Display stores the data, fills
 * in the stage, cards and texts, and then waits for _answer, which HandlePick or RerollRequested
 * gives after their reports and animations. Both first take the flag _isUndecided, so that only
 * one decision counts; OnClickedWatchAd borrows it while an advert runs. A pick or skip hides the
 * picker, whereas a reroll leaves it up for the next call of Display. Derived pickers add their
 * own parts through the virtual methods.
 */
#include "client/screens/picker/base_picker.h"

#include <fmt/core.h>

#include <algorithm>

#include "client/analytics/events/offers_exposure.h"
#include "client/analytics/events/run.h"
#include "client/contracts/screens/consecutive_login.h"
#include "client/contracts/screens/inventory.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/screens/picker/modifiers.h"
#include "client/screens/picker/option_button.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/progress_dto.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/async/application.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using engine::PickActionType;

namespace {

// Seconds. Keeps the bar from appearing for a moment between two offers.
constexpr float TopBarReturnsAfter = 0.5f;

}  // namespace

void BasePicker::Describe(Description<BasePicker>& type) {
  type.Members<&BasePicker::_animator, &BasePicker::_fader, &BasePicker::_buttons,
               &BasePicker::_pickerModifierController, &BasePicker::_stageNumberText, &BasePicker::_nextStageText,
               &BasePicker::_rerollButton, &BasePicker::_rerollTokenCostText, &BasePicker::_inputCooldown>()
      .Tagged(Operation::Of<&BasePicker::OnInventoryClick>());
}

void BasePicker::Inject(const Needs& needs) {
  _needs = needs;
  EventBus::RegisterAndTrackForDestroy(*this);
}

void BasePicker::Awake() {
  for (const Weak<ItemPickerButton>& card : _buttons) {
    // Captures a copy of the weak pointer, so each handler keeps its own card after the loop has
    // ended.
    card->Clicked().Add([this, card] { HandlePick(*card).Forget(); }).AddTo(UntilDestroyed());
  }
  _rerollButton->Clicked.Add([this] { OnClickedReroll(); }).AddTo(UntilDestroyed());
}

void BasePicker::OnEventReceived(const GameFeatureSetEvent& event) {
  // This class only stores the flag, for derived pickers. IsRerollFeatureOn asks the game data
  // instead.
  if (event.Type == GameFeatureSetEvent::FeatureType::Reroll) _isRerollActive = event.IsActive;
}

Task<ItemPickerInputResult> BasePicker::Display(PickerData pickerData) {
  // Must come first, because everything below, including the top bar request, reads _pickerData.
  _pickerData = std::move(pickerData);
  // Without this, the wait at the end could return the answer to the previous offer.
  _answer.Reset();
  DisposalList display;
  RequestTopBar().AddTo(display);
  if (_pickerData.Rules().SourceType == engine::SourceType::ConsecutiveLogins) {
    co_await ShowConsecutiveLoginEffectIfDue(_needs->Scenes, ConsecutiveLoginEffectType::SpecialPick);
  }

  GetNode().SetActive(true);
  ShowStage();
  InitializePickerOptions();
  DisplayInternal(display);
  ShowWords();
  TheLocalization().Localized.Add([this] { ShowWords(); }).AddTo(display);
  // A counter of 0 means a new offer, for which the picker makes its entrance. Any higher value
  // means that the picker is on the screen already and only its cards change.
  _animator->SetTrigger(_pickerData.EntityPickInputState->RerollCounter == 0 ? "Show" : "Reroll");

  // Has to use the same clock as IsCoolingDown. With a cooldown of 0.5 and a start at 12.0
  // seconds, that method returns true until 12.5.
  _inputUnlockTime = Application::Loop().Seconds(Clock::Real) + _inputCooldown;
  // Set only when the cards are in place, so earlier taps are ignored. The player can decide from
  // here on, even while the fader is still at work.
  _isUndecided = true;
  co_await _fader->DisplayAsync();
  co_return co_await _answer.Wait();
}

// Needs the cards to be bound already, because RaritiesOnOffer reads the rarities from them.
void BasePicker::ShowWords() {
  RefreshRerollButton();
  _pickerModifierController->ShowPickerModifiers(_pickerData.Rules(), RaritiesOnOffer());
}

// Gems are shown only if the reroll is paid with them. The bar stays in this state for as long as
// the caller keeps the returned hold.
Hold BasePicker::RequestTopBar() const {
  if (_pickerData.RerollCurrency != VisualResourceType::HardCurrency)
    return _needs->TopBar.HideAll(*this, TopBarReturnsAfter);
  return _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Gem}, SettingsIcon::Hidden, TopBarReturnsAfter);
}

void BasePicker::ShowStage() const {
  const std::int64_t present = _needs->GameData.PresentStageIndex().Data().Value();
  const std::int64_t next = _needs->GameData.StageCompletedIndex().Data().Value();
  // After a stage has been paid, shows the next one instead. There is no next one after a world's last stage.
  const bool isBetweenStages = present != next && next < _needs->GameData.WorldStagesCount();
  _stageNumberText->GetNode().SetActive(!isBetweenStages);
  _nextStageText->GetNode().SetActive(isBetweenStages);
  // Indices start at 0, the displayed numbers at 1. With present 2 and next 3 in a world of 10
  // stages, this shows 4. With present 9 and next 10, the other text stays and shows 10.
  _nextStageText->SetParams(next + 1);
  _stageNumberText->SetParams(present + 1, _needs->GameData.StageCurrency().Data().Value(),
                              _needs->GameData.StageCost().Data().Value(), _needs->GameData.RemainingSpins().Value());
}

void BasePicker::InitializePickerOptions() const {
  // Hides all cards, because each plays its animation when it appears.
  for (const Weak<ItemPickerButton>& card : _buttons) card->GetNode().SetActive(false);

  const std::vector<engine::EntityMetadataReferencesDTO>& options = _pickerData.Entities;
  for (std::size_t i = 0; i < options.size(); ++i) {
    if (i >= _buttons.size()) {
      // Options beyond the last button are reported and left out. Each one makes its own report,
      // so 5 options on 3 buttons give two.
      CrashlyticsBridge::LogException(
          fmt::format("Not supporting this amount of options! {0}\nNeed To add more button prefabs to picker: {1}",
                      options.size(), GetNode().Name()));
      continue;
    }
    _buttons[i]->GetNode().SetActive(true);
    _buttons[i]->Bind(options[i], IsNew(options[i].EntityId));
  }
}

bool BasePicker::IsNew(const Guid& item) const {
  const auto* const seen = _needs->PlayerData.Progress().Value()->StatisticsTracker.EntitiesStatistics.Find(item);
  // After a reroll, the engine has counted the present cards already. Otherwise it counts them only when the player has
  // answered.
  const std::int64_t countedAlready = _pickerData.EntityPickInputState->RerollCounter > 0 ? 1 : 0;
  // An item without statistics is new. After a reroll, an amount of 1 is the present appearance,
  // so the item is still new, and 2 means it was seen before. Without a reroll, only 0 is new.
  return !seen || seen->AppearedInPickerAmount <= countedAlready;
}

// Treats the active cards as the offer, so the result is right only after InitializePickerOptions.
std::vector<engine::RarityType> BasePicker::RaritiesOnOffer() const {
  std::vector<engine::RarityType> rarities;
  for (const Weak<ItemPickerButton>& card : _buttons) {
    if (card->GetNode().IsActiveSelf()) rarities.push_back(card->Rarity());
  }
  return rarities;
}

// An offer without a cost hides the label, which differs from a cost of 0: that one reads as free
// in any currency. Only the last case also shows whether the player can afford it.
void BasePicker::RefreshRerollButton() {
  const PickerData& offer = _pickerData;
  _rerollTokenCostText->GetNode().SetActive(offer.RerollCost.has_value());
  if (!offer.RerollCost) return;
  _rerollTokenCostText->SetText(
      offer.RerollCost == 0 ? ScriptLocalization::Code::Free()
      : offer.RerollCurrency == VisualResourceType::RerollToken
          ? ScriptLocalization::Code_Picker::RerollTokenCostFormat(*offer.RerollCost)
          : GetCurrencyFormatted(*offer.RerollCost, offer.RerollCurrency, offer.CanAffordReroll()));
}

bool BasePicker::IsCoolingDown() const { return Application::Loop().Seconds(Clock::Real) < _inputUnlockTime; }

bool BasePicker::IsRerollFeatureOn() const { return _needs->GameData.GetFeature(engine::FeatureType::Reroll); }

// The advert is checked last, so the placement isn't looked up for an offer that can't be rerolled
// anyway.
bool BasePicker::CanRerollWithAdvert(const std::string& placement) const {
  return _pickerData.IsRerollable && IsRerollFeatureOn() && _needs->Ads.PlacementsReadyState().At(placement);
}

// Tells a reroll that is blocked by too few relics from one that is blocked for another reason.
// Owning 2 of 3 required relics gives true; owning 3, or having no relic data, gives false.
bool BasePicker::LacksRelics() const {
  const std::optional<PickerRelicsRerollData>& relics = _pickerData.RelicsRerollData;
  return !_pickerData.IsRerollable && relics && relics->OwnedRelicsAmount < relics->RequiredRelicsAmount;
}

// Call this only for an offer with a RerollCost, which is dereferenced here. The purchase isn't
// awaited and decides nothing, so the offer stays open meanwhile.
void BasePicker::OfferMissingGems(IAPManager& store) const {
  constexpr auto source = AnalyticsOffersExposureSourceType::RerollRelicPicker;
  const auto exposure = Make<AnalyticsOffersExposurePrepare>(
      _needs->RunAnalytics, AnalyticsOffersExposureEvent(source, platform::ToString(source)));
  store.PurchaseClosestMissingAmountOfGems(_pickerData.RerollCurrencyOwned, *_pickerData.RerollCost, exposure).Forget();
}

// A null card means that the player skips the offer.
Task<> BasePicker::HandlePick(Ptr<const ItemPickerButton> card) {
  // Reads and clears the flag in one step before anything is awaited, so a second tap during the
  // animation ends here.
  if (!std::exchange(_isUndecided, false)) co_return;
  // Copies the item before the first wait, so the later steps don't need the card any more.
  const auto option = card ? std::optional(card->Item()) : std::nullopt;
  if (card) card->NoteChosen();
  ReportItemPicked(option, option ? "Picked" : "Skip");
  co_await HandlePickInternal();

  _fader->HideImmediate();
  GetNode().SetActive(false);
  SendAnalytics(_needs->RunAnalytics,
                EntityPickAnalyticsEvent{.EntityId = option ? std::optional(option->EntityId) : std::nullopt,
                                         .BoosterId = option ? option->EntityBoosterId : std::nullopt,
                                         .EntityTypeName = _pickerData.EntityType});
  // Comes last, because it lets Display return. By then the picker is hidden and the event is
  // sent.
  _answer.Give({option ? PickActionType::Pick : PickActionType::Skip, option});
}

Task<> BasePicker::RerollRequested(bool watchRerollAd) {
  if (!std::exchange(_isUndecided, false)) co_return;
  ReportItemPicked(std::nullopt, "Rerolled");
  co_await OnClickedRerollInternal();

  // A reroll for an advert is reported with a cost of 0, and so is one that has no cost.
  SendAnalytics(
      _needs->RunAnalytics,
      RerollEntityPickAnalyticsEvent{_pickerData.EntityType, watchRerollAd ? 0 : _pickerData.RerollCost.value_or(0)});
  _answer.Give({watchRerollAd ? PickActionType::RerollWithRv : PickActionType::Reroll});
}

Task<> BasePicker::OnClickedWatchAd(std::string placement) {
  if (!std::exchange(_isUndecided, false)) co_return;
  // Blocks picks while the advert runs, and gives the decision back afterwards, also if showing
  // the advert throws.
  Hold watching([this] { _isUndecided = true; });
  const bool wasWatched = co_await _needs->Ads.ShowAdForReward(std::move(placement));
  // Must come before RerollRequested, which would find the flag cleared and do nothing.
  watching.Dispose();
  // If the advert wasn't watched, the offer simply stays open. The picker may also have been
  // destroyed during the wait, and then no reroll may start.
  if (wasWatched && !IsDestroyed()) co_await RerollRequested(/*watchRerollAd=*/true);
}

void BasePicker::ReportItemPicked(std::optional<engine::EntityMetadataReferencesDTO> item, std::string result) const {
  _needs->Analytics.OnItemPicked(_needs->GameData,
                                 {_pickerData.EntityType, _pickerData.Entities, item, std::move(result)});
}

void BasePicker::OnInventoryClick() { ShowInventoryPanel(); }

}  // namespace client
