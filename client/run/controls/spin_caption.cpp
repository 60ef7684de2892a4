/*
 * Writes the usual gains of the coming spin on the button. A change of the waiting state, the
 * stake, the inventory or the language leads to Tell, which asks the Appraiser and sets the text
 * when the answer comes. Since answers arrive later, each call first drops the question before it.
 */
#include "client/run/controls/spin_caption.h"

#include <utility>

#include "client/integration/mirrors/game_data.h"
#include "client/run/controls/multiple_spins.h"
#include "client/run/machine/game_state_handler.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/worth.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term SpinBrings{"Controls/Spin Brings"};
constexpr Term StakeBrings{"Controls/Stake Brings"};

}  // namespace

void SpinCaption::Inject(Appraiser& appraiser, const IMainGameStateController& loop, const MultipleSpinsContext& stake,
                         const GameDataController& run) {
  _appraiser = appraiser;
  _loop = loop;
  _stake = stake;
  _run = run;
}

void SpinCaption::OnEnable() {
  // These are the inputs on which the estimate or its visibility depends.
  MergeWithoutReturnValue(_loop->IsWaitingForSpinClick(), _stake->CurrentSpinAmountNumber(), _run->Inventory())
      .Subscribe([this] { Tell().Forget(); })
      .AddTo(UntilDisabled());
  TheLocalization().Localized.Add([this] { Tell().Forget(); }).AddTo(UntilDisabled());
  // A second chance begins with an offer, and what stood here was said of the spin before.
  _run->RemainingSpins()
      .Subscribe([this, before = _run->RemainingSpins().Value()](std::int64_t spins) mutable {
        // Going from 0 to 5 spins clears the text, while going from 5 to 4 or from 1 to 0 leaves
        // it.
        if (std::exchange(before, spins) == 0 && spins > 0) _caption->SetText("");
      })
      .AddTo(UntilDisabled());
}

Task<> SpinCaption::Tell() {
  // Comes before the checks, so that a question still open when the reels start is dropped too and
  // can't change the text during the spin.
  _appraiser->Forget(*this);
  // While the reels turn, it stays, to be held against what they bring.
  if (!_loop->IsWaitingForSpinClick().Value() || !_appraiser->KnowsNextSpin() || _run->IsInTutorial().Value())
    co_return;
  // Kept in a local across the wait, so that the text names the stake for which the gains were
  // asked, even if the player has chosen another since.
  const std::int32_t stake = _stake->CurrentSpinAmountNumber().Value();
  const std::string gains = TellRange(co_await _appraiser->UsualGains(*this, stake));
  _caption->SetText(stake == 1 ? SpinBrings(gains) : StakeBrings(gains, stake));
}

void SpinCaption::Describe(Description<SpinCaption>& type) { type.Members<&SpinCaption::_caption>(); }

}  // namespace client
