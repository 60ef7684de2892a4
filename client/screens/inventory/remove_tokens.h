// Uses the run's tokens for removing symbols, and gets more of them for an advert. Belongs to the run's scope.
#pragma once

#include "client/utils/data/single_execution_gate.h"
#include "engine/model/entity/instance_id.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/guid.h"
#include "platform/reactive/event.h"
#include "platform/reactive/property.h"

namespace engine {
class IAnalyticsEventProvider;
}  // namespace engine

namespace client {

class AdsManager;
class GameDataController;
class GameEngineBridge;
class SpinContext;

struct RemoveTokens {
  bool IsAllowed = false;  // a run may forbid removing, but keeps its tokens
  std::int32_t Amount = 0;
  bool HasAd = false;

  bool CanBeUsed() const { return IsAllowed && Amount > 0; }
  bool IsAdOffered() const { return IsAllowed && Amount < 1 && HasAd; }
  bool operator==(const RemoveTokens&) const = default;
};

class RemoveTokenController final : public platform::Scoped,
                                    public platform::IInitializable,
                                    public platform::IDisposable {
 public:
  struct Needs {
    GameEngineBridge& Bridge;
    SpinContext& Spin;
    GameDataController& GameData;
    AdsManager& Ads;
    engine::IAnalyticsEventProvider& Analytics;
  };
  explicit RemoveTokenController(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  const platform::ReadOnlyReactiveProperty<RemoveTokens>& Tokens() const { return _tokens; }

  // Calls are ignored while another one is under way. Does nothing if the symbol has left the run meanwhile.
  platform::Task<> TryRemoveSymbol(engine::InstanceId instanceId);
  platform::Task<bool> TryGetTokensForAd();

  // Raised with the id of the symbol's asset, after the mirrors have been updated.
  platform::Event<engine::InstanceId, platform::Guid> SymbolRemoved;

 private:
  void Sync();

  const Needs _needs;

  platform::ReactiveProperty<RemoveTokens> _tokens;
  bool _isAdReady = false;
  SingleExecutionGate _singleExecutionGate;
  platform::DisposalList _subscriptions;
};

}  // namespace client
