#include "client/run/gains/gain_credits.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <utility>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/payments.h"
#include "client/run/items/slot_item.h"
#include "client/run/items/special_item.h"
#include "engine/model/board/cell_dto.h"
#include "engine/model/board/cell_history.h"

namespace client {

using namespace platform;
using RowType = engine::CellHistoryRow::RowType;

Ref<const SymbolInstance> GainCredits::GonePayer(engine::SimpleVector2Int cell) const {
  const auto history = _spinContext.GetHistory(cell);
  if (_slotMachine.GetSlotItemByIndexPosition(cell).Item() || !history || !history->Cell->History) return nullptr;
  for (const engine::HistoryRowDTO& row : history->Cell->History->History() | std::views::reverse) {
    if (row.Type == RowType::BaseWorth) return _spinContext.GetSymbol(row.Actor, /*withDestroyed=*/true);
  }
  return nullptr;
}

Ref<const SymbolInstance> GainCredits::EaterAt(engine::SimpleVector2Int cell) const {
  const auto history = _spinContext.GetHistory(cell);
  if (!history || !history->Cell->History) return nullptr;
  for (const engine::HistoryRowDTO& row : history->Cell->History->History()) {
    if (row.Type == RowType::Destroy && row.Actor != row.Target)
      return _spinContext.GetSymbol(row.Actor, /*withDestroyed=*/true);
  }
  return nullptr;
}

std::optional<GainCredits::Helper> GainCredits::FindHelper(engine::InstanceId id) const {
  if (const std::optional<engine::SimpleVector2Int> cell = _spinContext.GetSymbolPosition(id)) {
    const SlotReelItem& place = _slotMachine.GetSlotItemByIndexPosition(*cell);
    return Helper{id, place.GetNode().Position(), place.Item()};
  }
  if (!_spinContext.GetEquipment(id)) return std::nullopt;
  return Helper{id, _slotMachine.GetRelicPosition(id), _slotMachine.GetRelic(id)};
}

std::vector<GainCredits::Helper> GainCredits::HelpersOf(const GainsDisplayModel& gain) const {
  std::vector<Helper> helpers;
  const auto history = gain.SymbolPosition ? _spinContext.GetHistory(*gain.SymbolPosition) : std::nullopt;
  if (!history || !history->Cell->History) return helpers;
  for (const engine::HistoryRowDTO& row : history->Cell->History->History()) {
    const bool raises = row.Type == RowType::Adder || row.Type == RowType::Multiplier;
    if (!raises || row.Actor == row.Target || _spinContext.GetSymbolPosition(row.Actor) == gain.SymbolPosition)
      continue;
    auto helper = std::ranges::find(helpers, row.Actor, &Helper::Id);
    if (helper == helpers.end()) {
      const std::optional<Helper> found = FindHelper(row.Actor);
      if (!found) continue;
      helper = helpers.insert(helper, *found);
    }
    if (row.Type == RowType::Adder) {
      helper->Added += row.Value;
    } else {
      // A cell keeps the factors of whoever has grown into the payer, and together they would stand on no card.
      helper->Multiplied = row.Value * (std::exchange(helper->Last, row.Target) == row.Target ? helper->Multiplied : 1);
    }
  }
  return helpers;
}

std::vector<Headline> GainCredits::ReasonsOf(const GainsDisplayModel& gain) const {
  constexpr std::size_t Most = 4;
  std::vector<Helper> helpers = HelpersOf(gain);
  float multiplied = 1;
  for (const Helper& helper : helpers) multiplied *= helper.Multiplied;
  const auto coins = [&](const Helper& helper) {
    const float ofFactor = 1 - 1 / std::max(helper.Multiplied, 1.0f);
    return ofFactor * static_cast<float>(gain.Gains) + helper.Added * multiplied;
  };
  std::ranges::sort(helpers, std::greater(), coins);
  helpers.resize(std::min(helpers.size(), Most));
  std::vector<Headline> reasons;
  for (const Helper& helper : helpers) {
    const bool multiplies = helper.Multiplied > 1;
    if (!multiplies && helper.Added <= 0) continue;
    reasons.push_back({.Kind = multiplies ? HeadlineKind::Multiplied : HeadlineKind::Added,
                       .Value = multiplies ? helper.Multiplied : helper.Added,
                       .Cell = gain.SymbolPosition.value(),
                       .Actor = helper.Id});
  }
  return reasons;
}

std::vector<SpinPayer> GainCredits::PayersOf(const GainGroups& gains) const {
  std::vector<SpinPayer> payers;
  for (const GainsDisplayModelGroup& group : gains) {
    for (const GainsDisplayModel& gain : group.DisplayModels) {
      const std::string picture = PictureOf(gain);
      auto payer = std::ranges::find(payers, picture, &SpinPayer::Picture);
      if (payer == payers.end()) payer = payers.insert(payer, {picture});
      payer->Coins += gain.Gains;
    }
  }
  std::ranges::sort(payers, std::greater(), &SpinPayer::Coins);
  return payers;
}

std::string GainCredits::PictureOf(const GainsDisplayModel& gain) const {
  Ref<const BaseEntityInstance> payer;
  if (!gain.SymbolPosition) {
    payer = _spinContext.GetEquipment(gain.InstanceId.value());
  } else if (const Ptr<SlotItem> item = _slotMachine.GetSlotItemByIndexPosition(*gain.SymbolPosition).Item()) {
    payer = item->BaseEntityInstance();
    const auto history = _spinContext.GetHistory(*gain.SymbolPosition);
    if (payer && history && history->Cell->History)
      payer = _spinContext.GetEntity(EarnerOf(payer->InstanceId, *history->Cell->History), /*withDestroyed=*/true);
  } else {
    payer = EaterAt(*gain.SymbolPosition);
    if (!payer) payer = GonePayer(*gain.SymbolPosition);
  }
  return payer ? payer->BaseAsset.Sprite() : "coin";
}

}  // namespace client
