// Everything that the player can get for an advert, for money or for nothing, and how to get there.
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
  // Prepares a save in which the deal is available.
  void (*Prepare)(client::Save& save);
  // Goes to the screen with the button that starts the advert, starts the payment, or takes the deal at once.
  void (*GoThere)(client::GamePlayer& player);
  const char* Button;
  endurance::Price Price = Price::Advert;
  const char* Product = "";
  // Visits the place where the deal still waits if the game was closed before the player got everything.
  void (*ComeBack)(client::GamePlayer& player) = nullptr;
  // If the player refuses the deal, it isn't offered again.
  bool IsOfferedOnce = false;
  // The test plays on to this spin of a lap (see `Lap` in twins.cpp). By then the run has offered the deal, even if the
  // game was closed before.
  std::optional<std::uint64_t> LastSpin = {};
  // If this is set, only the number of saved members with this name is compared, because a reward that comes late is
  // applied to another board.
  std::string_view Gives = {};

  std::string ProductId() const { return std::string("com.tarnzel.quillmere.") + Product; }
};

std::span<const Deal> Deals();

}  // namespace endurance
