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
  // While these exist, the counters show the values before the claim.
  using HeldCounters = platform::DisposalList;

  EarnedPrizes(IMetaEngineBridge& engine, PlayerDataController& playerData, const VarnholdResourceProvider& content,
               const QuestsContentController& quests, const SeasonPassContext& season, const ClientTimeProvider& clock,
               AnalyticsHandlers& analytics)
      : _engine(engine),
        _playerData(playerData),
        _content(content),
        _quests(quests),
        _season(season),
        _clock(clock),
        _analytics(analytics) {}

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

  IMetaEngineBridge& _engine;
  PlayerDataController& _playerData;
  const VarnholdResourceProvider& _content;
  const QuestsContentController& _quests;
  const SeasonPassContext& _season;
  const ClientTimeProvider& _clock;
  AnalyticsHandlers& _analytics;
};

}  // namespace client
