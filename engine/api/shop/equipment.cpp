// Upgrades the player's relics and switches them on and off. Both also affect the runs that contain them.
#include <fmt/format.h>

#include "engine/api/command_utils.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/signals.h"
#include "engine/dto/game_dto.h"
#include "engine/foundations/signals.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// Each check comes before the first change, and the payment is part of the last check. A refusal
// therefore leaves the level and the replicas as they were.
Ref<BaseNonGameResponse> LevelUpRelic(IGameContainer& container, Player& player,
                                      const LevelUpEquipmentRequest& request) {
  using Response = BaseNonGameResponse;
  auto& debug = container.GetInstance<IDebug>();
  const auto& content = container.GetInstance<GameMetadataController>();
  const platform::Guid& id = request.EquipmentId;
  PlayerRelicData* const owned = player.RelicData.Relics.Find(id);
  if (!owned) return Refusal<Response>(debug, "can't find Equipment InstanceId");
  const auto relic = content.GetRelicById(id);
  if (!relic) return Refusal<Response>(debug, "can't find Equipment with TypeId " + id.ToString());

  const RelicsUpgradeConfig& upgrades = *content.GameConfig().RelicsUpgradeConfig;
  // The maximum itself can be reached but not passed: if it is 5 for this rarity, a relic of level
  // 4 can still become 5, and one of level 5 is refused.
  if (const std::int32_t maxLevel = upgrades.GetMaxLevelForRarity(relic->Rarity); owned->Level >= maxLevel) {
    return Refusal<Response>(debug, fmt::format("can't level up, equipment with rarity {0}. Equipment is level {1},"
                                                " and max level for rarity {0} is {2}",
                                                platform::ToString(relic->Rarity), owned->Level, maxLevel));
  }
  // The cost depends on the current level and on the player, so it must be read before the level
  // and the discount change below. It is held as a copy, which those changes do not touch.
  const RelicUpgradeData cost =
      upgrades.GetPlayerAwareLevelUpUpgradeData(relic->Rarity, owned->Level, player, id, relic->HeroType).value();
  // The order matters, because || stops at the first true side: with 3 replicas where 5 are
  // needed, TryToConsume is not called and no soft currency is spent.
  if (owned->ReplicasAmount < cost.ReplicaAmount ||
      !player.Resources.TryToConsume(MetaGameResourceType::SoftCurrency, cost.SoftCurrencyCost)) {
    return Refusal<Response>(ResponseResultType::NotEnoughCurrency);
  }
  player.PlayerRelicsData.SetDiscountProportion(id, 0, debug);  // the discount is for one level only
  owned->ReplicasAmount -= cost.ReplicaAmount;
  ++owned->Level;

  // Some relics set their counter at a new level, even during a run.
  const GameContext context = ContextOfLastRun(container, player);
  // Sent after the level is raised, so that a receiver that looks at the relic sees the new level.
  // The run is stored only after this, because receivers may have changed it. Without a run there
  // is nothing to store.
  container.GetInstance<GameSignalController>().SendSignal(PermaItemLeveledUpSignal{context, id});
  if (context.Game()) container.GetInstance<IGameDataAccess>().SetGameState(Ref<Game>(context.Game().Get()));
  return Make<Response>();
}

// Flips the current state and takes no wanted state from the request, so sending the same request
// twice brings the relic back to where it was.
Reply<ChangeEquipmentStateResponse> ChangePermaItemState(IGameContainer& container, Player& player,
                                                         const ChangeEquipmentStateRequest& request) {
  const platform::Guid& id = request.EquipmentId;
  PlayerRelicData* const owned = player.RelicData.Relics.Find(id);
  if (!owned) {
    co_return Refusal<ChangeEquipmentStateResponse>(
        container.GetInstance<IDebug>(), fmt::format("can't find equipment with id {} on the player", id.ToString()));
  }
  const bool isInEffect = owned->IsInEffect = !owned->IsInEffect;
  const GameContext context = ContextOfLastRun(container, player);
  container.GetInstance<GameSignalController>().SendSignal(PermaItemStateChangedSignal{context, id, isInEffect});

  auto& store = container.GetInstance<IGameDataAccess>();
  // A relic without a hero can be in the run of any hero, so in that case the loop skips no run
  // because of its hero.
  const std::optional<HeroType> hero = container.GetInstance<GameMetadataController>().GetRelicById(id)->HeroType;
  // Goes through all stored runs, not just the one in the context. A run is stored again only if
  // it holds this relic.
  for (const Ref<Game>& run : store.GetAllGames()) {
    if (hero && run->InGameHeroType != *hero) continue;
    const auto& relics = run->Inventory.Relics();
    const auto held = std::ranges::find(relics, id, &Relic::TypeId);
    if (held == relics.end()) continue;
    (*held)->InEffect = isInEffect;
    store.SetGameState(run);
  }

  // Built after the loop, so that the reply shows the run with the relic's new state.
  const auto response = Make<ChangeEquipmentStateResponse>();
  response->GameDto = co_await container.GetInstance<GameDtoFactory>().Create(context);
  co_return response;
}

}  // namespace

Reply<BaseNonGameResponse> GameApi::LevelUpEquipment(LevelUpEquipmentRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, LevelUpRelic);
}

Reply<ChangeEquipmentStateResponse> GameApi::ChangeEquipmentState(ChangeEquipmentStateRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, ChangePermaItemState);
}

}  // namespace engine
