// Collects what an ended tournament owes the player, and shows them how they did. One for the application, so that each
// is claimed once, by whichever road and in whichever run its news arrives.
#pragma once

#include <set>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"

namespace engine {
struct ClaimTournamentRewardsResponse;
struct UnclaimedTournamentRewardsNotification;
}  // namespace engine

namespace client {

class AnalyticsHandlers;
class ClientTimeProvider;
class EngineHost;
class EngineNotificationsContainer;
class HasInternetCached;
class IMetaEngineBridge;
class PlayerDataController;
class ScenesController;
class TournamentRowFactory;
class VarnholdResourceProvider;

class TournamentClaims final : public platform::Scoped {
 public:
  using Unclaimed = platform::Ref<engine::UnclaimedTournamentRewardsNotification>;

  TournamentClaims(EngineNotificationsContainer& notifications, EngineHost& engine,
                   const ClientTimeProvider& timeProvider, IMetaEngineBridge& metaEngineBridge,
                   PlayerDataController& playerData, const VarnholdResourceProvider& resourceProvider,
                   const TournamentRowFactory& rowFactory, const HasInternetCached& hasInternet,
                   AnalyticsHandlers& analytics, ScenesController& scenes);

  // Those that answers have told of.
  std::vector<Unclaimed> Pending() const;
  // With those that the engine has heard of in the background, which it then forgets.
  std::vector<Unclaimed> TakeAll();
  // Whether the server has yet to say how the tournament went whose end has passed. Where it has said that there is no
  // prize, none may be promised.
  bool IsVerdictDue() const;
  // Whether the server's verdict comes in time. Offline it gives up at once, as when none is due.
  platform::Task<bool> WaitForVerdict();

  // False if it has failed, which is reported with all that may explain it.
  platform::Task<bool> ClaimAndShow(Unclaimed notification);

 private:
  platform::Task<> Show(Unclaimed notification, platform::Ref<engine::ClaimTournamentRewardsResponse> response,
                        int& issueArea);

  EngineNotificationsContainer& _notifications;
  EngineHost& _engine;
  const ClientTimeProvider& _timeProvider;
  IMetaEngineBridge& _metaEngineBridge;
  PlayerDataController& _playerData;
  const VarnholdResourceProvider& _resourceProvider;
  const TournamentRowFactory& _rowFactory;
  const HasInternetCached& _hasInternet;
  AnalyticsHandlers& _analytics;
  ScenesController& _scenes;
  std::set<platform::Guid> _triedIds;
};

}  // namespace client
