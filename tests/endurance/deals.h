// All that can be had for an advert, for money or for the asking, and the way there.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace endurance {

enum class Price { Advert, Money, Nothing };

struct Deal {
  const char* Name;
  // For a save that has come far enough.
  void (*Prepare)(client::Save& save);
  // To the button that begins the advert, asks the store or takes it at once.
  void (*GoThere)(client::GamePlayer& player);
  const char* Button;
  endurance::Price Price = Price::Advert;
  const char* Product = "";
  // What only waits there for whoever has been interrupted. It is taken on the way back to the board.
  void (*ComeBack)(client::GamePlayer& player) = nullptr;
  // Whoever refuses it has lost it.
  bool IsOfferedOnce = false;
  // By then it has had its turn in the run also for whoever has been interrupted.
  std::optional<std::uint64_t> LastSpin = {};
  // Then only how often there is this member is compared, since what comes late meets another board.
  std::string_view Gives = {};

  std::string ProductId() const { return std::string("com.tarnzel.quillmere.") + Product; }
};

std::span<const Deal> Deals();

}  // namespace endurance
