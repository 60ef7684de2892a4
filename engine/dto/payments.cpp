/*
 * Works out whose coins a spin has paid by going through the history of each cell and relic slot.
 * AccountOf is the centre: it finds the payer, turns history rows into deeds, lets KeepWhatCounted
 * fit the factors to the cell's actual multiplier and then has CountCoins give each deed its
 * coins, in that order. PaymentOf condenses an account into joined parts, while SharesOf sums
 * deeds by their doers. PaymentsOf and SharesOf compare their totals with GainOf and book the
 * difference.
 */
#include "engine/dto/payments.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <ranges>
#include <span>

#include "engine/dto/board_dto.h"
#include "engine/dto/board_gain.h"
#include "engine/dto/equipment_dto.h"
#include "engine/model/board/cell.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/entity/entity_dto.h"

namespace engine {

using platform::Guid;
using RowType = CellHistoryRow::RowType;

namespace {

// Deeds are added in the order of the history, and the steps after that rely on it to tell what
// came before a ×0. Own is what remains of the base once the sums among the deeds are taken out.
struct Account {
  Doer Payer;
  std::int64_t Own = 0;
  std::vector<Deed> Deeds;
};

// Who lies there, or lay there last. Who comes after the coins, as Duckweed does where a debt has been paid, has no
// part in them: of several, the place is whose most of them are.
InstanceId HolderOf(const CellDTO& cell) {
  const std::vector<HistoryRowDTO>& rows = cell.History->History();
  InstanceId holder = InstanceId::EmptyId;
  for (const HistoryRowDTO& row : rows) {
    // The first guess is the last one with a base worth, or the first actor named if nobody has
    // one.
    if (row.Type == RowType::BaseWorth || holder == InstanceId::EmptyId) holder = row.Actor;
  }
  if (cell.Item) holder = cell.Item->InstanceId;
  const auto laidWith = [&rows](InstanceId id) {
    float coins = 0;
    for (const HistoryRowDTO& row : rows) {
      const bool isTheirs =
          row.Type == RowType::BaseWorth ? row.Actor == id : row.Type == RowType::Adder && row.Target == id;
      if (isTheirs) coins += row.Value;
    }
    return std::abs(coins);
  };
  for (const HistoryRowDTO& row : rows) {
    const bool laidSome = row.Type == RowType::BaseWorth || (row.Type == RowType::Adder && row.Actor == row.Target);
    // Only a strictly larger sum moves the place. If A laid 5 and left, and B lies there now with
    // 1, the place is A's; at 5 against 5 it stays B's.
    if (laidSome && laidWith(row.Actor) > laidWith(holder)) holder = row.Actor;
  }
  return holder;
}

// What it was when it acted here, or lies here now. Whoever has grown may still act as what it was before.
Guid KindOf(InstanceId id, const CellDTO& cell) {
  const Guid now = cell.Item ? cell.Item->MetadataReferences.EntityId : Guid();
  std::optional<Guid> last;
  for (const HistoryRowDTO& row : cell.History->History()) {
    if (row.Actor != id) continue;
    // A row under the present kind settles it at once. Without one the latest kind in the history
    // counts, and an id without rows gets the item's kind, which is empty in an empty cell.
    if (row.Kind == now) return now;
    last = row.Kind;
  }
  return last.value_or(now);
}

// Whoever lay in the payer's cell before it, if the coins or the factor were theirs, or what it was itself when it
// earned them. Their own boost may act only once they have gone.
Guid FormerOf(const HistoryRowDTO& gain, const Doer& holder, const CellDTO& cell) {
  if (gain.Actor == holder.Id && gain.Kind != holder.Kind) return gain.Kind;
  // The target is tried first, so coins that a third one gave to a former holder count as that
  // holder's, not as the giver's. A base worth in this history is the proof of having lain here.
  for (const InstanceId id : {gain.Target, gain.Actor}) {
    const auto isWorthOfIt = [id](const auto& row) { return row.Type == RowType::BaseWorth && row.Actor == id; };
    if (id != holder.Id && std::ranges::any_of(cell.History->History(), isWorthOfIt)) return KindOf(id, cell);
  }
  return {};
}

// Some make more of what multiplies them, and others let it hardly count, or not at all.
void KeepWhatCounted(const CellGainsDTO& gains, Account& account) {
  constexpr float Rounding = 0.01f;
  const float multiplier = gains.BaseValue > 0 ? gains.Multipliers : 1;
  std::vector<Deed>& deeds = account.Deeds;
  const auto multiplies = [](const Deed& deed) { return deed.Part.Multiplies; };
  if (multiplier > 0) {
    // Whoever copies lets no factor count that came before.
    const auto isNothing = [](const Deed& deed) { return deed.Part.Multiplies && deed.Part.Value == 0; };
    // The search runs backwards, so base() is the position just after the last ×0, or the
    // beginning if there is none. With ×3, ×0, ×2 and a multiplier of 2, only the ×2 remains; sums
    // in the erased stretch are kept.
    const auto uncounted = std::find_if(deeds.rbegin(), deeds.rend(), isNothing).base();
    deeds.erase(std::remove_if(deeds.begin(), uncounted, multiplies), uncounted);
  }
  float product = 1;
  for (const Deed& deed : deeds) product *= deed.Part.Multiplies ? deed.Part.Value : 1;
  if (std::abs(product - multiplier) <= Rounding * multiplier) return;
  const bool makesMore = product > 0 && multiplier > product;
  if (!makesMore) std::erase_if(deeds, multiplies);
  // Take factors of ×2 and ×3. A multiplier of 12 is more than their 6, so they stay and the payer
  // gets a ×2 of its own. A multiplier of 4 is less, so both go and the payer gets the ×4.
  const float own = makesMore ? multiplier / product : multiplier;
  if (own != 1)
    deeds.push_back({.By = account.Payer,
                     .Part = {.By = account.Payer.Kind, .Before = {}, .Multiplies = true, .Value = own},
                     .Actor = account.Payer.Id});
}

// Shares the coins out by logarithms, which turn a product into a sum, so equal factors get equal
// parts. With a base of 10, factors ×2, ×2 and ×0.5 and a result of 20, it would have been 40
// without the ×0.5. Each ×2 gets 15 and the ×0.5 gets -20, and with the base that makes 20 again.
void CountCoins(const CellGainsDTO& gains, std::span<Deed> deeds) {
  // Whoever leaves nothing has taken no more than all.
  const auto strengthOf = [](const Payment::Part& part) { return std::abs(std::log(std::max(part.Value, 0.01f))); };
  float raisedBy = 1;
  // The floor of 0.01 keeps the strength of a ×0 finite, at about 4.6, so that it can share a loss
  // with other factors.
  double strengthOfHelpers = 0, strengthOfRobbers = 0;
  for (const Deed& deed : deeds) {
    if (!deed.Part.Multiplies) continue;
    raisedBy *= std::max(deed.Part.Value, 1.0f);
    (deed.Part.Value > 1 ? strengthOfHelpers : strengthOfRobbers) += strengthOf(deed.Part);
  }
  const auto base = static_cast<double>(gains.BaseValue), paid = static_cast<double>(gains.CalculatedResult);
  const double unrobbed =
      strengthOfRobbers > 0 ? static_cast<double>(CellGains{gains.BaseValue, raisedBy}.CalculatedResult()) : paid;
  for (auto& [by, part, coins, actor] : deeds) {
    coins = !part.Multiplies ? part.Value
            : part.Value > 1 ? (unrobbed - base) * strengthOf(part) / strengthOfHelpers
            : part.Value < 1 ? (paid - unrobbed) * strengthOf(part) / strengthOfRobbers
                             : 0;
  }
}

Account AccountOf(const CellDTO& cell) {
  const Doer holder{HolderOf(cell), KindOf(HolderOf(cell), cell)};
  Account account{PayerOf(cell), cell.Gains.BaseValue, {}};
  // Whoever takes all once everybody is worth something has only what lay there then.
  std::size_t untilTheft = 0;
  // What has been added since the first ×0 that follows the latest base worth.
  std::int64_t comeLater = 0;
  for (const HistoryRowDTO& row : cell.History->History()) {
    if (row.Type == RowType::BaseWorth) untilTheft = 0;
    const bool multiplies = row.Type == RowType::Multiplier;
    const bool adds = row.Type == RowType::Adder || row.Type == RowType::BaseWorth;
    const bool isItsWorth = row.Type == RowType::BaseWorth && row.Actor == holder.Id && row.Kind == holder.Kind;
    // The holder's own worth makes no deed and so stays in Own, while the worth of a former holder
    // becomes a deed like any sum.
    if (!multiplies && (!adds || isItsWorth)) continue;
    const Guid former = FormerOf(row, holder, cell);
    // All that was added to the former is what they have left.
    const Guid by = !multiplies && former != Guid() ? former : row.Boost == Guid() ? row.Kind : row.Boost;
    const bool isOwnIdea = row.Deviser == InstanceId::EmptyId;
    // A row that names a deviser is credited to that one, and Actor still tells who carried it
    // out.
    account.Deeds.push_back({.By = isOwnIdea ? Doer{row.Actor, row.Kind} : Doer{row.Deviser, row.DeviserKind},
                             .Part = {by, former, multiplies, row.Value},
                             .Actor = row.Actor});
    // With a base of 12, to which others have added 4 and 3, Own ends at 5.
    if (!multiplies) account.Own -= static_cast<std::int64_t>(row.Value);
    if (multiplies && row.Value == 0 && untilTheft == 0) {
      untilTheft = account.Deeds.size();
      comeLater = 0;
    }
    if (!multiplies) comeLater += static_cast<std::int64_t>(row.Value);
  }
  KeepWhatCounted(cell.Gains, account);
  const std::span deeds(account.Deeds);
  // With a multiplier of 0, KeepWhatCounted has left the deeds alone, since the ×0 already makes
  // their product 0, so untilTheft still marks the right place. Take a worth of 5, then ×0, then
  // +3: the first stretch has a base of 8 - 3 = 5, of which the ×0 gets -5, and the +3 keeps its
  // 3.
  if (untilTheft > 0 && cell.Gains.BaseValue > 0 && cell.Gains.Multipliers == 0) {
    CountCoins({cell.Gains.BaseValue - comeLater, 0, 0}, deeds.first(untilTheft));
    CountCoins({}, deeds.subspan(untilTheft));
  } else {
    CountCoins(cell.Gains, deeds);
  }
  return account;
}

// Sums come before factors, and those that were carried over come last. What all of one kind have added is one sum,
// while their factors stay beside one another: two of ×2 would make a ×4 that stands on no card.
void Join(std::vector<Payment::Part>& parts, const Payment::Part& part) {
  const auto isAlike = [&part](const auto& other) {
    return other.By == part.By && other.Before == part.Before && other.Multiplies == part.Multiplies;
  };
  // Searching from the back finds the last alike part, so a further factor goes right after it and
  // equal ones stay together.
  const auto alike = std::find_if(parts.rbegin(), parts.rend(), isAlike);
  const auto comesAfterIt = [&part](const auto& other) {
    return other.Multiplies && (!part.Multiplies || (part.Before == Guid() && other.Before != Guid()));
  };
  if (alike == parts.rend()) {
    parts.insert(std::ranges::find_if(parts, comesAfterIt), part);
  } else if (part.Multiplies) {
    parts.insert(alike.base(), part);
  } else {
    alike->Value += part.Value;
  }
}

// The base counts as well, so a place robbed of everything, with a base of 8 and a result of 0, is
// still told. The history is required because AccountOf reads it without checking.
bool HasPaid(const CellDTO& cell) {
  return (cell.Gains.CalculatedResult != 0 || cell.Gains.BaseValue != 0) && cell.History;
}

template <class Visitor>
void ForEachPaying(const BoardDTO& board, Visitor&& visit) {
  const auto tryVisit = [&](const CellDTO& cell) {
    if (HasPaid(cell)) visit(cell, std::max(board.SpinAmountInvested, 1));
  };
  for (const CellDTO& cell : board.Cells) tryVisit(cell);
  for (const auto& relic : board.Equipment) {
    if (relic) tryVisit(*relic);
  }
}

// Of what a place would have paid.
double ShareLeftBy(const std::vector<Deed>& deeds, std::int64_t paid) {
  double taken = 0;
  for (const Deed& deed : deeds) taken += std::max(-deed.Coins, 0.0);
  const auto left = static_cast<double>(paid);
  // A place that paid 20 after 20 were taken has 0.5 left. One that paid nothing gets 0, which
  // also avoids dividing zero by zero.
  return paid > 0 ? left / (left + taken) : 0;
}

template <class Part>
std::int64_t RestOf(const BoardDTO& board, const std::vector<Part>& parts) {
  std::int64_t rest = GainOf(board);
  for (const Part& part : parts) rest -= part.Coins;
  return rest;
}

}  // namespace

std::vector<Deed> DeedsIn(const CellDTO& cell) { return HasPaid(cell) ? AccountOf(cell).Deeds : std::vector<Deed>(); }

std::int64_t Payment::Sum() const {
  CellGains gains{.BaseValue = Own};
  for (const Part& part : Parts) {
    // Sums and factors are gathered apart, so the order of the parts doesn't matter: an own worth
    // of 5 with +3 and ×2 gives 16 for each spin of the stake.
    part.Multiplies ? void(gains.Multipliers *= part.Value)
                    : void(gains.BaseValue += static_cast<std::int64_t>(part.Value));
  }
  return gains.CalculatedResult() * Stake;
}

void Payment::Part::Describe(platform::Description<Part>& type) {
  type.Member<&Part::By>("By")
      .Member<&Part::Before>("Before")
      .Member<&Part::Multiplies>("Multiplies")
      .Member<&Part::Value>("Value");
}

void Payment::Describe(platform::Description<Payment>& type) {
  type.Member<&Payment::Payer>("Payer")
      .Member<&Payment::Coins>("Coins")
      .Member<&Payment::Own>("Own")
      .Member<&Payment::Parts>("Parts")
      .Member<&Payment::Stake>("Stake");
}

Doer PayerOf(const CellDTO& cell) {
  const InstanceId holder = HolderOf(cell);
  const Doer itself{holder, KindOf(holder, cell)};
  Doer payer = itself;
  for (const HistoryRowDTO& row : cell.History->History()) {
    if (row.Actor != holder || (row.Type != RowType::BaseWorth && row.Type != RowType::Adder)) continue;
    // One sum of its own devising is enough to make the holder the payer. Only if each of its sums
    // names a deviser does the pay go to one, the last named.
    if (row.Deviser == InstanceId::EmptyId) return itself;
    payer = {row.Deviser, row.DeviserKind};
  }
  return payer;
}

Payment PaymentOf(const CellDTO& place, std::int32_t stake) {
  const Account account = AccountOf(place);
  Payment payment{.Payer = account.Payer.Kind,
                  .Coins = place.Gains.CalculatedResult * stake,
                  .Own = account.Own,
                  .Parts = {},
                  .Stake = stake};
  for (const Deed& deed : account.Deeds) Join(payment.Parts, deed.Part);
  // Whoever is worth nothing beside what they earn need no sum for it.
  const auto earned = std::ranges::find_if(payment.Parts, [&](const Payment::Part& part) {
    return !part.Multiplies && part.By == payment.Payer && part.Before == Guid();
  });
  // An own worth of 0 and a +6 from the payer's kind become an own worth of 6, and Sum() stays the
  // same.
  if (payment.Own == 0 && earned != payment.Parts.end()) {
    payment.Own = static_cast<std::int64_t>(earned->Value);
    payment.Parts.erase(earned);
  }
  return payment;
}

std::vector<Payment> PaymentsOf(const BoardDTO& board) {
  std::vector<Payment> payments;
  ForEachPaying(board, [&](const CellDTO& cell, std::int32_t stake) { payments.push_back(PaymentOf(cell, stake)); });
  if (board.EntireBoardMultiplier != 1) {
    const std::int64_t rest = RestOf(board, payments);
    const std::int32_t stake = std::max(board.SpinAmountInvested, 1);
    // If the places pay 100 at a stake of 1, a multiplier of 1.5 makes it 150. The rule's payment
    // is the extra 50, told as 100 with a factor of 0.5.
    payments.push_back(
        {.Payer = board.MultiplyingRule,
         .Coins = rest,
         .Own = (GainOf(board) - rest) / stake,
         .Parts = {{.By = {}, .Before = {}, .Multiplies = true, .Value = board.EntireBoardMultiplier - 1}},
         .Stake = stake});
  }
  // Payments of equal size, such as several of 0, are ordered by Own, the larger first.
  std::ranges::sort(payments, std::greater(),
                    [](const Payment& one) { return std::pair(std::abs(one.Coins), one.Own); });
  // Very large sums lose their last digits.
  if (!payments.empty()) payments.front().Coins += RestOf(board, payments);
  return payments;
}

std::vector<Share> SharesOf(const BoardDTO& board) {
  struct Exact {
    double Raised = 0, Helped = 0, Left = 0, Taken = 0;
  };
  std::vector<Share> shares;
  std::vector<Exact> exact;
  // Returns an index and not a reference, since a later call may grow both vectors. They grow
  // together, so one index fits both. Doers are matched by Id alone, so all with EmptyId share one
  // entry, under the kind that came first.
  const auto placeOf = [&](const Doer& by) {
    const auto share = std::ranges::find(shares, by.Id, [](const Share& one) { return one.By.Id; });
    const auto place = static_cast<std::size_t>(share - shares.begin());
    if (share == shares.end()) {
      shares.push_back({by});
      exact.emplace_back();
    }
    return place;
  };
  std::int64_t rest = GainOf(board);
  ForEachPaying(board, [&](const CellDTO& cell, std::int32_t stake) {
    const Account account = AccountOf(cell);
    const std::int64_t paid = cell.Gains.CalculatedResult * stake;
    shares[placeOf(account.Payer)].Paid += paid;
    rest -= paid;
    const double left = ShareLeftBy(account.Deeds, cell.Gains.CalculatedResult);
    for (const Deed& deed : account.Deeds) {
      Exact& sums = exact[placeOf(deed.By)];
      // A loss is Taken even if the payer caused it itself; gains are split into the payer's own
      // and those from others.
      const bool isItsOwn = deed.By.Id == account.Payer.Id;
      (deed.Coins < 0 ? sums.Taken : isItsOwn ? sums.Raised : sums.Helped) += std::abs(deed.Coins) * stake;
      if (deed.Coins > 0 && !isItsOwn) sums.Left += deed.Coins * left * stake;
    }
  });
  // A rule of the run makes the whole spin pay more, and very large sums lose their last digits.
  if (rest != 0) shares[placeOf({.Kind = board.MultiplyingRule})].Paid += rest;
  for (std::size_t i = 0; i < shares.size(); ++i) {
    // Rounding waits until here, so that fractions from many places add up first.
    shares[i].Raised = std::llround(exact[i].Raised);
    shares[i].Helped = std::llround(exact[i].Helped);
    shares[i].Left = std::llround(exact[i].Left);
    shares[i].Taken = std::llround(exact[i].Taken);
  }
  return shares;
}

}  // namespace engine
