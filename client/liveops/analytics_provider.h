// Sends the game's analytics events to live operations, each with the player's state. Events wait until that state is
// known.
#pragma once

#include "client/analytics/analytics_controller.h"
#include "client/state/liveops/player_state.h"

namespace client {

class KinoaAnalyticsProvider final : public AnalyticsProvider {
 public:
  struct Needs {
    const UserCardAnalyticContext& UserCard;
    platform::ILiveOps& LiveOps;
    const KinoaVarnholdPlayerStateContext& PlayerState;
  };

  static constexpr const char* CurrentGameHeroIndexKinoaKey = "CurrentHeroIndex";
  static constexpr const char* CurrentGameStageIndexKinoaKey = "CurrentStageIndex";

  explicit KinoaAnalyticsProvider(const Needs& needs) : AnalyticsProvider(needs.UserCard), _needs(needs) {}

  void Init() override { SetInitialized(); }
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType, const std::string&) override {}
  std::vector<platform::LiveOpsEvent> Translate(const IAnalyticsEventV2& event) const;

  const Needs _needs;
};

}  // namespace client
