#include "engine/api/hindsight.h"

#include <algorithm>
#include <ranges>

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

}  // namespace

std::optional<Hindsight> LookBack(const IGameContext& context, std::int32_t skippedPicks,
                                  const std::function<bool(const Guid& symbol)>& isCurse) {
  const auto& memory = context.Container().GetInstance<StageMemory>();
  const Game& run = *context.Game();
  if (memory.Spins().empty() || memory.Spins().back().Run->RunId != run.RunId) return std::nullopt;
  const Player& player = *context.Player();
  const std::int64_t toll = GetStageMetadata(context)->GetModifiedCost(context);
  const std::int64_t usual = UsualOf(memory.PlayAnew(player));

  Hindsight hindsight;
  // What has cost less than half of what was missing decided nothing, and small change tells only of the dice.
  hindsight.Cost = std::max((toll - run.StageData.Balance) / 2, toll / 10);
  const std::int32_t surplus = SurplusOf(*memory.Spins().back().Run);
  hindsight.Surplus = std::max(0, surplus);
  hindsight.EmptyCells = std::clamp(-surplus, 0, skippedPicks);
  const std::vector<std::int64_t> lastSpins = memory.PlayLastSpinAnew(player);
  const std::int64_t before = memory.Spins().back().Run->StageData.Balance;
  const auto paid = std::ranges::count_if(lastSpins, [&](std::int64_t coins) { return before + coins >= toll; });
  hindsight.TimesInTen = static_cast<std::int32_t>(paid * 10 / std::ssize(lastSpins));
  const auto blame = [&hindsight](Setback setback, std::int64_t cost) {
    if (cost <= hindsight.Cost) return false;
    hindsight.Greatest = setback;
    hindsight.Cost = cost;
    return true;
  };
  // Only the last spin is called so: whoever was told before it that it was unlikely to pay wouldn't believe in luck.
  if (hindsight.TimesInTen >= 5) {
    hindsight.Greatest = Setback::BadLuck;
    blame(Setback::BadLuck, before + UsualOf(lastSpins) - run.StageData.Balance);
  }
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  // On the very boards that the player has seen, so that the loss can be found there. In a race, dice go on from one
  // spin to the next, and none can be dealt again.
  if (run.IsStandardGame(content)) {
    const std::int64_t brought = memory.PlayAgainWithout(Guid(), player);
    for (const Guid& curse : CursesIn(memory, isCurse)) {
      // Where each spin has told what was taken, players have added that up.
      const std::int64_t taken = memory.TakenBy(curse);
      if (blame(Setback::Curse, taken > 0 ? taken : memory.PlayAgainWithout(curse, player) - brought))
        hindsight.Curse = curse;
    }
  }
  if (hindsight.Surplus > 0) {
    const auto without = memory.PlayAnew(player, [&](Game& spin) { LeaveOutTheSurplus(spin, content, isCurse); });
    blame(Setback::Surplus, UsualOf(without) - usual);
  }
  constexpr std::int32_t TooMany = 3;  // skipping one pick or two is often wise
  if (hindsight.EmptyCells >= TooMany) {
    const auto full =
        memory.PlayAnew(player, [&](Game& spin) { FillCells(spin, hindsight.EmptyCells, content, isCurse); });
    blame(Setback::EmptyCells, UsualOf(full) - usual);
  }
  return hindsight;
}

}  // namespace engine
