#include "client/run/gains/payments.h"

#include <algorithm>
#include <functional>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/equipment_dto.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/entity/entity_dto.h"

namespace client {

using namespace platform;
using RowType = engine::CellHistoryRow::RowType;

namespace {

// An empty cell has been paid for by whoever lay there last.
engine::InstanceId PayerOf(const engine::CellDTO& cell) {
  if (cell.Item) return cell.Item->InstanceId;
  engine::InstanceId payer = engine::InstanceId::EmptyId;
  for (const engine::HistoryRowDTO& row : cell.History->History()) {
    if (row.Type == RowType::BaseWorth || payer == engine::InstanceId::EmptyId) payer = row.Actor;
  }
  return payer;
}

void Join(std::vector<Payment::Part>& parts, Payment::Part part) {
  const auto isAlike = [&part](const Payment::Part& other) {
    const bool isSameKind = part.By && other.By ? &part.By->BaseAsset == &other.By->BaseAsset : part.By == other.By;
    return isSameKind && part.Multiplies == other.Multiplies;
  };
  const auto alike = std::ranges::find_if(parts, isAlike);
  if (alike == parts.end()) return parts.push_back(std::move(part));
  alike->Value = part.Multiplies ? alike->Value * part.Value : alike->Value + part.Value;
}

Payment PaymentOf(const engine::CellDTO& cell, const SpinContext& run) {
  const engine::InstanceId payer = PayerOf(cell);
  Payment payment{.Payer = run.GetEntity(payer, /*withDestroyed=*/true),
                  .Coins = cell.Gains.CalculatedResult,
                  .Own = cell.Gains.BaseValue,
                  .Parts = {}};
  for (const engine::HistoryRowDTO& row : cell.History->History()) {
    const bool multiplies = row.Type == RowType::Multiplier;
    if (!(multiplies || row.Type == RowType::Adder) || (row.Actor == payer && !multiplies)) continue;
    if (!multiplies) payment.Own -= static_cast<std::int64_t>(row.Value);
    Join(payment.Parts, {run.GetEntity(row.Actor, /*withDestroyed=*/true), multiplies, row.Value});
  }
  std::ranges::sort(payment.Parts, {}, &Payment::Part::Multiplies);
  return payment;
}

}  // namespace

std::vector<Payment> PaymentsOf(const SpinContext& run) {
  std::vector<Payment> payments;
  const Ptr<const engine::BoardDTO> board = run.PostSpinBoard();
  if (!board) return payments;
  const auto add = [&](const engine::CellDTO& cell) {
    if (cell.Gains.CalculatedResult == 0 || !cell.History) return;
    payments.push_back(PaymentOf(cell, run));
    payments.back().Coins *= std::max(board->SpinAmountInvested, 1);
  };
  std::ranges::for_each(board->Cells, add);
  for (const auto& relic : board->Equipment) {
    if (relic) add(*relic);
  }
  std::ranges::sort(payments, std::greater(), &Payment::Coins);
  return payments;
}

}  // namespace client
