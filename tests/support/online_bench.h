// A device that talks to the stand-in server, through real HTTP. It moves the server's clock along with its own.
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
  LoginRequest Ids;
  platform::TimeSpan ClockIsAhead;  // of the server's

  platform::Ref<LoginResponse> LogIn() { return (*this)(Api.Login(Ids)); }

  // Second by second. Each lasts until the network is quiet, unless the server is late.
  void Pass(std::chrono::seconds time);
  // As when the game has been in the background.
  void JumpTo(platform::DateTime utc);

  // Makes this a new start of the game on that device, with what it had stored, read back from saved text. What waits
  // in its queues is taken from it.
  void RestartFrom(OnlineBench& earlier);

  IGameDataAccess& Store() { return Get<IGameDataAccess>(); }
};

std::int64_t GemsOf(ApiBench& device);
// Progress that is worth an upload.
void EarnGems(ApiBench& device, std::int64_t amount);

}  // namespace engine
