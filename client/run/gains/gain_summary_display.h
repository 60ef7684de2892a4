// The panel that appears at the end of a spin, and adds up its coins as they fly in.
#pragma once

#include <cstdint>

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
class CanvasGroup;
}  // namespace platform

namespace client {

class IStageProgressBar;
class NumericTextTicker;

class GainSummaryDisplay final : public platform::Component {
 public:
  struct Needs {
    platform::Ptr<IStageProgressBar> StageProgressBar;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> ResetAndShow();
  void AddCoins(std::int64_t amount);
  // Shows what a multiplier of the whole board adds or takes, first apart and then merged into the sum.
  // TotalCellCoinAdded doesn't include it.
  platform::Task<> ShowEvolve(std::int64_t evolveAmountAdded);
  platform::Task<> Hide();

  std::int64_t TotalCellCoinAdded() const { return _totalCellCoinAdded; }

  static void Describe(platform::Description<GainSummaryDisplay>& type);

 private:
  platform::Task<> Move(bool isUp);
  // The stage's bar shows where the balance will be after `total` more coins.
  void Count(std::int64_t coins, std::int64_t total);
  void ShowSign() const;

  float _pixelsUp = 175;
  float _movementTime = 0.25f;
  float _endDelay = 0.2f;
  float _evolveBeforeMoveTime = 0.25f;
  float _evolveMovementTime = 0.25f;
  platform::Weak<platform::CanvasGroup> _group;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Node> _evolveGainArea;
  platform::Weak<NumericTextTicker> _regularGainTicker;
  platform::Weak<NumericTextTicker> _evolveGainTicker;
  AudioClipFxPack _gainCoinsClip;

  platform::Late<Needs> _needs;
  std::int64_t _totalCellCoinAdded = 0;
};

}  // namespace client
