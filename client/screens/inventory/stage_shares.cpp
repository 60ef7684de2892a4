/*
 * Splits the coins of a stage among the tiles and words the rest. The constructor adds up all
 * payments, Tell writes a share on each tile and takes it from the untold rest, and Sum explains
 * what remains. So Tell has to be called for all tiles before Legend or Sum, and once for each
 * item, or its coins would be subtracted twice.
 */
#include "client/screens/inventory/stage_shares.h"

#include "client/integration/mirrors/game_data.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/term.h"
#include "engine/dto/game_dto.h"
#include "engine/model/run/session_data.h"

namespace client {

namespace {
constexpr Term PaidByEach{"Items/Paid By Each"};
constexpr Term Paid{"Items/Paid"};
constexpr Term PaidWithHelp{"Items/Paid With Help"};
constexpr Term PaidByARule{"Items/Paid By A Rule"};
constexpr Term PaidByOthers{"Items/Paid By Others"};
constexpr Term TakenByOthers{"Items/Taken By Others"};
}  // namespace

StageShares::StageShares(const GameDataController& run, bool areForACharm)
    : _paid(run.LastGameDto().Value()->GameSessionData.Statistics->PaidInStage),
      _isStageOver(run.IsBeforeAStagesFirstSpin()) {
  if (!areForACharm) _helped = run.LastGameDto().Value()->GameSessionData.Statistics->HelpInStage;
  for (const auto& [item, coins] : _paid) _all += coins;
  _untold = _all;
}

// A tile may stand for several items, whose coins are added. An item without an entry counts as 0.
void StageShares::Tell(EntityUIOptionModel& tile, std::span<const engine::InstanceId> items) {
  if (!AreKnown()) return;
  const auto sumOf = [items](const auto& coinsOfEach) {
    std::int64_t sum = 0;
    for (const engine::InstanceId item : items) {
      if (const std::int64_t* const coins = coinsOfEach.Find(item)) sum += *coins;
    }
    return sum;
  };
  const StageShare& share = tile.AdditionalParams.Share.emplace(sumOf(_paid), sumOf(_helped), _isStageOver);
  _untold -= share.Paid;
  _showsHelp |= share.HasHelpedMore();
}

// In words, 1 is this stage, and 2 the last one.
std::string StageShares::Legend() const {
  return PaidByEach(_isStageOver ? 2 : 1) + (_showsHelp ? " " + PaidWithHelp() : "");
}

std::string StageShares::Sum() const {
  std::string sum = Paid(TellCoins(_all), _isStageOver ? 2 : 1);
  if (_showsHelp) sum += " " + PaidWithHelp();
  const std::int64_t* const ofARule = _paid.Find(engine::InstanceId::EmptyId);
  // The entry under the empty id belongs to no tile. If 100 coins were paid, 70 are on tiles and
  // 20 are under the empty id, then 100 - 70 - 20 = 10 are left for others. A rest below zero
  // means that others took coins.
  const std::int64_t others = _untold - (ofARule ? *ofARule : 0);
  if (ofARule) sum += " " + PaidByARule(TellCoins(*ofARule));
  if (others != 0) sum += " " + (others > 0 ? PaidByOthers : TakenByOthers)(TellCoins(others));
  return sum;
}

}  // namespace client
