// The board of the run: a row of reels, whose cells hold the views of symbols. A position is (column, row), counted
// from the upper left, and one outside the reels throws. The run's scene binds it.
#pragma once

#include <optional>
#include <vector>

#include "client/run/board/slot_spin_result.h"
#include "client/utils/scene/singleton.h"
#include "platform/motion/ease.h"
#include "platform/reactive/property.h"

namespace platform {
class AudioClip;
}

namespace client {

class GameDataController;
class SlotMachineSizeHandler;
class SlotReel;
class SlotReelItem;

// Plays what follows once the reels have stopped.
class IShowGainsImplementation {
 public:
  virtual ~IShowGainsImplementation() = default;

  // The delays are in game time: before the first event, and after the totals.
  virtual platform::Task<> AnimateGains(platform::Ref<const SlotSpinResult> result, float startLogicDelay,
                                        float preGainDelay) = 0;
};

class SlotMachine final : public VxSingleton<SlotMachine> {
 public:
  // A real spin turns the reels, with input locked, and ends when its gains have been shown. A fake one only places the
  // symbols, at once. One at a time.
  platform::Task<> SpinSlots(platform::Ref<const SlotSpinResult> slotSpinResult, bool isFakeSpin);
  platform::Ref<const SlotSpinResult> LastResult() const { return _lastResult; }
  platform::ReadOnlyReactiveProperty<bool> IsMidSpin() const { return _isMidSpin; }

  // The run's, which the reels may still be growing to.
  engine::SimpleVector2Int Size() const;
  float GrowTime() const;
  int ExtraEmptyItems() const { return _extraEmptyItems; }

  platform::Event<> SpinStarted;
  platform::Event<> SpinOccured;

 private:
  int _extraEmptyItems = 5;
  platform::Ref<const SlotSpinResult> _lastResult;
  platform::ReactiveProperty<bool> _isMidSpin;
};

}  // namespace client
