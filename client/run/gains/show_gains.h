// Plays a spin once its reels have stopped: the events one after the other and, where the spin ends, the totals, which
// count up the stage's shown balance. What fails is skipped.
#pragma once

#include <vector>

#include "client/run/board/slot_machine.h"

namespace client {

class GainSummaryDisplay;
class GainsDisplayController;
class ICapturedGoblinScreen;
class ScenesController;
class SpinContext;
class SpinEventsController;
class TutorialGlobalEvents;

class ShowGainsImplementation final : public IShowGainsImplementation {
 public:
  using Events = std::vector<platform::Ref<const engine::IGameEvent>>;

  ShowGainsImplementation(SpinContext& spinContext, SpinEventsController& spinEventsController,
                          GameDataController& gameData, GainsDisplayController& gainsDisplayController,
                          GainSummaryDisplay& summary, TutorialGlobalEvents& tutorialGlobalEvents,
                          ScenesController& scenes, platform::Ptr<ICapturedGoblinScreen> goblinScreen);

  platform::Task<> AnimateGains(platform::Ref<const SlotSpinResult> result, float startLogicDelay,
                                float preGainDelay) override;
  // Plays in its place, until it is given none.
  void OverrideImplementation(platform::Ptr<IShowGainsImplementation> other) { _overrideImplementation = other; }

  // The order in which they are shown: the additions, multiplications and luck that an activation caused come just
  // before it, so that its animation knows of them.
  static Events SortMultiplyEventsBeforeComponentActivation(const Events& events);

 private:
  platform::Task<> HandleSpinEndedEvent(platform::Ref<const SlotSpinResult> result, float preGainDelay);
  platform::Task<> CountUpBalance(std::int64_t gain);
  void ThrowIfRunClosed() const;

  SpinContext& _spinContext;
  SpinEventsController& _spinEventsController;
  GameDataController& _gameData;
  GainsDisplayController& _gainsDisplayController;
  GainSummaryDisplay& _summary;
  TutorialGlobalEvents& _tutorialGlobalEvents;
  ScenesController& _scenes;
  platform::Ptr<ICapturedGoblinScreen> _goblinScreen;
  platform::Ptr<IShowGainsImplementation> _overrideImplementation;
};

// The events as the engine lists them, and no totals.
class TutorialShowGainsImplementation final : public IShowGainsImplementation {
 public:
  TutorialShowGainsImplementation(SpinContext& spinContext, SpinEventsController& spinEventsController)
      : _spinContext(spinContext), _spinEventsController(spinEventsController) {}

  platform::Task<> AnimateGains(platform::Ref<const SlotSpinResult> result, float startLogicDelay,
                                float preGainDelay) override;

 private:
  SpinContext& _spinContext;
  SpinEventsController& _spinEventsController;
};

}  // namespace client
