#include "client/run/stage/last_spin.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/controls/multiple_spins.h"
#include "client/run/machine/game_state_handler.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/worth.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/model/run/input_states.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term Lacking{"Stage/Lacking"};
constexpr Term LackingWithChance{"Stage/Lacking With Chance"};

}  // namespace

void LastSpin::Inject(GameDataController& gameData, IMainGameStateController& loop, AudioLinkManager& audioLink,
                      Appraiser& appraiser, const MultipleSpinsContext& stake) {
  _gameData = gameData;
  _loop = loop;
  _audioLink = audioLink;
  _appraiser = appraiser;
  _stake = stake;
}

void LastSpin::OnEnable() {
  MergeWithoutReturnValue(_loop->IsWaitingForSpinClick(), _loop->NextInputState(), _gameData->RemainingSpins(),
                          _gameData->StageCurrency().Visual(), _gameData->StageCost().Visual(),
                          _gameData->PresentStageIndex().Visual(), _gameData->Inventory(),
                          _stake->CurrentSpinAmountNumber())
      .Subscribe([this] { Follow(); })
      .AddTo(UntilDisabled());
}

void LastSpin::Follow() {
  const std::int64_t lacking = _gameData->MissingCoins();
  const std::int32_t spins = _gameData->RemainingSpins().Value();
  // The answer to the spin that pays has the next stage's spins already, which must give nothing away.
  const auto& stage = _gameData->PresentStageIndex();
  const bool isOver = lacking <= 0 || _loop->NextInputState().Value().As<engine::GameOverInputState>() ||
                      (spins > 2 && stage.Visual().Value() == stage.Data().Value());
  if (isOver) return Rest();
  _lacking->SetText(Lacking(lacking));
  // Not while the one before is still being played.
  if (!_loop->IsWaitingForSpinClick().Value()) return;
  TellHowLikely(lacking, spins).Forget();
  if (spins > 1 || _pulse) return;
  _tag->SetActive(true);
  _pulse = _audioLink->PlayAndHold(AudioLinkType::LastSpinMusicLoop);
}

Task<> LastSpin::TellHowLikely(std::int64_t lacking, std::int32_t spins) {
  // Whoever is learning still hopes.
  if (!_appraiser->KnowsNextSpin() || _gameData->IsInTutorial().Value()) co_return;
  const std::int32_t stake = _stake->CurrentSpinAmountNumber().Value();
  const double chance = co_await _appraiser->ChanceToPay(*this, stake);
  if (!_loop->IsWaitingForSpinClick().Value() || _gameData->MissingCoins() != lacking) co_return;
  const std::string hope = spins > stake ? TellChanceBeforePick(chance) : TellChance(chance);
  _lacking->SetText(LackingWithChance(lacking, hope));
  if (spins > 1) _tag->SetActive(!hope.empty());
}

void LastSpin::Rest() {
  _tag->SetActive(false);
  _pulse.Dispose();
}

void LastSpin::Describe(Description<LastSpin>& type) { type.Members<&LastSpin::_tag, &LastSpin::_lacking>(); }

}  // namespace client
