/*
 * Rebuilds from the board after a spin who has paid what. PaymentsOf goes through the cells and
 * the relics, and PaymentOf reads the history of each: what others have added is taken out of the
 * payer's own share and listed as parts, next to the factors. The parts are then set right against
 * the multiplier that the cell really had. Last come the stake, the multiplier of the whole board
 * and the sorting.
 */
#include "client/run/gains/payments.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <ranges>

#include "client/integration/mirrors/spin_context.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/board_gain.h"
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
  // The last to have a base worth here wins. Until one is found, the first actor stands in: after
  // an adder of A, a base worth of B and a multiplier of C, the payer is B. Without rows it stays
  // EmptyId.
  for (const engine::HistoryRowDTO& row : cell.History->History()) {
    if (row.Type == RowType::BaseWorth || payer == engine::InstanceId::EmptyId) payer = row.Actor;
  }
  return payer;
}

// Sums come before factors. What all of one kind have added is one sum, while their factors stay beside one another:
// two of ×2 would make a ×4 that stands on no card.
void Join(std::vector<Payment::Part>& parts, const Payment::Part& part) {
  const auto isAlike = [&part](const auto& other) {
    return other.By == part.By && other.Before == part.Before && other.Multiplies == part.Multiplies;
  };
  // Searched from the end, so that a factor lands behind the last of its kind.
  const auto alike = std::find_if(parts.rbegin(), parts.rend(), isAlike);
  if (alike == parts.rend()) {
    // A new sum goes before the first factor, a new factor to the end. With +5 of A and ×2 of B
    // there, +4 of C goes between them.
    parts.insert(part.Multiplies ? parts.end() : std::ranges::find_if(parts, &Payment::Part::Multiplies), part);
  } else if (part.Multiplies) {
    // base() of a reverse iterator points just behind what was found, which is where insert puts
    // the new one.
    parts.insert(alike.base(), part);
  } else {
    alike->Value += part.Value;
  }
}

// What it was when it acted here, or lies here now.
Guid KindOf(engine::InstanceId id, const engine::CellDTO& cell) {
  // Read backwards, because the same instance may have acted as several kinds and the latest
  // counts. Without any row, the kind of whoever lies here now is returned, or an empty one if
  // nobody does.
  for (const engine::HistoryRowDTO& row : cell.History->History() | std::views::reverse) {
    if (row.Actor == id) return row.Kind;
  }
  return cell.Item ? cell.Item->MetadataReferences.EntityId : Guid();
}

// Whoever lay in the payer's cell before it, if the coins or the factor were theirs, or what it was itself when it
// earned them. Their own boost may act only once they have gone.
Guid FormerOf(const engine::HistoryRowDTO& gain, engine::InstanceId payer, const engine::CellDTO& cell) {
  // PaymentOf has already passed over what the payer added as its present kind, so what gets here
  // was added as an earlier one.
  if (gain.Type != RowType::Multiplier && gain.Actor == payer) return gain.Kind;
  // Having had a base worth here is the proof of having lain here. A relic that multiplies the
  // payer has none, so its factor isn't inherited and the result is empty.
  for (const engine::InstanceId id : {gain.Target, gain.Actor}) {
    const auto isWorthOfIt = [id](const auto& row) { return row.Type == RowType::BaseWorth && row.Actor == id; };
    if (id != payer && std::ranges::any_of(cell.History->History(), isWorthOfIt)) return KindOf(id, cell);
  }
  return {};
}

// Some make more of what multiplies them, and others let it hardly count, or not at all.
void TellWhatCounted(float multiplier, Guid payer, std::vector<Payment::Part>& parts) {
  constexpr float Rounding = 0.01f;
  float product = 1;
  for (const Payment::Part& part : parts) product *= part.Multiplies ? part.Value : 1;
  // Factors of ×2 and ×3 agree with a multiplier of 6 and stay as they are. With 12, the payer
  // gets a further ×2 of its own. With 1.5, both are dropped for a single ×1.5 of the payer, and
  // with 1 nothing takes their place.
  if (std::abs(product - multiplier) <= Rounding * multiplier) return;
  const bool makesMore = product > 0 && multiplier > product;
  if (!makesMore) std::erase_if(parts, std::mem_fn(&Payment::Part::Multiplies));
  const float own = makesMore ? multiplier / product : multiplier;
  if (own != 1) parts.push_back({.By = payer, .Before = {}, .Multiplies = true, .Value = own});
}

