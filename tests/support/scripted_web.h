// A web client for which a test decides what the responses are, and when they come.
#pragma once

#include <deque>

#include "platform/web/web_client.h"

namespace engine {

class ScriptedWeb final : public platform::IWebClient {
 public:
  struct Call {
    platform::WebRequest Request;
    platform::TaskSource<platform::WebResponse> Source;
    platform::CancellationRegistration Cancellation;

    void Answer(int statusCode, std::string json = {}) {
      Source.Complete({statusCode, {{"Content-Type", "application/json"}}, std::move(json), {}});
    }
  };

  std::deque<Call> Calls;  // all that were ever made

  platform::Task<platform::WebResponse> Send(platform::WebRequest request, platform::CancellationToken token) override {
    Call& call = Calls.emplace_back();
    call.Request = std::move(request);
    call.Cancellation = token.OnCancelled([&call] { call.Source.Cancel(); });
    return call.Source.Task();
  }

  std::size_t RequestsInFlight() const override {
    return std::ranges::count_if(Calls, [](const Call& call) { return !call.Source.Task().IsCompleted(); });
  }
};

}  // namespace engine
