#include "engine/api/hindsight.h"

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/logic/difficulty/stage_memory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Ref;

namespace {

std::int32_t SurplusOf(const Game& run) {
  const auto symbols = std::ranges::count_if(run.Inventory.Symbols(), [](const auto& symbol) { return !!symbol; });
  return std::max(0, static_cast<std::int32_t>(symbols) - run.BoardSize.x * run.BoardSize.y);
}

// The commonest first, and of those the oldest.
void LeaveOutTheSurplus(Game& run, const GameMetadataController& content,
                        const std::function<bool(const Guid& symbol)>& isCurse) {
  const auto rarityOf = [&content](const Symbol& symbol) { return content.GetSymbolById(symbol.TypeId())->Rarity; };
  std::vector<Ref<Symbol>>& symbols = run.Inventory.Symbols();
  for (std::int32_t left = SurplusOf(run); left > 0; --left) {
    auto plainest = symbols.end();
    for (auto symbol = symbols.begin(); symbol != symbols.end(); ++symbol) {
      if (!*symbol || isCurse((*symbol)->TypeId())) continue;
      if (plainest == symbols.end() || rarityOf(**symbol) < rarityOf(**plainest)) plainest = symbol;
    }
    if (plainest == symbols.end()) return;
    symbols.erase(plainest);
  }
}

}  // namespace

std::optional<Hindsight> LookBack(const IGameContext& context, const std::function<bool(const Guid& symbol)>& isCurse) {
  const auto& memory = context.Container().GetInstance<StageMemory>();
  const Game& run = *context.Game();
  if (memory.Spins().empty() || memory.Spins().back()->RunId != run.RunId) return std::nullopt;
  const Player& player = *context.Player();
  const std::int64_t toll = GetStageMetadata(context)->GetModifiedCost(context);
  const std::int64_t usual = memory.PlayAnew(player);

  Hindsight hindsight;
  hindsight.Cost = toll / 10;  // what has cost less decided nothing
  hindsight.Surplus = SurplusOf(*memory.Spins().back());
  const auto blame = [&hindsight](Setback setback, std::int64_t cost) {
    if (cost <= hindsight.Cost) return false;
    hindsight.Greatest = setback;
    hindsight.Cost = cost;
    return true;
  };
  // An even match is decided by luck, however little was lacking.
  if (usual * 20 >= toll * 19) {
    hindsight.Greatest = Setback::BadLuck;
    blame(Setback::BadLuck, usual - run.StageData.Balance);
  }
  std::vector<Guid> curses;
  for (const Ref<const Game>& spin : memory.Spins()) {
    for (const Symbol& symbol : spin->Inventory.GetSymbols()) {
      if (isCurse(symbol.TypeId()) && std::ranges::count(curses, symbol.TypeId()) == 0)
        curses.push_back(symbol.TypeId());
    }
  }
  for (const Guid& curse : curses) {
    const std::int64_t without = memory.PlayAnew(player, [&curse](Game& spin) {
      std::erase_if(spin.Inventory.Symbols(), [&](const auto& symbol) { return symbol && symbol->TypeId() == curse; });
    });
    if (blame(Setback::Curse, without - usual)) hindsight.Curse = curse;
  }
  if (hindsight.Surplus > 0) {
    const auto& content = context.Container().GetInstance<GameMetadataController>();
    blame(Setback::Surplus,
          memory.PlayAnew(player, [&](Game& spin) { LeaveOutTheSurplus(spin, content, isCurse); }) - usual);
  }
  return hindsight;
}

}  // namespace engine
