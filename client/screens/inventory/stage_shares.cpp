#include "client/screens/inventory/stage_shares.h"

#include "client/integration/mirrors/game_data.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/term.h"
#include "engine/dto/game_dto.h"
#include "engine/model/run/session_data.h"

namespace client {

namespace {
constexpr Term Brought{"Items/Brought"};
constexpr Term BroughtWithOthers{"Items/Brought With Others"};
constexpr Term BroughtDespiteVillains{"Items/Brought Despite Villains"};
}  // namespace

StageShares::StageShares(const GameDataController& run)
    : _ofStage(run.LastGameDto().Value()->GameSessionData.Statistics->SharesOfStage),
      _isStageOver(run.SpinsAmountDoneInThisStage().Value() == 0) {
  for (const auto& [item, coins] : _ofStage) _all += coins;
  _untold = _all;
}

void StageShares::Tell(EntityUIOptionModel& tile, std::span<const engine::InstanceId> items) {
  if (!AreKnown()) return;
  std::int64_t& brought = tile.AdditionalParams.Brought.emplace(0);
  for (const engine::InstanceId item : items) {
    if (const std::int64_t* const coins = _ofStage.Find(item)) brought += *coins;
  }
  _untold -= brought;
}

std::string StageShares::Sum() const {
  const int stage = _isStageOver ? 2 : 1;  // in words, the last or this one
  if (_untold == 0) return Brought(TellCoins(_all), stage);
  return (_untold > 0 ? BroughtWithOthers : BroughtDespiteVillains)(TellCoins(_all), stage, TellCoins(_untold));
}

}  // namespace client
