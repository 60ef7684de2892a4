/*
 * Plays a short scene for the curse that took or gave most in a spin, if that was much.
 * GreatestAct chooses it from the shares of the board, and TryShow sends the loot flying, puts the
 * cells involved in focus, has ShowVillain present the sum, and ends the focus after a while. The
 * choice also vouches for the villain's symbol and position, which the later steps use unchecked.
 */
#include "client/run/gains/raid.h"

#include <algorithm>
#include <functional>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/icon_focus.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/ui/text/terms/term.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/board_gain.h"
#include "engine/dto/payments.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term Mine{"Board/Mine"}, ForLater{"Board/For Later"}, Yours{"Board/Yours"};

}  // namespace

void Raid::Inject(const SlotMachine& slotMachine, const SpinContext& spins, const GameDataController& run) {
  _slotMachine = slotMachine;
  _spins = spins;
  _run = run;
}

// Needs the board of a finished spin. Between equal acts, the first one found stays.
auto Raid::GreatestAct() const -> std::optional<Act> {
  const std::int64_t paid = engine::GainOf(*_spins->PostSpinBoard());
  std::optional<Act> greatest;
  for (const engine::Share& share : engine::SharesOf(*_spins->PostSpinBoard())) {
    const auto villain = _spins->GetSymbol(share.By.Id);
    const bool isSeen = villain && villain->Asset.IsCurse() && _spins->GetSymbolPosition(share.By.Id);
    // One who gives back is measured by his counter instead of by what this spin's share says he
    // robbed.
    const std::int64_t taken = isSeen && villain->Asset.GivesBack() ? villain->Counter : share.Robbed();
    const Act act{share.By.Id, std::max(taken, share.Paid), /*Gives=*/share.Paid > 0};
    // Multiplied instead of divided, so that no fraction is lost: of 300 paid, an act of 100
    // passes and one of 99 doesn't. The share of the toll has to be reached as well.
    const bool isGreat = _run->ShareOfToll(act.Coins) >= _leastShare && act.Coins * 3 >= paid;
    if (isSeen && isGreat && (!greatest || act.Coins > greatest->Coins)) greatest = act;
  }
  return greatest;
}

// The robber's deeds in a cell are netted: −30 and +10 make a loss of 20. Cells that lost nothing
// on balance, or have no position, are left out.
std::vector<engine::SimpleVector2Int> Raid::VictimsOf(engine::InstanceId robber) const {
  std::vector<std::pair<double, engine::SimpleVector2Int>> losses;
  for (const engine::CellDTO& cell : _spins->PostSpinBoard()->Cells) {
    double lost = 0;
    for (const engine::Deed& deed : engine::DeedsIn(cell)) lost -= deed.By.Id == robber ? deed.Coins : 0;
    if (lost > 0 && cell.Positon) losses.emplace_back(lost, *cell.Positon);
  }
  // Compared by the loss alone, so the order of equal losses is not fixed.
  std::ranges::sort(losses, std::greater(), [](const auto& loss) { return loss.first; });
  std::vector<engine::SimpleVector2Int> victims;
  for (const auto& [lost, cell] : losses) victims.push_back(cell);
  return victims;
}

Task<> Raid::TryShow() const {
  constexpr std::size_t MostLoot = 10;
  constexpr float SecondsBetween = 0.04f;
  const std::optional<Act> act = GreatestAct();
  if (!act) co_return;
  // GreatestAct passes only villains that have a position.
  const engine::SimpleVector2Int lair = *_spins->GetSymbolPosition(act->Villain);
  const Vector2 position = _slotMachine->GetSlotIndexPosition(lair);
  std::vector<Weak<SlotItem>> involved{_slotMachine->GetSlotItemByIndexPosition(lair).Item()};
  std::size_t sent = 0;
  const auto send = [&](Vector2 from, Vector2 to) {
    // Counting up before the delay is worked out spaces the coins: the first leaves after 0.04 s,
    // the tenth after 0.4 s. With a flight of 0.25 s the last lands after 0.65 s, within the
    // default second of the scene. Nobody waits for a single flight.
    SendLoot(from, to, SecondsBetween * static_cast<float>(++sent)).Forget();
  };
  if (act->Gives) {
    const Rect board = _slotMachine->GetNode().WorldRect();
    // What he gives flies to the middle of the board's edge with the lowest Y.
    const Vector2 plaque{board.Center().X, board.Min().Y};
    while (sent < MostLoot) send(position, plaque);
  } else {
    for (const engine::SimpleVector2Int victim : VictimsOf(act->Villain)) {
      // His own cell is where the loot goes, so nothing is sent from there.
      if (victim == lair) continue;
      // The victims are sorted, so a full count leaves out the smallest losses.
      if (sent == MostLoot) break;
      involved.emplace_back(_slotMachine->GetSlotItemByIndexPosition(victim).Item());
      send(_slotMachine->GetSlotIndexPosition(victim), position);
    }
  }
  FocusOn(*_slotMachine, involved);
  ShowVillain(*act, position);
  co_await GameTime::DelayGameTime(_seconds);
  // The component may have been destroyed during the wait.
  if (!IsDestroyed()) EndFocus(*_slotMachine);
}

void Raid::ShowVillain(const Act& act, Vector2 position) const {
  const SymbolAsset& villain = _spins->GetSymbol(act.Villain)->Asset;
  _picture->SetPicture(villain.Sprite());
  const Rect board = _slotMachine->GetNode().WorldRect();
  // Half its size is kept from each edge, so that the whole of it stays over the board: on a board
  // from 0 to 10, a width of 4 keeps the centre between 2 and 8. std::clamp needs the lower bound
  // not to exceed the upper, so the villain must fit within the board.
  const Vector2 half = _villain->Size() / 2;
  _villain->SetPosition({std::clamp(position.X, board.Min().X + half.X, board.Max().X - half.X),
                         std::clamp(position.Y, board.Min().Y + half.Y, board.Max().Y - half.Y)});
  // Coins count as lost only if he neither pays now nor gives back later. The words and the colour
  // of the tag both follow from this.
  const bool isLost = !act.Gives && !villain.GivesBack();
  _words->SetText(act.Gives ? Yours() : isLost ? Mine() : ForLater());
  _tag->SetPicture(isLost ? "tag.wax" : "tag.teal");
  _sum->ResetTicker();
  _sum->AddAmount(act.Coins).Forget();
  _animator->SetTrigger(act.Gives ? "SpitsOut" : "Gloats");
}

Task<> Raid::SendLoot(Vector2 from, Vector2 to, float delay) const {
  co_await GameTime::DelayGameTime(delay);
  // The delay may outlast the component, whose node is the parent of the loot.
  if (IsDestroyed()) co_return;
  const Weak<Node> loot = _loot.Instantiate(GetNode());
  loot->SetPosition(from);
  co_await GameTime::UseGameTimeScale(TweenPosition(*loot, to, _secondsOfFlight)).SetEase(Ease::InQuad);
  // The loot may have gone along with its parent in flight, hence the weak reference.
  if (loot) loot->Destroy();
}

void Raid::Describe(Description<Raid>& type) {
  type.Members<&Raid::_leastShare, &Raid::_seconds, &Raid::_loot, &Raid::_secondsOfFlight, &Raid::_animator,
               &Raid::_villain, &Raid::_picture, &Raid::_words, &Raid::_tag, &Raid::_sum>();
}

}  // namespace client
