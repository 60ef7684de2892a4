#include "client/screens/library/statistics_row.h"

#include "client/integration/mirrors/player_data.h"
#include "engine/dto/player_dto.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"

namespace client {

namespace {

std::int64_t StatisticOf(const engine::StatisticsTracker& tracker, StatsticType type) {
  switch (type) {
    case StatsticType::TotalSpinAmount:
      return tracker.SpinAmount;
    case StatsticType::GamesCount:
      return tracker.GamesPlayed;
    case StatsticType::MaxCoinsInSingleSpin:
      return tracker.MaxSpinGain;
    case StatsticType::MaxCoinsInSingleSymbol:
      break;
  }
  std::int64_t most = 0;
  for (const auto& [id, entity] : tracker.EntitiesStatistics) most = std::max<std::int64_t>(most, entity.MaxSpinGain);
  return most;
}

}  // namespace

void StatisticsRow::OnEnable() {
  const std::int64_t value = StatisticOf(_playerData->Progress().Value()->StatisticsTracker, _type);
  GetNode().Get<platform::Label>()->SetText(platform::FormatNumber(value, "N0"));
}

void StatisticsRow::Describe(platform::Description<StatisticsRow>& type) {
  type.Members<&StatisticsRow::_type>().Tagged(platform::Shorthand{"_type"});
}

}  // namespace client
