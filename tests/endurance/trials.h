// Trials are what would be too long to try by hand, each in a process of its own, so that a crash, a hang or a kill
// ends only that one and names its seed. ./test makes a few of each kind, and tools/endure all of them.
#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "app/sandboxed/sandboxed_game.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace endurance {

// ENDURANCE=full asks for that, as do ENDURANCE=17 and ENDURANCE=17-40, which make only the trials of those seeds. They
// take all cores, or ENDURANCE_JOBS of them.
bool IsAtFullSize();

struct Size {
  int Few;
  int All;

  operator int() const { return IsAtFullSize() ? All : Few; }
};

// Seeds count from 1. The test's own process must start no thread, and so no game.
void ForEachSeed(Size seeds, std::chrono::seconds patience, const std::function<void(std::uint32_t seed)>& trial);

// From within a trial, for the figures that are printed when all have ended.
void Count(std::string_view what, int amount = 1);

// Another process, which ends with `work`, and at the latest with this. One that works for longer than `patience`
// hangs.
class Process {
 public:
  Process(std::chrono::seconds patience, const std::function<void()>& work);
  Process(const Process&) = delete;
  ~Process() { Kill(); }

  void Kill();
  // How it has ended, if it has: empty for well.
  std::optional<std::string> Outcome();
  std::string AwaitOutcome();

 private:
  void Collect(int options);

  int _id;
  std::optional<std::string> _outcome;
};

// A home that its player comes back to, of an age that goes by the seed: from an empty one, where the tutorial waits,
// to that of a player to whom everything is open. Some runs wait for an answer of one kind or another.
class Home {
 public:
  explicit Home(std::uint32_t seed, app::SampleMessages messages = app::SampleMessages::Sent);
  // That of one save, where no message comes by itself, and runs offer all that they can.
  explicit Home(const std::function<void(client::Save& save)>& prepare);

  platform::Game Game() const;
  robot::Options Options() const;
  std::unique_ptr<client::GamePlayer> Start() const;
  const std::string& Path() const { return _folder.Path; }

 private:
  void SettleIn(const std::function<void(client::Save& save)>& prepare) const;

  std::uint32_t _seed = 1;
  app::Tutorial _tutorial = app::Tutorial::LeftOut;
  app::SampleMessages _messages = app::SampleMessages::LeftOut;
  client::TemporaryHome _folder;
};

}  // namespace endurance
