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
#include "client/utils/async/async_task_utils.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/board_gain.h"
#include "engine/dto/payments.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void Raid::Inject(const SlotMachine& slotMachine, const SpinContext& spins, const GameDataController& run) {
  _slotMachine = slotMachine;
  _spins = spins;
  _run = run;
}

auto Raid::GreatestTheft() const -> std::optional<Theft> {
  const std::int64_t left = engine::GainOf(*_spins->PostSpinBoard());
  std::optional<Theft> greatest;
  for (const engine::Share& share : engine::SharesOf(*_spins->PostSpinBoard())) {
    const auto robber = _spins->GetSymbol(share.By.Id);
    const bool isSeen = robber && robber->Asset.IsCurse() && _spins->GetSymbolPosition(share.By.Id);
    const bool isGreat = _run->ShareOfToll(share.Robbed()) >= _leastShare && share.Robbed() * 3 >= left;
    if (isSeen && isGreat && (!greatest || share.Robbed() > greatest->Coins)) greatest = {share.By.Id, share.Robbed()};
  }
  return greatest;
}

std::vector<engine::SimpleVector2Int> Raid::VictimsOf(engine::InstanceId robber) const {
  std::vector<std::pair<double, engine::SimpleVector2Int>> losses;
  for (const engine::CellDTO& cell : _spins->PostSpinBoard()->Cells) {
    double lost = 0;
    for (const engine::Deed& deed : engine::DeedsIn(cell)) lost -= deed.By.Id == robber ? deed.Coins : 0;
    if (lost > 0 && cell.Positon) losses.emplace_back(lost, *cell.Positon);
  }
  std::ranges::sort(losses, std::greater(), [](const auto& loss) { return loss.first; });
  std::vector<engine::SimpleVector2Int> victims;
  for (const auto& [lost, cell] : losses) victims.push_back(cell);
  return victims;
}

Task<> Raid::TryShow() const {
  constexpr std::size_t MostLoot = 10;
  constexpr float SecondsBetween = 0.04f;
  const std::optional<Theft> theft = GreatestTheft();
  if (!theft) co_return;
  const engine::SimpleVector2Int lair = *_spins->GetSymbolPosition(theft->Robber);
  const Vector2 position = _slotMachine->GetSlotIndexPosition(lair);
  std::vector<Weak<SlotItem>> involved{_slotMachine->GetSlotItemByIndexPosition(lair).Item()};
  std::size_t sent = 0;
  for (const engine::SimpleVector2Int victim : VictimsOf(theft->Robber)) {
    if (victim == lair) continue;
    if (++sent > MostLoot) break;
    involved.emplace_back(_slotMachine->GetSlotItemByIndexPosition(victim).Item());
    SendLoot(_slotMachine->GetSlotIndexPosition(victim), position, SecondsBetween * static_cast<float>(sent)).Forget();
  }
  FocusOn(*_slotMachine, involved);
  _picture->SetPicture(_spins->GetSymbol(theft->Robber)->Asset.Sprite());
  const Rect board = _slotMachine->GetNode().WorldRect();
  const Vector2 half = _robber->Size() / 2;
  _robber->SetPosition({std::clamp(position.X, board.Min().X + half.X, board.Max().X - half.X),
                        std::clamp(position.Y, board.Min().Y + half.Y, board.Max().Y - half.Y)});
  _sum->ResetTicker();
  _sum->AddAmount(theft->Coins).Forget();
  _animator->SetTrigger("Gloats");
  co_await GameTime::DelayGameTime(_seconds);
  if (!IsDestroyed()) EndFocus(*_slotMachine);
}

Task<> Raid::SendLoot(Vector2 from, Vector2 to, float delay) const {
  co_await GameTime::DelayGameTime(delay);
  if (IsDestroyed()) co_return;
  const Weak<Node> loot = _loot.Instantiate(GetNode());
  loot->SetPosition(from);
  co_await GameTime::UseGameTimeScale(TweenPosition(*loot, to, _secondsOfFlight)).SetEase(Ease::InQuad);
  if (loot) loot->Destroy();
}

void Raid::Describe(Description<Raid>& type) {
  type.Members<&Raid::_leastShare, &Raid::_seconds, &Raid::_loot, &Raid::_secondsOfFlight, &Raid::_animator,
               &Raid::_robber, &Raid::_picture, &Raid::_sum>();
}

}  // namespace client
