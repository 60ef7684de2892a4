// Runs whole games on several devices with a common server, one after the other.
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
  // Starts the game in this home, some time after the last visit. The home may be empty.
  client::GamePlayer Enter(const std::string& home);
  // Signs in through the settings, unless the device is signed in already.
  static void SignIn(client::GamePlayer& player, const char* name);
  // Pauses and resumes the game. This uploads the save, and may load another one.
  static void PutAwayAndBack(client::GamePlayer& player);
  void Leave(client::GamePlayer& player);

 private:
  std::uint32_t _seed;
  std::mt19937 _dice;
  std::uint32_t _visits = 0;
  // The server and the journal keep their data in the home of the first game.
  const client::TemporaryHome _townHall;
  const platform::Game _game;
  platform::DateTime _now = platform::DateTime::Utc(2027, 1, 4, 9);
};

}  // namespace endurance
