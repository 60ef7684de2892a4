// A device that sends real HTTP requests to the stand-in server. It moves the server's clock along with its own.
//
//   sandbox::StandInServer server;
//   OnlineBench phone(server, "phone");
//   phone.LogIn();
//   phone.Pass(3s);  // the backlog does its work
#pragma once

#include "sandbox/server/stand_in_server.h"
#include "tests/support/api_bench.h"

namespace engine {

class OnlineBench : public ApiBench {
 public:
  OnlineBench(sandbox::StandInServer& server, std::string deviceId, std::optional<std::string> platformId = {});

  sandbox::StandInServer& Server;
  platform::TimeSpan ClockIsAhead;  // how far this clock is ahead of the server's

  // Lets the time pass second by second. After each second, it waits for all responses, unless the server is set to be
  // late.
  void Pass(std::chrono::seconds time);
  // Sets the clock without running any frames, as if the game had been in the background.
  void JumpTo(platform::DateTime utc);

  // Starts the game anew on the device of `earlier`, with everything that was stored there, read back from saved text.
  // Messages that wait to be sent move here, so `earlier` has none left.
  void RestartFrom(OnlineBench& earlier);

  IGameDataAccess& Store() { return Get<IGameDataAccess>(); }
};

std::int64_t GemsOf(ApiBench& device);
// Gives the player gems through a request. This progress is worth an upload.
void EarnGems(ApiBench& device, std::int64_t amount);

}  // namespace engine
