// Claims what the player has earned: the daily gift, the rewards of quests, and the milestones of the season. Each is
// for a different page.
#pragma once

#include "client/infra/requests/response_validity.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/screens/season_pass/season_models.h"
#include "platform/async/task.h"

namespace client {

class AnalyticsHandlers;
class ClientTimeProvider;
class IMetaEngineBridge;
class QuestsContentController;
class SeasonPassContext;

class EarnedPrizes {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
    const QuestsContentController& Quests;
    const SeasonPassContext& SeasonPass;
    const ClientTimeProvider& Clock;
    AnalyticsHandlers& Analytics;
  };

  // While these exist, the counters show the values before the claim.
  using HeldCounters = platform::DisposalList;

  explicit EarnedPrizes(const Needs& needs) : _needs(needs) {}

  // Each returns the rewards, which the player has already. Empty if the engine refuses.
  platform::Task<ClientRewards> ClaimDailyGift(std::int32_t index, HeldCounters& counters) const;
  platform::Task<ClientRewards> ClaimQuests(HeldCounters& counters) const;
  platform::Task<ClientRewards> ClaimMilestone(std::int32_t index, SeasonPassMilestoneType tier,
                                               HeldCounters& counters) const;

 private:
  template <class TResponse>
  ClientRewards Take(const TResponse& response, HeldCounters& counters,
                     OnRefusal onRefusal = OnRefusal::ReportCrash) const;
  void ReportQuests() const;
  void ReportMilestone(std::int32_t index, SeasonPassMilestoneType tier, const ClientRewards& rewards) const;

  const Needs _needs;
};

}  // namespace client