Payment PaymentOf(const engine::CellDTO& cell) {
  const engine::InstanceId payer = PayerOf(cell);
  // The payer named may be the maker of the one who lies here, while the rows below are still
  // matched against the one who lies here.
  Payment payment{.Payer = KindOf(EarnerOf(payer, *cell.History), cell),
                  .Coins = cell.Gains.CalculatedResult,
                  .Own = cell.Gains.BaseValue,
                  .Parts = {},
                  .Stake = 1};
  const Guid kind = KindOf(payer, cell);
  std::vector<Payment::Part> formerly;
  for (const engine::HistoryRowDTO& row : cell.History->History()) {
    const bool multiplies = row.Type == RowType::Multiplier;
    const bool adds = row.Type == RowType::Adder || row.Type == RowType::BaseWorth;
    // What the payer added as its present kind stays within Own.
    if (!multiplies && (!adds || (row.Actor == payer && row.Kind == kind))) continue;
    const Guid former = FormerOf(row, payer, cell);
    const bool isInherited = former != Guid();
    if (multiplies) {
      Join(
          isInherited ? formerly : payment.Parts,
          {.By = row.Boost == Guid() ? row.Kind : row.Boost, .Before = former, .Multiplies = true, .Value = row.Value});
    } else {
      // Own starts as the whole base value: with 12, of which a relic added 5, it ends as 7 beside
      // a part of +5.
      payment.Own -= static_cast<std::int64_t>(row.Value);
      // All that was added to the former is what they have left.
      const Guid by = isInherited ? former : row.Kind;
      Join(payment.Parts, {.By = by, .Before = former, .Multiplies = false, .Value = row.Value});
    }
  }
  // Only factors are held back in `formerly`, so sums still come before factors. They must be in
  // before TellWhatCounted, which compares the product of all.
  payment.Parts.insert(payment.Parts.end(), formerly.begin(), formerly.end());
  TellWhatCounted(cell.Gains.Multipliers, payment.Payer, payment.Parts);
  return payment;
}

}  // namespace

void Payment::Part::Describe(Description<Part>& type) {
  type.Member<&Part::By>("By")
      .Member<&Part::Before>("Before")
      .Member<&Part::Multiplies>("Multiplies")
      .Member<&Part::Value>("Value");
}

void Payment::Describe(Description<Payment>& type) {
  type.Member<&Payment::Payer>("Payer")
      .Member<&Payment::Coins>("Coins")
      .Member<&Payment::Own>("Own")
      .Member<&Payment::Parts>("Parts")
      .Member<&Payment::Stake>("Stake");
}

void PaidSpin::Describe(Description<PaidSpin>& type) {
  type.Member<&PaidSpin::Coins>("Coins").Member<&PaidSpin::Payments>("Payments");
}

// A base worth of its own here settles it for the payer. Otherwise, if it has added something
// here, the pay goes to whoever spawned it last, as in a spawn of P by M followed by an adder of
// P, which gives M. Without a spawn it stays with P.
engine::InstanceId EarnerOf(engine::InstanceId payer, const engine::CellHistory& history) {
  engine::InstanceId maker = payer;
  bool wasGiven = false;
  for (const engine::HistoryRowDTO& row : history.History()) {
    if (row.Type == RowType::BaseWorth && row.Actor == payer) return payer;
    if (row.Type == RowType::Spawn && row.Target == payer) maker = row.Actor;
    wasGiven = wasGiven || (row.Type == RowType::Adder && row.Actor == payer);
  }
  return wasGiven ? maker : payer;
}

std::vector<Payment> PaymentsOf(const SpinContext& run) {
  std::vector<Payment> payments;
  const Ptr<const engine::BoardDTO> board = run.PostSpinBoard();
  if (!board) return payments;
  const auto add = [&](const engine::CellDTO& cell) {
    // Whoever was robbed of everything has a result of 0 but a base value, and is kept. PaymentOf
    // needs the history.
    if ((cell.Gains.CalculatedResult == 0 && cell.Gains.BaseValue == 0) || !cell.History) return;
    payments.push_back(PaymentOf(cell));
    // An investment of 0 counts as one spin. Only Coins are multiplied: 40 at a stake of 3 become
    // 120, while Own and the parts stay those of a single spin.
    payments.back().Stake = std::max(board->SpinAmountInvested, 1);
    payments.back().Coins *= payments.back().Stake;
  };
  std::ranges::for_each(board->Cells, add);
  for (const auto& relic : board->Equipment) {
    if (relic) add(*relic);
  }
  // Comes after all the others, since it is paid what they leave open: if they sum to 100 and the
  // board's gain is 200, it has 100 coins.
  if (board->EntireBoardMultiplier != 1) {
    std::int64_t sum = 0;
    for (const Payment& payment : payments) sum += payment.Coins;
    payments.push_back({.Payer = {},
                        .Coins = engine::GainOf(*board) - sum,
                        .Own = sum,
                        .Parts = {{.By = {}, .Before = {}, .Multiplies = true, .Value = board->EntireBoardMultiplier}},
                        .Stake = 1});
  }
  // By size whatever the sign, so −50 comes before 30. Own decides between equals, which orders
  // those who ended with 0.
  std::ranges::sort(payments, std::greater(),
                    [](const Payment& one) { return std::pair(std::abs(one.Coins), one.Own); });
  return payments;
}

}  // namespace client
