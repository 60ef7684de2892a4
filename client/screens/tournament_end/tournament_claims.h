// Claims the rewards of ended tournaments and shows the results. One for the application, so that each is claimed only
// once, even if several runs or answers report it.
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
  struct Needs {
    EngineNotificationsContainer& Notifications;
    EngineHost& Engine;
    const ClientTimeProvider& Clock;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
    const TournamentRowFactory& Rows;
    const HasInternetCached& Internet;
    AnalyticsHandlers& Analytics;
    ScenesController& Scenes;
  };

  using Unclaimed = platform::Ref<engine::UnclaimedTournamentRewardsNotification>;

  explicit TournamentClaims(const Needs& needs);

  // Results from the engine's answers.
  std::vector<Unclaimed> Pending() const;
  // Also includes results that the engine has received in the background. The engine forgets them afterwards.
  std::vector<Unclaimed> TakeAll();
  // True if a tournament has ended and the server hasn't sent its result yet. If the server has said that there is no
  // reward, this is false, because none may be promised.
  bool IsVerdictDue() const;
  // Returns whether the server's result arrives in time. If the device is offline or no result is due, returns false at
  // once.
  platform::Task<bool> WaitForVerdict();

  // If it fails, returns false and reports all details.
  platform::Task<bool> ClaimAndShow(Unclaimed notification);

 private:
  platform::Task<> Show(Unclaimed notification, platform::Ref<engine::ClaimTournamentRewardsResponse> response,
                        int& issueArea);

  const Needs _needs;
  std::set<platform::Guid> _triedIds;
};

}  // namespace client
