// The web client on libcurl. All requests share one thread, which starts with the first of them, and its connections.
// The loop must outlive the client.
#pragma once

#include <map>
#include <memory>

#include "platform/web/web_client.h"

namespace platform {

class MainLoop;

class CurlWebClient final : public IWebClient {
 public:
  // A longer answer is given up: nothing that the game asks for comes near it.
  static constexpr std::size_t MaxBodySize = 32 << 20;

  explicit CurlWebClient(MainLoop& loop);
  ~CurlWebClient() override;

  Task<WebResponse> Send(WebRequest request, CancellationToken token = {}) override;
  std::size_t RequestsInFlight() const override { return _waiters.size(); }

 private:
  class Network;
  struct Waiter {
    TaskSource<WebResponse> Source;
    CancellationRegistration Cancellation;
  };

  // From any thread. Does nothing if the client has gone by the next frame.
  void PostToLoop(std::function<void()> function);
  void Answer(std::uint64_t number, WebResponse response);
  void Abandon(std::uint64_t number);

  MainLoop& _loop;
  CancellationSource _closing;
  std::uint64_t _nextNumber = 0;
  std::map<std::uint64_t, Waiter> _waiters;
  std::unique_ptr<Network> _network;
};

}  // namespace platform
