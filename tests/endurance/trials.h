// Trials are tests that would take too long by hand. Each runs in a process of its own, so a crash, a hang or a kill
// ends only this trial, and the report names its seed. `./test` runs a few of each kind, and `tools/endure` runs all.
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

// Returns whether ENDURANCE is set. ENDURANCE=full runs all trials. ENDURANCE=17 and ENDURANCE=17-40 run only those
// with these seeds. They use all cores, or as many as ENDURANCE_JOBS says.
bool IsAtFullSize();

struct Size {
  int Few;
  int All;

  operator int() const { return IsAtFullSize() ? All : Few; }
};

// Runs a trial for each seed from 1 on. Each trial is a fork of the test's process, so that process must not have
// started any threads, and therefore no game.
void ForEachSeed(Size seeds, std::chrono::seconds patience, const std::function<void(std::uint32_t seed)>& trial);

// Trials call this to count something. The sums are printed when all trials have ended.
void Count(std::string_view what, int amount = 1);

// Runs `work` in another process, which is killed when this process ends. It is reported as hanging if it works for
// longer than `patience`.
class Process {
 public:
  Process(std::chrono::seconds patience, const std::function<void()>& work);
  Process(const Process&) = delete;
  ~Process() { Kill(); }

  void Kill();
  // Returns nothing while the process is running, an empty text if it has ended well, and otherwise what went wrong.
  std::optional<std::string> Outcome();
  std::string AwaitOutcome();

 private:
  void Collect(int options);

  int _id;
  std::optional<std::string> _outcome;
};

// The home of a player who comes back to the game. The seed decides how far they have come: from an empty home, where
// the tutorial waits, to a save with everything unlocked. In some saves the run waits for an answer.
class Home {
 public:
  explicit Home(std::uint32_t seed, app::SampleMessages messages = app::SampleMessages::Sent);
  // A home with one given save. No messages come by themselves there.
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
