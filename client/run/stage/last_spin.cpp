/*
 * Decides when a stage's last spin is tense, and keeps the tag and the music in step with that.
 * Whatever may change the answer leads to Follow, which works it out anew from the present values,
 * so the order of the signals doesn't matter.
 */
#include "client/run/stage/last_spin.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/ui/text/terms/term.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/model/run/input_states.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void LastSpin::OnEnable() {
  MergeWithoutReturnValue(_needs->Loop.IsWaitingForSpinClick(), _needs->Loop.NextInputState(),
                          _needs->GameData.RemainingSpins(), _needs->GameData.StageCurrency().Visual(),
                          _needs->GameData.StageCost().Visual(), _needs->GameData.PresentStageIndex().Visual())
      .Subscribe([this] { Follow(); })
      .AddTo(UntilDisabled());
  // A new language changes none of the values above, yet the sentence must be built again.
  TheLocalization().Localized.Add([this] { Follow(); }).AddTo(UntilDisabled());
}

void LastSpin::Follow() {
  const std::int64_t lacking = _needs->GameData.MissingCoins();
  const std::int32_t spins = _needs->GameData.RemainingSpins().Value();
  // If the last spin pays the toll, its answer has the next stage's spins already. That must not reveal the result.
  const auto& stage = _needs->GameData.PresentStageIndex();
  // With 2 spins left and the same stage in both values, there is nothing to fear. If the data is
  // a stage ahead of the display, the 2 spins belong to the next stage and the tension stays.
  const bool isOver = lacking <= 0 || _needs->Loop.NextInputState().Value().As<engine::GameOverInputState>() ||
                      (spins > 1 && stage.Visual().Value() == stage.Data().Value());
  if (isOver) return Rest();
  _lacking->SetText(Term{"Stage/Lacking"}(lacking));
  // Waits until the previous spin has been played.
  if (!_needs->Loop.IsWaitingForSpinClick().Value() || spins > 1 || _pulse) return;
  _tag->SetActive(true);
  // The hold also marks that the tension has begun: later calls renew the number above but don't
  // start the loop again.
  _pulse = _needs->Audio.PlayAndHold(AudioLinkType::LastSpinMusicLoop);
}

void LastSpin::Rest() {
  _tag->SetActive(false);
  _pulse.Dispose();
}

void LastSpin::Describe(Description<LastSpin>& type) { type.Members<&LastSpin::_tag, &LastSpin::_lacking>(); }

}  // namespace client
