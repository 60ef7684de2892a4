// Whole games on devices that use one server, one after the other.
#pragma once

#include <cstdint>
#include <random>
#include <string>

#include "tests/endurance/trials.h"

namespace endurance {

class Town {
 public:
  explicit Town(std::uint32_t seed);

  std::size_t Draw(std::size_t count) { return _dice() % count; }
  // Some time after the visit before. The home may be empty.
  client::GamePlayer Enter(const std::string& home);
  // By the settings, unless the device is signed in.
  static void SignIn(client::GamePlayer& player, const char* name);
  // Which uploads the save, and may bring another.
  static void PutAwayAndBack(client::GamePlayer& player);
  void Leave(client::GamePlayer& player);

 private:
  std::uint32_t _seed;
  std::mt19937 _dice;
  std::uint32_t _visits = 0;
  // The server and the journal are in the home of the first game of all.
  const client::TemporaryHome _townHall;
  const platform::Game _game;
  platform::DateTime _now = platform::DateTime::Utc(2027, 1, 4, 9);
};

}  // namespace endurance
