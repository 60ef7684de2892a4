/*
 * Puts implementations that do nothing behind the reward, tournament modifier and notification
 * interfaces of a container, so that logic which asks for these services can run there without
 * handing out rewards or telling anyone.
 */
#include "engine/logic/difficulty/simulation_stand_ins.h"

#include "engine/config/online/tournament_config.h"
#include "engine/contracts/notifications.h"
#include "engine/contracts/rewards.h"
#include "engine/contracts/tournament.h"
#include "platform/container/container.h"

namespace engine {

namespace {

struct MockedRewardController final : IRewardLogicController {
  void GiveRewardsToPlayer(const IGameContext&, const ConcreteRewards&, bool) override {}
};

struct MockedTournamentModiferProvider final : ITournamentModifierProvider {
  const TournamentModifiersConfig& GetTournamentModifiers(platform::DateTime) const override { return None; }

  // GetTournamentModifiers returns a reference to this, so it has to be a member that lives as
  // long as the provider.
  TournamentModifiersConfig None;
};

struct MockedNotificationService final : INotificationService {
  void Add(platform::Ref<INotification>) override {}
};

}  // namespace

void RegisterSimulationStandIns(platform::Container& container) {
  container.Register<IRewardLogicController, MockedRewardController>();
  container.Register<ITournamentModifierProvider, MockedTournamentModiferProvider>();
  container.Register<INotificationService, MockedNotificationService>();
}

}  // namespace engine
