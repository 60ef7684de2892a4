// The steps around each call of the engine. The request waits for its turn, and its name is noted for crash reports.
// After the call its result is checked, and the engine's changes are saved. Then the mirrors, the handlers of
// notifications and analytics get the answer. If one of them throws, that is reported, and the others still get it.
// What they have written is saved at the end. Moves of a run don't wait for the disk: if a crash loses one, the player
// can repeat it with the same result.
//
// If the call itself throws, all these steps are skipped, and the next request may start. If the application ends
// during the call, there is no answer, and the call ends with ScopeClosed.
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "client/contracts/grants.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/bridge/engine_request_synchronizer.h"

namespace engine {
class GameApi;
}

namespace client {

class AnalyticDataMovements;
class EngineHost;
class EngineNotificationsContainer;
class GameDataController;
class ICrashReportController;
class IGlobalEngineNotificationHandler;
class PlayerDataController;

struct MetaRequestOptions {
  std::string RequestName;
  MovementCause Cause;
  std::vector<engine::ResponseResultType> ValidResponseTypes = {};  // in addition to the two that are always valid
  EngineRequestSynchronizer::CancelSource RequestCancelSource = {};
};

struct RunRequestOptions {
  std::string RequestName;
  MovementCause Cause;
  // The mirrors that a valid answer updates.
  platform::Weak<PlayerDataController> PlayerMirror = {};
  platform::Weak<GameDataController> RunMirror = {};
};

class RequestPipelines {
 public:
  struct Needs {
    EngineHost& Engine;
    IGrantBook& Grants;
    AnalyticDataMovements& Movements;
    EngineNotificationsContainer& Notifications;
    std::span<IGlobalEngineNotificationHandler* const> NotificationHandlers;
    platform::Ptr<ICrashReportController> CrashReports;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // The type of `options` decides which steps are used. `apiCall` gets the API and starts one of its operations.
  template <class TResponse, class Options>
  Reply<TResponse> APIRequest(std::function<Reply<TResponse>(engine::GameApi&)> apiCall, Options options) {
    using Base =
        std::conditional_t<std::is_same_v<Options, RunRequestOptions>, engine::BaseGameResponse, engine::IResponse>;
    std::optional<Reply<TResponse>> reply;
    const Call<Base> call{[&](engine::GameApi& api) -> platform::Task<> { return reply.emplace(apiCall(api)); },
                          [&]() -> const Base& { return *reply->Result(); }};
    co_await Run(call, options);
    co_return reply->Result();
  }

 private:
  template <class Base>
  struct Call {
    std::function<platform::Task<>(engine::GameApi&)> Start;
    std::function<const Base&()> Response;
  };

  // These take references, because the caller waits until they end.
  platform::Task<> Run(const Call<engine::IResponse>& call, const MetaRequestOptions& options);
  platform::Task<> Run(const Call<engine::BaseGameResponse>& call, const RunRequestOptions& options);
  template <class Base>
  platform::Task<> Ask(const Call<Base>& call, const std::string& requestName, const MovementCause& cause);
  void TellHandlers(const platform::Ref<engine::INotification>& notification);

  EngineRequestSynchronizer _engineRequestSynchronizer;
  platform::Late<Needs> _needs;
};

}  // namespace client
