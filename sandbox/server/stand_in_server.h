// Stands in for the game's servers (accounts and saves, profiles, tournaments), inside the process that starts it. It
// listens on 127.0.0.1, on a port that the system picks, and logs nothing.
//
// It has no real authentication: it believes whatever id it is sent. It is for playing and testing on one machine.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/date_time.h"

namespace sandbox {

// The ways in which a real server, or the road to it, lets a game down. Only in the last two does it store anything
// meanwhile.
enum class ServerCondition : std::uint8_t {
  Sound,
  Refusing,     // 503
  RubbishPage,  // 200 with somebody else's page
  RubbishJson,  // 200 with half a document
  Late,         // keeps requests waiting, and deals with them when its condition changes
  Gone,         // hangs up
  Unheard,      // deals with requests, but its answers are lost
  AskedTwice,   // gets each request twice, as from a road that repeats what it thinks lost; the second answer arrives
};

class StandInServer {
 public:
  // The PNG that is served as /pictures/NAME.png, if there is one. Called on the server's threads.
  using Painter = std::function<std::optional<std::string>(const std::string& name)>;

  // Without a file it forgets everything when it ends. Throws where it cannot listen, and for a file that it cannot
  // read, which it leaves alone.
  explicit StandInServer(std::string stateFile = {}, Painter painter = {});
  ~StandInServer();

  // "http://127.0.0.1:40123"
  const std::string& Url() const;
  // Answers 204, with the server's time in the header "Date".
  std::string ConnectivityUrl() const { return Url() + "/generate_204"; }
  // Settings for a loot goblin who comes at once.
  std::string LootGoblinUrl() const { return Url() + "/loot-goblin"; }
  // Balance to try out: catalogues and bundles made of the folders beside content/. Under the usual name, "live", there
  // is nothing newer than what ships.
  std::string ContentUrl() const { return Url() + "/content"; }
  // Takes crash reports, and keeps them until it ends.
  std::string ReportsUrl() const { return Url() + "/reports"; }
  std::vector<std::string> CrashReports() const;

  // From now on its clock stands at that time, instead of going with the system's.
  void SetTime(platform::DateTime utc);
  // Returns when the requests that were kept waiting have been dealt with.
  void SetCondition(ServerCondition condition);
  ServerCondition Condition() const;
  // Every document that it answers with goes through this, on the server's threads, one at a time.
  void TamperWithAnswers(std::function<std::string(std::string)> tamper);

 private:
  class Service;
  std::unique_ptr<Service> _service;
};

}  // namespace sandbox
