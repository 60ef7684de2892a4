// The web client, which uses libcurl. All requests share one thread and its connections. The thread starts with the
// first request. The main loop must outlive the client.
#pragma once

#include <map>
#include <memory>

#include "platform/web/web_client.h"

namespace platform {

class MainLoop;

class CurlWebClient final : public IWebClient {
 public:
  // Longer answers are rejected. The game needs nothing near this size.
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

  // Can be called on any thread. Does nothing if the client has been destroyed before the next frame.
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
