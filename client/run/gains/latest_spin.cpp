/*
 * Keeps the result of a spin in view once its summary has gone. Gains that stand out light their
 * cells as they are reported, and their coins wait in a queue until the sum is shown. That takes
 * two things, in whichever order they come: the summary has hidden, and the loop waits for a
 * click. A new spin or another stage wipes the sum, the picture, the queue and the lights.
 */
#include "client/run/gains/latest_spin.h"

#include <utility>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gain_credits.h"
#include "client/run/gains/gain_summary_display.h"
#include "client/run/gains/gains_display_controller.h"
#include "client/run/machine/game_state_handler.h"
#include "engine/dto/board_gain.h"
#include "engine/dto/payments.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void LatestSpin::Inject(GainSummaryDisplay& summary, GainsDisplayController& gains, const GainCredits& credits,
                        const SlotMachine& slotMachine, const SpinContext& spins, GameDataController& run,
                        const IMainGameStateController& loop) {
  _summary = summary;
  _gains = gains;
  _credits = credits;
  _slotMachine = slotMachine;
  _spins = spins;
  _run = run;
  _loop = loop;
}

// Inject has to come first, since what it sets is subscribed to here. The handlers hold this
// component, so they are bound to its lifetime.
void LatestSpin::Start() {
  _gains->StoodOut.Add([this](const GainsDisplayModel& gain) { Mark(gain); }).AddTo(UntilDestroyed());
  _summary->Hidden
      .Add([this] {
        // Set before ShowSum, which takes the sum for 0 without it.
        _isNews = true;
        ShowSum();
      })
      .AddTo(UntilDestroyed());
  // Before that, a pick would slide in under the finger that reaches for it.
  _loop->IsWaitingForSpinClick().Subscribe([this](bool) { ShowSum(); }).AddTo(UntilDestroyed());
  // What was paid to one stage is no news of the next.
  MergeWithoutReturnValue(_spins->NewSpinStarted(), _run->PresentStageIndex().Visual())
      .Subscribe([this] { Forget(); })
      .AddTo(UntilDestroyed());
}

// The picture is replaced by each further gain, while lit cells add up. A gain without a cell
// changes the picture only.
void LatestSpin::Mark(const GainsDisplayModel& gain) {
  _picture->SetPicture(_credits->PictureOf(gain));
  _payer->SetActive(true);
  if (!gain.SymbolPosition) return;
  SlotReelItem& cell = _slotMachine->GetSlotItemByIndexPosition(*gain.SymbolPosition);
  if (!cell.Item()) return;  // who has gone is named by the picture only
  cell.Light();
  _news.push_back({cell, gain.Gains});
  // Kept apart from the news, which is emptied once told, while the light has to be put out later.
  _marked.emplace_back(cell);
}

// Until there is news the board isn't even read. If the summary hides while the loop is busy, the
// tag stays off and the queue stays full, and the loop's next change tells both.
void LatestSpin::ShowSum() {
  const std::int64_t sum = _isNews ? engine::GainOf(*_spins->PostSpinBoard()) : 0;
  const bool isShown = sum != 0 && _loop->IsWaitingForSpinClick().Value();
  _tag->SetActive(isShown);
  _sum->SetText(FormatNumber(sum, "N0"));
  if (isShown) TellNews();
}

void LatestSpin::TellNews() {
  for (const engine::Share& share : engine::SharesOf(*_spins->PostSpinBoard())) {
    const auto villain = _spins->GetSymbol(share.By.Id);
    const auto position = _spins->GetSymbolPosition(share.By.Id);
    // Of the takers, only curses that still have a place on the board are told. Robbed() is
    // positive for a loss to others, so 30 taken is told as −30.
    if (!villain || !position || !villain->Asset.IsCurse() || share.Robbed() <= 0) continue;
    SlotReelItem& cell = _slotMachine->GetSlotItemByIndexPosition(*position);
    _news.push_back({cell, -share.Robbed()});
    _marked.emplace_back(cell);
  }
  // The queue is emptied as it is read, so the same gain isn't told twice. A cell may have lost
  // its item since it was marked.
  for (const News& news : std::exchange(_news, {})) {
    if (news.Cell && news.Cell->Item()) news.Cell->Tell(news.Coins);
  }
}

// Without news, a later change of the loop can't bring the old sum back.
void LatestSpin::Forget() {
  _isNews = false;
  _tag->SetActive(false);
  _payer->SetActive(false);
  _news.clear();
  for (const Weak<SlotReelItem>& cell : std::exchange(_marked, {})) {
    if (cell) cell->Forget();
  }
}

void LatestSpin::Describe(Description<LatestSpin>& type) {
  type.Members<&LatestSpin::_tag, &LatestSpin::_sum, &LatestSpin::_payer, &LatestSpin::_picture>();
}

}  // namespace client
