// What happens around a call of the engine: it waits for its turn, and is named for crash reports. Afterwards its
// result is checked, and what it has changed is saved. Only then do mirrors, handlers of notifications and analytics
// hear of it, and what one of them throws is reported and keeps nothing from the others. What they write is saved last.
// A run's moves wait for no disk: one that a crash undoes ends in the same way when it is made again.
//
// What the call itself throws skips all that, and frees the gate. A call that outlasts the application has no answer:
// it ends with ScopeClosed.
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
  std::vector<engine::ResponseResultType> ValidResponseTypes = {};  // beside the two that always are
  EngineRequestSynchronizer::CancelSource RequestCancelSource = {};
};

struct RunRequestOptions {
  std::string RequestName;
  MovementCause Cause;
  // The mirrors that a valid answer is to update.
  platform::Weak<PlayerDataController> PlayerMirror = {};
  platform::Weak<GameDataController> RunMirror = {};
  // That a valid answer uses up. The run's state sees to it that this is asked for once.
  std::optional<Grant> Voucher = {};
};

class RequestPipelines {
 public:
  void Inject(EngineHost& engine, IGrantBook& grants, AnalyticDataMovements& movements,
              EngineNotificationsContainer& notificationsContainer,
              std::span<IGlobalEngineNotificationHandler* const> notificationHandlers,
              platform::Ptr<ICrashReportController> crashReportController);

  // The options' type chooses the pipeline. `apiCall` takes the API and starts one of its operations.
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

  // Their caller waits for them, so they may borrow.
  platform::Task<> Run(const Call<engine::IResponse>& call, const MetaRequestOptions& options);
  platform::Task<> Run(const Call<engine::BaseGameResponse>& call, const RunRequestOptions& options);
  void SettleRedeemed(bool isValid, const MovementCause& cause);
  platform::Task<> OpenReportScope(std::string requestName);
  void TellHandlers(const platform::Ref<engine::INotification>& notification);

  EngineRequestSynchronizer _engineRequestSynchronizer;
  platform::Ptr<EngineHost> _engine;
  platform::Ptr<IGrantBook> _grants;
  platform::Ptr<AnalyticDataMovements> _movements;
  platform::Ptr<EngineNotificationsContainer> _engineNotificationsContainer;
  std::span<IGlobalEngineNotificationHandler* const> _notificationHandlers;
  platform::Ptr<ICrashReportController> _crashReportController;
};

}  // namespace client
