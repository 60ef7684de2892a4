/*
 * Displays numbers about the player's runs: a general statistic that is chosen by the configured
 * type, and the picks of a single item. StatisticsRow reads the current progress each time it is
 * enabled and doesn't follow changes while it is visible. ItemStatisticsRow reads nothing itself
 * and shows what its caller passes to Setup.
 */
#include "client/screens/library/statistics_row.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/text/terms/progress.h"
#include "engine/dto/player_dto.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

namespace {

std::int64_t StatisticOf(const engine::StatisticsTracker& tracker, StatsticType type) {
  switch (type) {
    case StatsticType::TotalSpinAmount:
      return tracker.SpinAmount;
    case StatsticType::MaxCoinsInSingleSpin:
      return tracker.MaxSpinGain;
    case StatsticType::MaxCoinsInSingleSymbol:
      // The tracker's entries have to be searched for this one, which happens after the switch.
      break;
  }
  std::int64_t most = 0;
  // Gains of 40, 250 and 90 give 250. Without any entries the result is 0.
  for (const auto& [id, entity] : tracker.EntitiesStatistics) most = std::max<std::int64_t>(most, entity.MaxSpinGain);
  return most;
}

}  // namespace

void StatisticsRow::OnEnable() {
  const std::int64_t value = StatisticOf(_needs->PlayerData.Progress().Value()->StatisticsTracker, _type);
  GetNode().Get<platform::Label>()->SetText(platform::FormatNumber(value, "N0"));
}

void StatisticsRow::Describe(platform::Description<StatisticsRow>& type) {
  type.Members<&StatisticsRow::_type>().Tagged(platform::Shorthand{"_type"});
}

void ItemStatisticsRow::Setup(platform::Ptr<const IBaseEntityAsset> item, std::int64_t totalPicks) {
  if (!item) return Hide();
  _title->SetText(item->Name());
  _totalPicks->SetText(
      ScriptLocalization::Code_Item_Statistics_Row::TotalPicksTemplate(platform::FormatNumber(totalPicks, "N0")));
  _icon->SetPicture(item->Sprite());
  // Undoes an earlier Hide, so the same row can be set up again for another item.
  GetNode().SetActive(true);
}

void ItemStatisticsRow::Hide() { GetNode().SetActive(false); }

void ItemStatisticsRow::Describe(platform::Description<ItemStatisticsRow>& type) {
  type.Members<&ItemStatisticsRow::_title, &ItemStatisticsRow::_totalPicks, &ItemStatisticsRow::_icon>();
}

}  // namespace client
