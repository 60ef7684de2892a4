// Screens, the board and the run report here what has happened, without knowing the tutorial. Subscribers are called
// before the report returns. Later subscribers don't get it.
#pragma once

#include <functional>
#include <optional>

#include "client/contracts/tutorial_types.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"
#include "platform/core/weak.h"
#include "platform/drawing/geometry.h"
#include "platform/reactive/subject.h"

namespace engine {
struct ComponentActivatedEvent;
struct PreSpinInputState;
}  // namespace engine

namespace platform {
class Node;
}

namespace client {

struct GainsDisplayModelGroup;
struct HeroLevelUpProgressModel;
struct MidRunShopModel;
class SlotItem;
struct SlotSpinResult;

class TutorialGlobalEvents {
  template <class T = platform::Unit>
  using Stream = platform::Observable<T>;
  // Valid only until the call returns.
  template <class T>
  using Lent = platform::Ptr<const T>;

 public:
  using PreSpinState = platform::Ref<const engine::PreSpinInputState>;

  // Reports of the board.
  void OnNewPreSpinInputState(PreSpinState state) { _preSpinInputState.Set(std::move(state)); }
  void OnSpinEnded(platform::Ref<const SlotSpinResult> slotSpinResult);
  void AddSymbolToEmptyLocation(platform::Weak<SlotItem> slotItem) { LastAddedToEmptyLocationSlotItem = slotItem; }
  void OnComponentActivated(const engine::ComponentActivatedEvent& event) { _componentActivated.OnNext(&event); }
  void OnShowCellCoinGainDisplay(const GainsDisplayModelGroup& gains) { _showCellCoinGainDisplay.OnNext(&gains); }
  void OnStageBalanceProgressBarChange() { _stageBalanceProgressBarChange.OnNext(); }
  void OnAnimateGainEnded() { _onAnimateGainEnded.OnNext(); }
  void OnMultipleSpinAmountChange() { _multipleSpinAmountChange.OnNext(); }

  // Absent unless the run waits for the player to spin.
  platform::ReadOnlyReactiveProperty<PreSpinState> PreSpinInputState() const { return _preSpinInputState; }
  Stream<> SpinEnded() const { return _spinEnded; }
  Stream<Lent<engine::ComponentActivatedEvent>> ComponentActivated() const { return _componentActivated; }
  Stream<Lent<GainsDisplayModelGroup>> ShowCellCoinGainDisplay() const { return _showCellCoinGainDisplay; }
  Stream<> StageBalanceProgressBarChange() const { return _stageBalanceProgressBarChange; }
  Stream<> AnimateGainEnded() const { return _onAnimateGainEnded; }
  Stream<> MultipleSpinAmountChange() const { return _multipleSpinAmountChange; }

  platform::Ref<const SlotSpinResult> LastSpinResult;
  platform::Weak<SlotItem> LastAddedToEmptyLocationSlotItem;

  // Reports of the time between two spins.
  void OnPickerShowed() { _pickerShowed.OnNext(); }
  void OnPickerItemClicked(const platform::Node& image);
  void OnMidRunShopOpened(const MidRunShopModel& data) { _midRunShopOpened.OnNext(&data); }
  void OnStageCompletedStarted() { _stageCompletedEventStarted.OnNext(); }
  void OnStageBalanceProgressBarChangedToNewStageFinished() { _stageProgressBarFinishedAnimation.OnNext(); }
  // Returns false if there are no subscribers. Otherwise the caller must wait until a subscriber has disposed the
  // token.
  bool OnPreStageDifficultyModifiersAppear(const platform::Ref<platform::Disposable>& token);
  void OnLevelUpClaimed() { _levelUpClaimed.OnNext(); }
  void OnShowHeroLevelUpFinished(const HeroLevelUpProgressModel& model) { _showHeroLevelUpFinished.OnNext(&model); }
  void OnRunFinishedContinueInputClicked() { _runFinishedContinueInputClicked.OnNext(); }

