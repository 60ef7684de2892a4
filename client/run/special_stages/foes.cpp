/*
 * Tells which curses a run holds now, which are still to come, and which of the player's symbols
 * help against them. There are two sources: Of() reads a stage's challenge data and the run's
 * pending modifiers, while Present() reads the inventory. The questions about a stage's leader,
 * the boss and the road ahead narrow down the first; BeatenBy() asks the second and turns to the
 * road ahead only if that gives nothing. No answer is kept here, so each call follows the run as
 * it stands. Without an open run, only what the world's content says is left.
 */
#include "client/run/special_stages/foes.h"

#include <algorithm>
#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/next_stall.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/forecast.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"
#include "engine/model/run/in_game_shop.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

namespace {

constexpr std::int32_t StagesToPrepare = 2;
constexpr std::int32_t StagesToPrepareForABoss = 4;  // which decides the run
constexpr std::size_t MostPictures = 4;
constexpr Term YouOwnThatHelp{"Stage/You Own That Help"};
constexpr Term YouOwnNone{"Stage/You Own None"};
constexpr Term YouOwnThatMayHelp{"Stage/You Own That May Help"};

}  // namespace

// A count of 1 or less adds nothing. The no-break space keeps the number on the same line as the
// name before it.
std::string TimesOver(std::int32_t count) { return count > 1 ? Format("\u00a0×{0}", count) : ""; }

Ptr<engine::Game> Foes::Run() const { return _contexts.GetGameContext(nullptr, nullptr).Game(); }

Foes::Counts Foes::Of(std::int32_t stageIndex) const {
  Counts curses;
  const auto count = [&](const std::vector<Guid>& symbols) {
    for (const Guid& id : symbols) ++curses[FaceOf(id)];
  };
  const auto stage = _resourceProvider.GetWorld(_gameData.WorldId()).StageAt(stageIndex);
  if (stage && stage->ChallengeData) count(stage->ChallengeData->TemporalSymbols);
  const Ptr<engine::Game> run = Run();
  if (!run) return curses;
  // Who is to come by a bargain may also be a friend.
  for (const auto& visit : run->ActiveModifiers.GetAll<engine::TemporalSymbolsGameModifier>()) {
    const bool isYetToCome = visit.AddedSymbolsInstanceIds.empty();
    // A visit whose symbols already have instance ids has arrived and is skipped here.
    // NumberToPay() counts from 1, so the visit for number 5 belongs to stage index 4.
    if (!isYetToCome || run->StageData.NumberToPay() != stageIndex + 1) continue;
    // A copy, because the friends are erased from it and the modifier must keep its full list.
    std::vector<Guid> foes = visit.SymbolsToAdd;
    std::erase_if(foes, [&](const Guid& id) { return !_resourceProvider.GetSymbol(id)->IsCurse(); });
    count(foes);
  }
  return curses;
}

Guid Foes::FaceOf(const Guid& foe) const { return foe; }

Foes::Curse Foes::LeaderOf(std::int32_t stageIndex) const {
  const Counts curses = Of(stageIndex);
  // Counts keeps the order of insertion, so a curse from the challenge data leads before one that
  // a modifier brings.
  return curses.IsEmpty() ? nullptr : _resourceProvider.GetSymbol(curses.begin()->first);
}

std::vector<Foes::Curse> Foes::ToldOfIn(std::int32_t stageIndex) const {
  std::vector<Curse> told;
  for (const auto& [id, count] : Of(stageIndex)) told.push_back(_resourceProvider.GetSymbol(id));
  // In a world of 10 stages, index 9 tells of all its curses and any earlier index of the first
  // alone.
  if (stageIndex + 1 != _gameData.WorldStagesCount() && told.size() > 1) told.resize(1);
  return told;
}

Foes::Curse Foes::BossOf(std::int32_t stageIndex) const {
  const WorldAsset& world = *_resourceProvider.GetWorldAsset(_gameData.WorldId());
  return world.GetStageDifficulty(stageIndex) == StageDifficulty::Extreme ? LeaderOf(stageIndex) : nullptr;
}

// The boss must not be null, since his id is read as soon as the run holds any curse. He is
// returned unchanged if the run doesn't hold him.
Foes::Curse Foes::AsItStands(Curse boss) const {
  for (const auto& [id, count] : Present()) {
    if (FaceOf(id) == boss->Id()) return _resourceProvider.GetSymbol(id);
  }
  return boss;
}

Foes::Curse Foes::Boss() const { return BossOf(static_cast<std::int32_t>(_gameData.WorldStagesCount()) - 1); }

Foes::Curse Foes::BossAhead() const {
  const std::int64_t stagesLeft = _gameData.WorldStagesCount() - 1 - _gameData.StagesCompleted();
  // With 10 stages and 5 completed, 4 are left and the boss is near; with 4 completed, 5 are left
  // and he isn't. Once all 10 are completed the difference is -1, which the lower bound turns
  // away.
  const bool isNear = stagesLeft >= 0 && stagesLeft <= StagesToPrepareForABoss;
  return isNear ? Boss() : nullptr;
}

Foes::Counts Foes::Present() const {
  Counts curses;
  const Ptr<engine::Game> run = Run();
  if (!run) return curses;
  for (const engine::Symbol& symbol : run->Inventory.GetSymbols()) {
    if (_resourceProvider.GetSymbol(symbol.TypeId())->IsCurse()) ++curses[symbol.TypeId()];
  }
  return curses;
}

