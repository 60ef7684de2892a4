// Where a spin's coins have come from, as the board after it tells. Whatever is paid in a place has been paid by who
// lies there, however much others have raised it: so the player sees it on the board, and so every page tells it. It
// adds up to what the spin has earned, to the coin. What others have made of it is told beside that.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "platform/core/description.h"
#include "platform/core/guid.h"

namespace engine {

struct BoardDTO;
struct CellDTO;

struct Doer {
  InstanceId Id = InstanceId::EmptyId;  // for a rule
  platform::Guid Kind = {};             // as it was then
};

// Whose the coins in a place are. Those of an empty cell are whoever's lay there last, and what only another's card has
// laid with a symbol is the pay of that one.
Doer PayerOf(const CellDTO& cell);

// What was paid in one place. It can be kept, since it names kinds of symbols and relics.
struct Payment {
  // What all of one kind, or a rule of the stage, have added to it, or one of them has multiplied it by.
  struct Part {
    platform::Guid By;  // a symbol, a relic or a boost; empty for a rule
    // Whose it was, if that one has since made way for the payer: a cell keeps its coins and factors.
    platform::Guid Before;
    bool Multiplies = false;
    float Value = 0;

    bool operator==(const Part&) const = default;
    static void Describe(platform::Description<Part>& type);
  };

  platform::Guid Payer;  // a symbol, a relic, or a rule of the run, which makes the whole spin pay more
  std::int64_t Coins = 0;
  std::int64_t Own = 0;  // what the payer is worth by itself
  std::vector<Part> Parts;
  std::int32_t Stake = 1;  // spins taken for one, each of which has paid

  // What it comes to with these parts.
  std::int64_t Sum() const;

  bool operator==(const Payment&) const = default;
  static void Describe(platform::Description<Payment>& type);
};

Payment PaymentOf(const CellDTO& place, std::int32_t stake);
// The greatest first, whether paid or taken. Whoever was robbed of everything comes last.
std::vector<Payment> PaymentsOf(const BoardDTO& board);

// What others have done for a place, and what it came to. Sums are their givers', and what multipliers make of them is
// the multipliers', equal parts for equal ones.
struct Deed {
  Doer By;             // whose card says so
  Payment::Part Part;  // as it stands on the cards
  double Coins = 0;    // of each spin of a stake
  // In whose name it has happened: a Snail is paid by the plants next to it, but by its own card.
  InstanceId Actor = InstanceId::EmptyId;
};
std::vector<Deed> DeedsIn(const CellDTO& cell);

// All that one has done in a spin.
struct Share {
  Doer By;
  std::int64_t Paid = 0;    // which adds up
  std::int64_t Raised = 0;  // of what it has paid, by its own doing
  std::int64_t Helped = 0;  // others to pay
  std::int64_t Left = 0;    // of that, by those who take
  std::int64_t Taken = 0;   // from others, or from itself

  // Of a villain: what is gone. One that pays spits out what it has swallowed.
  std::int64_t Robbed() const { return Paid > 0 ? 0 : Taken - Paid; }
};
std::vector<Share> SharesOf(const BoardDTO& board);

}  // namespace engine
