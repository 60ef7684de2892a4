// Sends the game's analytics events to live operations, each with the player's state. Events wait until that state is
// known.
#pragma once

#include "client/analytics/analytics_controller.h"
#include "client/state/liveops/player_state.h"

namespace client {

class KinoaAnalyticsProvider final : public AnalyticsProvider {
 public:
  static constexpr const char* CurrentGameHeroIndexKinoaKey = "CurrentHeroIndex";
  static constexpr const char* CurrentGameStageIndexKinoaKey = "CurrentStageIndex";

  KinoaAnalyticsProvider(const UserCardAnalyticContext& userCard, platform::ILiveOps& service,
                         const KinoaVarnholdPlayerStateContext& playerState)
      : AnalyticsProvider(userCard), _service(service), _kinoaVarnholdPlayerStateContext(playerState) {}

  void Init() override { SetInitialized(); }
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType, const std::string&) override {}
  std::vector<platform::LiveOpsEvent> Translate(const IAnalyticsEventV2& event) const;

  platform::ILiveOps& _service;
  const KinoaVarnholdPlayerStateContext& _kinoaVarnholdPlayerStateContext;
};

}  // namespace client
