#include "engine/logic/trials/simulation_stand_ins.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/online/tournament_config.h"
#include "engine/contracts/loot_goblin.h"
#include "engine/contracts/notifications.h"
#include "engine/contracts/rewards.h"
#include "engine/contracts/tournament.h"
#include "engine/logic/pickers/pick_builders.h"
#include "platform/container/container.h"

namespace engine {

namespace {

struct MockedRewardController final : IRewardLogicController {
  void GiveRewardsToPlayer(const IGameContext&, const ConcreteRewards&, bool) override {}
};

struct MockedTournamentModiferProvider final : ITournamentModifierProvider {
  const TournamentModifiersConfig& GetTournamentModifiers(platform::DateTime) const override { return None; }

  TournamentModifiersConfig None;
};

struct MockedNotificationService final : INotificationService {
  void Add(platform::Ref<INotification>) override {}
};

struct MockedLootGoblinConfigProvider final : ILootGoblinConfigProvider {
  explicit MockedLootGoblinConfigProvider(const GameMetadataController& content) : Content(content) {}
  const LootGoblinConfig& GetConfig(const Player&) const override { return *Content.GameConfig().LootGoblinConfig; }

  const GameMetadataController& Content;
};

// Ignores queued pickers, because simulated spins show none. Building a picker takes no random draw, so the result is
// the same, and filtering its pool would take a fifth of the spin's time.
struct DiscardingSymbolPickerQueue final : ISymbolPickerQueue {
  void Enqueue(const IGameContext&, const SymbolPickEventMetadataBuilder&) const override {}
};

}  // namespace

void RegisterSimulationStandIns(platform::Container& container) {
  container.Register<IRewardLogicController, MockedRewardController>();
  container.Register<ITournamentModifierProvider, MockedTournamentModiferProvider>();
  container.Register<INotificationService, MockedNotificationService>();
  container.Register<ILootGoblinConfigProvider, MockedLootGoblinConfigProvider>();
  container.Register<ISymbolPickerQueue, DiscardingSymbolPickerQueue>();
}

}  // namespace engine
