// Trials are what would be too long to try by hand, each in a process of its own, so that a crash, a hang or a kill
// ends only that one and names its seed. ./test makes a few of each kind, and tools/endure all of them.
#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace client {
class Save;
}

namespace endurance {

// ENDURANCE=full asks for that, as does ENDURANCE=17, which makes only the trial of that seed.
bool IsAtFullSize();

struct Size {
  int Few;
  int All;

  operator int() const { return IsAtFullSize() ? All : Few; }
};

// Seeds count from 1. The test's own process must start no thread, and so no game.
void ForEachSeed(Size seeds, std::chrono::seconds patience, const std::function<void(std::uint32_t seed)>& trial);

// Another process, which ends with `work`, and at the latest with this.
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

// One of several ages, from a newcomer's to that of a player to whom everything is open.
void Age(client::Save& save, std::uint32_t seed);

}  // namespace endurance
