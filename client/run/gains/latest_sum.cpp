/*
 * Shows the last spin's sum when the summary hides, and takes it away when a new spin starts or
 * the stage changes. Unlike LatestSpin, it doesn't ask whether the loop waits for a click.
 */
#include "client/run/gains/latest_sum.h"

#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/gains/gain_summary_display.h"
#include "engine/dto/board_gain.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"

namespace client {

void LatestSum::Inject(GainSummaryDisplay& summary, const SpinContext& spins, GameDataController& run) {
  _summary = summary;
  _spins = spins;
  _run = run;
}

void LatestSum::Start() {
  _summary->Hidden.Add([this] { Show(); }).AddTo(UntilDestroyed());
  // What was paid to one stage is no news of the next.
  MergeWithoutReturnValue(_spins->NewSpinStarted(), _run->PresentStageIndex().Visual())
      .Subscribe([this] { _tag->SetActive(false); })
      .AddTo(UntilDestroyed());
}

// Reads the board afresh each time, so one must be there by then. A sum of 0 hides the tag, while
// a negative one is shown.
void LatestSum::Show() const {
  const std::int64_t sum = engine::GainOf(*_spins->PostSpinBoard());
  _tag->SetActive(sum != 0);
  _sum->SetText(platform::FormatNumber(sum, "N0"));
}

void LatestSum::Describe(platform::Description<LatestSum>& type) { type.Members<&LatestSum::_tag, &LatestSum::_sum>(); }

}  // namespace client
