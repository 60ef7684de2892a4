#pragma once

#include "engine/dto/board_dto.h"
#include "engine/dto/board_gain.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/payments.h"
#include "tests/support/testing.h"

namespace engine {

// Whoever reckons after the game comes to the same: each payment's parts make its coins, but for factors that would be
// told as ×1, and all payments make the spin's, by place and by payer.
inline void ExpectCoinsToAddUp(const BoardDTO& board) {
  std::int64_t paid = 0, shared = 0;
  for (const Payment& payment : PaymentsOf(board)) {
    paid += payment.Coins;
    auto told = static_cast<double>(payment.Own);
    for (const Payment::Part& part : payment.Parts) told = part.Multiplies ? told * part.Value : told + part.Value;
    constexpr double MostOfACell = std::numeric_limits<std::int32_t>::max();
    told = std::min(told, MostOfACell) * payment.Stake;
    EXPECT_NEAR(told, static_cast<double>(payment.Coins), payment.Stake + std::abs(told) / 100)
        << payment.Payer.ToString();
  }
  for (const Share& share : SharesOf(board)) shared += share.Paid;
  EXPECT_EQ(paid, GainOf(board));
  EXPECT_EQ(shared, GainOf(board));
}

}  // namespace engine
