#include "engine/api/hindsight.h"

#include <tbb/task_arena.h>

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/trials/stage_memory.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Ref;

namespace {

// Of symbols, or where negative of cells.
std::int32_t SurplusOf(const Game& run) {
  const auto symbols = std::ranges::count_if(run.Inventory.Symbols(), [](const auto& symbol) { return !!symbol; });
  return static_cast<std::int32_t>(symbols) - run.BoardSize.x * run.BoardSize.y;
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

// With copies of the latest plain ones, as a pick would have brought.
void FillCells(Game& run, std::int32_t atMost, const GameMetadataController& content,
               const std::function<bool(const Guid& symbol)>& isCurse) {
  std::vector<Ref<Symbol>>& symbols = run.Inventory.Symbols();
  std::vector<Ref<Symbol>> latest;
  for (const Ref<Symbol>& symbol : symbols | std::views::reverse) {
    if (!symbol || isCurse(symbol->TypeId()) || content.GetSymbolById(symbol->TypeId())->Rarity > RarityType::Rare)
      continue;
    latest.push_back(symbol);
  }
  if (latest.empty()) return;
  const std::int32_t copies = std::min(atMost, -SurplusOf(run));
  for (std::int32_t i = 0; i < copies; ++i) {
    const auto copy = platform::Make<Symbol>(latest[static_cast<std::size_t>(i) % latest.size()]->References);
    copy->InstanceId = run.Inventory.GenerateNextInstanceId();
    if (const auto slot = std::ranges::find(symbols, nullptr, &Ref<Symbol>::Get); slot != symbols.end()) {
      *slot = copy;
    } else {
      symbols.push_back(copy);
    }
  }
}

// The middle one: a rare jackpot says little of what to expect.
std::int64_t UsualOf(std::vector<std::int64_t> stages) {
  const auto middle = stages.begin() + std::ssize(stages) / 2;
  std::ranges::nth_element(stages, middle);
  return *middle;
}

std::vector<Guid> CursesIn(const StageMemory& memory, const std::function<bool(const Guid& symbol)>& isCurse) {
  std::vector<Guid> curses;
  for (const StageMemory::Spin& spin : memory.Spins()) {
    for (const Symbol& symbol : spin.Run->Inventory.GetSymbols()) {
      if (isCurse(symbol.TypeId()) && std::ranges::count(curses, symbol.TypeId()) == 0)
        curses.push_back(symbol.TypeId());
    }
  }
  return curses;
}

struct LostStage {
  StageMemory Memory;
  Ref<const Player> Player;
  const GameMetadataController& Content;
  std::function<bool(const Guid& symbol)> IsCurse;
  std::int64_t Toll;
  std::int64_t Balance;
  std::int32_t SkippedPicks;
  bool IsStandardGame;

  Hindsight LookBack() const;
  // Of all curses, and what it has cost.
  std::pair<Guid, std::int64_t> CostliestCurse() const;
};

// On the very boards that the player has seen, so that the loss can be found there.
std::pair<Guid, std::int64_t> LostStage::CostliestCurse() const {
  const std::int64_t brought = Memory.PlayAgainWithout(Guid(), *Player);
  std::pair<Guid, std::int64_t> costliest;
  for (const Guid& curse : CursesIn(Memory, IsCurse)) {
    // Where each spin has told what was taken, players have added that up.
    const std::int64_t taken = Memory.TakenBy(curse);
    const std::int64_t cost = taken > 0 ? taken : Memory.PlayAgainWithout(curse, *Player) - brought;
    if (cost > costliest.second) costliest = {curse, cost};
  }
  return costliest;
}

Hindsight LostStage::LookBack() const {
  const std::int64_t usual = UsualOf(Memory.PlayAnew(*Player));
  const StageMemory::Spin& lastSpin = Memory.Spins().back();

  Hindsight hindsight;
  // What has cost less than half of what was missing decided nothing, and small change tells only of the dice.
  hindsight.Cost = std::max((Toll - Balance) / 2, Toll / 10);
  const std::int32_t surplus = SurplusOf(*lastSpin.Run);
  hindsight.Surplus = std::max(0, surplus);
  hindsight.EmptyCells = std::clamp(-surplus, 0, SkippedPicks);
  const std::vector<std::int64_t> lastSpins = Memory.PlayLastSpinAnew(*Player);
  const std::int64_t before = lastSpin.Run->StageData.Balance;
  const auto paid = std::ranges::count_if(lastSpins, [&](std::int64_t coins) { return before + coins >= Toll; });
  hindsight.TimesInTen = static_cast<std::int32_t>(paid * 10 / std::ssize(lastSpins));
  const auto blame = [&hindsight](Setback setback, std::int64_t cost) {
    if (cost <= hindsight.Cost) return;
    hindsight.Greatest = setback;
    hindsight.Cost = cost;
  };
  // Only the last spin is called so: whoever was told before it that it was unlikely to pay wouldn't believe in luck.
  if (hindsight.TimesInTen >= 5) {
    hindsight.Greatest = Setback::BadLuck;
    blame(Setback::BadLuck, before + UsualOf(lastSpins) - Balance);
  }
  // In a race, dice go on from one spin to the next, and none can be dealt again.
  if (IsStandardGame) {
    const auto [curse, cost] = CostliestCurse();
    hindsight.Curse = curse;
    blame(Setback::Curse, cost);
  }
  if (hindsight.Surplus > 0) {
    const auto without = Memory.PlayAnew(*Player, [this](Game& spin) { LeaveOutTheSurplus(spin, Content, IsCurse); });
    blame(Setback::Surplus, UsualOf(without) - usual);
  }
  constexpr std::int32_t TooMany = 3;  // skipping one pick or two is often wise
  if (hindsight.EmptyCells >= TooMany) {
    const auto full =
        Memory.PlayAnew(*Player, [&](Game& spin) { FillCells(spin, hindsight.EmptyCells, Content, IsCurse); });
    blame(Setback::EmptyCells, UsualOf(full) - usual);
  }
  return hindsight;
}

}  // namespace

std::function<std::optional<Hindsight>()> LookBack(const IGameContext& context, std::int32_t skippedPicks,
                                                   std::function<bool(const Guid& symbol)> isCurse) {
  const auto& memory = context.Container().GetInstance<StageMemory>();
  const Game& run = *context.Game();
  if (memory.Spins().empty() || memory.Spins().back().Run->RunId != run.RunId) return [] { return std::nullopt; };
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  const LostStage stage{.Memory = memory,
                        .Player = CloneForTrials(*context.Player()),
                        .Content = content,
                        .IsCurse = std::move(isCurse),
                        .Toll = GetStageMetadata(context)->GetModifiedCost(context),
                        .Balance = run.StageData.Balance,
                        .SkippedPicks = skippedPicks,
                        .IsStandardGame = run.IsStandardGame(content)};
  return [stage] {
    // The other cores go on drawing the game.
    tbb::task_arena cores(std::max(tbb::this_task_arena::max_concurrency() / 2, 1));
    return cores.execute([&stage] { return stage.LookBack(); });
  };
}

}  // namespace engine
