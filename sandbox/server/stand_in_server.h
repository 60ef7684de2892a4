// Replaces the game's servers for accounts and saves, profiles and tournaments. It runs inside the process that starts
// it, listens on 127.0.0.1 on a port that the system chooses, and logs nothing.
//
// There is no real authentication: it accepts every id. It is only for playing and testing on one machine.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/date_time.h"

namespace sandbox {

// The ways in which a real server or the connection to it can fail. Only in the last two states are changes stored.
enum class ServerCondition : std::uint8_t {
  Sound,
  Refusing,     // 503
  RubbishPage,  // 200 with a foreign web page
  RubbishJson,  // 200 with incomplete JSON
  Late,         // delays requests and handles them when the condition changes
  Gone,         // closes the connection
  Unheard,      // handles requests, but the answers are lost
  AskedTwice,   // handles each request twice, as if the network had repeated it; the second answer arrives
};

class StandInServer {
 public:
  // Returns the PNG for /pictures/NAME.png, if there is one. Called on the server's threads.
  using Painter = std::function<std::optional<std::string>(const std::string& name)>;

  // Without a file, all data is lost at the end. Throws if it cannot listen, and if it cannot read the file, which it
  // then leaves unchanged.
  explicit StandInServer(std::string stateFile = {}, Painter painter = {});
  ~StandInServer();

  // For example "http://127.0.0.1:40123".
  const std::string& Url() const;
  // This page answers with 204. Its header "Date" contains the server's time.
  std::string ConnectivityUrl() const { return Url() + "/generate_204"; }
  // Settings with which a loot goblin comes at once.
  std::string LootGoblinUrl() const { return Url() + "/loot-goblin"; }
  // Other content for trying it out. The catalogues and bundles are created from the folders next to content/. The
  // usual name, "live", contains nothing newer than the game.
  std::string ContentUrl() const { return Url() + "/content"; }
  // Receives crash reports and keeps them until the server ends.
  std::string ReportsUrl() const { return Url() + "/reports"; }
  std::vector<std::string> CrashReports() const;

  // After this, the server's clock stands still at this time.
  void SetTime(platform::DateTime utc);
  // Returns when all delayed requests have been handled.
  void SetCondition(ServerCondition condition);
  ServerCondition Condition() const;
  // All answers with a document pass through this function, one at a time, on the server's threads.
  void TamperWithAnswers(std::function<std::string(std::string)> tamper);

 private:
  class Service;
  std::unique_ptr<Service> _service;
};

}  // namespace sandbox