std::vector<Foes::Curse> Foes::BeatenBy(const IBaseEntityAsset& item) const {
  std::vector<Curse> beaten;
  const auto ask = [&](Curse curse) {
    if (curse->Names(item)) beaten.push_back(curse);
  };
  for (const auto& [id, count] : Present()) ask(_resourceProvider.GetSymbol(id));
  // Those to come are asked only if the item helps against none that the run holds, so the two
  // groups are never mixed in one answer.
  if (beaten.empty()) std::ranges::for_each(Ahead(), ask);
  return beaten;
}

std::vector<Foes::Curse> Foes::Ahead() const {
  std::vector<Curse> ahead;
  const auto add = [&ahead](Curse curse) {
    // Lets callers pass an absent curse, as BossAhead() may return one, and drops repeats, as the
    // boss can turn up again among the stages below.
    if (curse && std::ranges::count(ahead, curse) == 0) ahead.push_back(curse);
  };
  const std::int32_t unpaid = _gameData.StagesCompleted();
  // Who dozes in the run's last spin won't wake again.
  const bool isLastSpin = unpaid + 1 == _gameData.WorldStagesCount() && !_gameData.IsBetweenStages() &&
                          _gameData.RemainingSpins().Value() <= 1;
  // The boss goes in first, so he leads the list even if nearer stages have curses of their own.
  if (!isLastSpin) add(BossAhead());
  // Between stages, the index equal to the number completed hasn't begun yet; during a stage it is
  // the one being played and is left out. With 3 completed, the search starts at 3 or at 4.
  const std::int32_t next = _gameData.IsBetweenStages() ? unpaid : unpaid + 1;
  // The end is exclusive. Starting at 4, it is 6; at a stall, if the next one comes after stage 7,
  // it is 8, so that stage 7 is still included.
  const std::int32_t end = std::max(next + StagesToPrepare, IsAtAStall() ? StageAfterNextStall(next) : 0);
  for (std::int32_t stage = next; stage < end; ++stage) {
    std::ranges::for_each(ToldOfIn(stage), add);
  }
  return ahead;
}

bool Foes::IsAtAStall() const {
  const Ptr<engine::Game> run = Run();
  return run && Is<engine::InGameShopInputState>(run->InputQueue.CurrentState());
}

std::int32_t Foes::StageAfterNextStall(std::int32_t stageIndex) const {
  const std::optional<std::int32_t> next = NextStall(_resourceProvider.GetWorld(_gameData.WorldId()), stageIndex);
  // One past the stall's stage, to serve as an exclusive end. Without a further stall it is the
  // end of the world.
  return next ? *next + 1 : static_cast<std::int32_t>(_gameData.WorldStagesCount());
}

std::string Foes::RuleOf(const SymbolAsset& curse) const {
  return _descriptions.GetItemDescription(curse.Id(), /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/false);
}

std::string Foes::GistOf(const SymbolAsset& curse) const {
  const std::string rule = RuleOf(curse);
  // Keeps the full stop: in "Wakes. Bites." it is found at 5, and 6 characters are taken. Without
  // a match, size() - 1 wins and the whole rule is returned. For an empty rule the unsigned sum
  // wraps round to 0, which gives an empty string.
  return rule.substr(0, std::min(rule.find(". "), rule.size() - 1) + 1);
}

std::string Foes::TellOf(const SymbolAsset& curse) const {
  const std::string help = HelpAgainst(curse);
  return RuleOf(curse) + (help.empty() ? "" : " " + help);
}

std::string Foes::HelpAgainst(const SymbolAsset& curse) const {
  const Ptr<engine::Game> run = Run();
  if (!run || !curse.NamesAnybody()) return "";
  int help = 0;
  OrderedSet<std::string> pictures;
  // Not those that screens still show: some were lent for a stage, and have left with it.
  for (const engine::Symbol& owned : run->Inventory.GetSymbols()) {
    const auto symbol = _resourceProvider.GetSymbol(owned.TypeId());
    if (symbol->IsCurse() || !curse.Names(*symbol)) continue;
    // Every copy counts, but the set keeps each picture once: three copies of one symbol give a
    // help of 3 and a single picture.
    ++help;
    pictures.Add("<#" + symbol->NonLocalizedName() + ">");
  }
  if (help == 0) return YouOwnNone();
  std::string shown;
  for (const std::string& picture : pictures | std::views::take(MostPictures)) shown += picture;
  // The tags are joined first and parsed in one go. The plus sign stands for further kinds beyond
  // the four shown, not for further copies.
  shown = _descriptions.ParseDescription(shown) + (pictures.Count() > MostPictures ? "+" : "");
  return DoSomeSitOut() ? YouOwnThatMayHelp(help, shown) : YouOwnThatHelp(help, shown);
}

// The curse itself stands on the board.
bool Foes::DoSomeSitOut() const {
  const engine::SimpleVector2Int board = engine::BoardSizeInNextSpin(_contexts.GetGameContext(nullptr, nullptr));
  // On a board of 5 by 4, 19 symbols and the curse fill all 20 places; from 20 symbols on,
  // somebody sits out.
  return _gameData.SymbolCount() + 1 > board.x * board.y;
}

}  // namespace client