  Stream<> PickerShowed() const { return _pickerShowed; }
  Stream<> PickerPick() const { return _pickerPick; }
  Stream<Lent<MidRunShopModel>> MidRunShopOpened() const { return _midRunShopOpened; }
  Stream<> StageCompletedEventStarted() const { return _stageCompletedEventStarted; }
  Stream<> StageProgressBarFinishedAnimation() const { return _stageProgressBarFinishedAnimation; }
  Stream<platform::Ref<platform::Disposable>> PreStageDifficultyModifiersAppear() const {
    return _preStageDifficultyModifiersAppear;
  }
  Stream<> LevelUpClaimed() const { return _levelUpClaimed; }
  Stream<Lent<HeroLevelUpProgressModel>> ShowHeroLevelUpFinished() const { return _showHeroLevelUpFinished; }
  Stream<> RunFinishedContinueInputClicked() const { return _runFinishedContinueInputClicked; }

  platform::Vector2 LastPickedItemScreenPosition;  // as fractions of the screen's size

  // Reports from outside of a run.
  void OnNavBarBackButtonClicked() { _navBarBackButtonClicked.OnNext(); }
  // Without a lesson for offers and confirmations of the shops, because they belong to no lesson.
  void OnTutorialButtonClicked(std::optional<TutorialFeatureType> lesson = {}) {
    _tutorialButtonClicked.OnNext(lesson);
  }
  void OnFirstTimeChestOpened() { _firstTimeChestOpened.OnNext(); }
  void OnFirstChestOpenedFinished(platform::Guid freeToUpGradePermaItemId) {
    _permaItemFeatureInGatchFinished.OnNext(freeToUpGradePermaItemId);
  }
  void OnStartGiftRvFTUE() { _startGiftRvFTUE.OnNext(); }
  void OnClaimRvGift() { _claimFreeRvGift.OnNext(); }

  Stream<std::optional<TutorialFeatureType>> TutorialButtonClicked() const { return _tutorialButtonClicked; }
  Stream<> NavBarBackButtonClicked() const { return _navBarBackButtonClicked; }
  Stream<> FirstTimeChestOpened() const { return _firstTimeChestOpened; }
  Stream<platform::Guid> PermaItemFeatureInGatchFinished() const { return _permaItemFeatureInGatchFinished; }
  Stream<> StartGiftRvFTUE() const { return _startGiftRvFTUE; }
  Stream<> ClaimedFreeRvGift() const { return _claimFreeRvGift; }

  // The lesson about chests waits while this is held.
  platform::Hold RequestDelayChestFTUE() { return _delayChestFTUE.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> DelayChestFTUE() const {
    return _delayChestFTUE.OnSharedResourceAccessStatusChange();
  }

  // The run waits for this before it handles each input state. It throws if the tutorial's step does.
  platform::Task<> HandleInputStateBeforeMainGameState();
  // There can be only one such function. These holds aren't counted: the end of any hold removes the present function.
  platform::Hold SetFuncToHandleInputStateBeforeMainGameState(std::function<platform::Task<>()> action);

 private:
  platform::ReactiveProperty<PreSpinState> _preSpinInputState;
  platform::Subject<> _spinEnded;
  platform::Subject<Lent<engine::ComponentActivatedEvent>> _componentActivated;
  platform::Subject<Lent<GainsDisplayModelGroup>> _showCellCoinGainDisplay;
  platform::Subject<> _stageBalanceProgressBarChange;
  platform::Subject<> _onAnimateGainEnded;
  platform::Subject<> _multipleSpinAmountChange;

  platform::Subject<> _pickerShowed;
  platform::Subject<> _pickerPick;
  platform::Subject<Lent<MidRunShopModel>> _midRunShopOpened;
  platform::Subject<> _stageCompletedEventStarted;
  platform::Subject<> _stageProgressBarFinishedAnimation;
  platform::Subject<platform::Ref<platform::Disposable>> _preStageDifficultyModifiersAppear;
  platform::Subject<> _levelUpClaimed;
  platform::Subject<Lent<HeroLevelUpProgressModel>> _showHeroLevelUpFinished;
  platform::Subject<> _runFinishedContinueInputClicked;

  platform::Subject<std::optional<TutorialFeatureType>> _tutorialButtonClicked;
  platform::Subject<> _navBarBackButtonClicked;
  platform::Subject<> _firstTimeChestOpened;
  platform::Subject<platform::Guid> _permaItemFeatureInGatchFinished;
  platform::Subject<> _startGiftRvFTUE;
  platform::Subject<> _claimFreeRvGift;

  SharedResourceAccess _delayChestFTUE;
  std::function<platform::Task<>()> _action;
};

}  // namespace client
