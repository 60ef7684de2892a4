// Plays a spin after its reels have stopped: first its events, one after the other, and then the totals, which count up
// the stage's balance. A step that fails is skipped.
#pragma once

#include <vector>

#include "client/run/board/slot_machine.h"

namespace client {

class GainSummaryDisplay;
class GainsDisplayController;
class GainsItemDisplayController;
class ICapturedGoblinScreen;
class ScenesController;
class SpinContext;
class SpinEventsController;
class TutorialGlobalEvents;

class ShowGainsImplementation final : public IShowGainsImplementation {
 public:
  struct Needs {
    SpinContext& Spin;
    SpinEventsController& SpinEvents;
    GameDataController& GameData;
    GainsDisplayController& Display;
    GainSummaryDisplay& Summary;
    GainsItemDisplayController& GainItems;
    TutorialGlobalEvents& TutorialEvents;
    ScenesController& Scenes;
    platform::Ptr<ICapturedGoblinScreen> GoblinScreen;
  };

  using Events = std::vector<platform::Ref<const engine::IGameEvent>>;

  explicit ShowGainsImplementation(const Needs& needs);

  platform::Task<> AnimateGains(platform::Ref<const SlotSpinResult> result, float startLogicDelay,
                                float preGainDelay) override;
  // The other implementation plays all spins, until this is called with none.
  void OverrideImplementation(platform::Ptr<IShowGainsImplementation> other) { _overrideImplementation = other; }

  // Sorts the events for playing: additions, multiplications and luck come just before the activation that caused them,
  // so that its animation knows them.
  static Events SortMultiplyEventsBeforeComponentActivation(const Events& events);

 private:
  platform::Task<> HandleSpinEndedEvent(platform::Ref<const SlotSpinResult> result, float preGainDelay);
  platform::Task<> CountUpBalance(std::int64_t gain);
  void ThrowIfRunClosed() const;

  const Needs _needs;
  platform::Ptr<IShowGainsImplementation> _overrideImplementation;
};

// Plays the events in the engine's order, and shows no totals.
class TutorialShowGainsImplementation final : public IShowGainsImplementation {
 public:
  struct Needs {
    SpinContext& Spin;
    SpinEventsController& SpinEvents;
  };
  explicit TutorialShowGainsImplementation(const Needs& needs) : _needs(needs) {}

  platform::Task<> AnimateGains(platform::Ref<const SlotSpinResult> result, float startLogicDelay,
                                float preGainDelay) override;

 private:
  const Needs _needs;
};

}  // namespace client
