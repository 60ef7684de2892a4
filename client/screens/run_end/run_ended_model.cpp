#include "client/screens/run_end/run_ended_model.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/shop/shop_context.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/api/forecast.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/model/context/context_providers.h"

namespace client {

RunEndedModel RunEndedModelFactory::Create() const {
  HeroVisualModel& hero = _needs.Heroes.GetCurrentHeroVisualModel();
  const engine::WorldMetadata& world = _needs.Resources.GetWorld(_needs.GameData.WorldId());
  const std::int64_t stage = _needs.GameData.StagesCompleted();
  const auto best = _needs.PlayerData.Progress().Value()->HeroesData.At(hero.Hero).LastUnlockedStage;
  // If the player ends a run between two stages, nothing of the next toll has been paid yet.
  const bool isBetweenStages = _needs.GameData.IsBetweenStages();
  ClientRewards rewards = FinalRewardsOf(world);
  std::optional<Doubling> doubling({Grant("doubling of " + _needs.GameData.RunName()), GetMetaGameResources(rewards)});
  if (_needs.Grants.IsServed(doubling->Grant)) {
    Double(rewards);
    doubling.reset();
  }
  return {.RunEndedScreenType =
              stage < world.TargetStagesToComplete ? RunEndedScreenType::Defeat : RunEndedScreenType::Victory,
          .HeroImage = hero.HeroAsset.Sprite(),
          .WorldIndex = _needs.GameData.WorldIndex().value_or(0),
          .BestStage = std::min(best.value_or(0), world.TargetStagesToComplete - 1),
          .CurrentStage = static_cast<std::int32_t>(stage),
          .StagesToClear = world.TargetStagesToComplete,
          .InGameCurrency = isBetweenStages ? 0 : _needs.GameData.StageCurrency().Visual().Value(),
          .CurrentStageCost = isBetweenStages ? NextToll() : _needs.GameData.StageCost().Visual().Value(),
          .RelicsToUpgrade = HasRelicsToUpgrade(),
          .HasChestsToOpen = HasChestsToOpen(),
          .IsInTutorial = _needs.GameData.IsInTutorial().Value(),
          .Rewards = std::move(rewards),
          .Doubling = std::move(doubling)};
}

bool RunEndedModelFactory::HasRelicsToUpgrade() const {
  return _needs.Equipment.IsFeatureUnlocked().Value() && _needs.Equipment.TotalUpgradeableEquipmentAmount().Value() > 0;
}

bool RunEndedModelFactory::HasChestsToOpen() const {
  const auto shop = _needs.PlayerData.PremiumShopDto().Value();
  if (!shop || !_needs.Shop.IsFeatureUnlocked().Value()) return false;
  const auto isInStock = [](const auto& chests) { return chests.second > 0; };
  return shop->FreeChestsAmount > 0 || std::ranges::any_of(shop->ChestAmountByType, isInStock);
}

std::int64_t RunEndedModelFactory::NextToll() const {
  return engine::GetToll(_needs.Contexts.GetGameContext(nullptr, nullptr), _needs.GameData.StagesCompleted()).Coins;
}

ClientRewards RunEndedModelFactory::FinalRewardsOf(const engine::WorldMetadata& world) const {
  const auto* const milestone = world.StageCompletedNumberToMilestoneReward.Find(world.TargetStagesToComplete);
  if (!milestone || !(*milestone)->Rewards) return {};
  if (!engine::BringsFinalReward(_needs.Contexts.GetGameContext(nullptr, nullptr))) return {};
  try {
    const auto answer = _needs.MetaBridge.GetConcreteReward({(*milestone)->Rewards}).Result();
    return ToClientRewards(answer.Body.value().ConcreteRewardsData, _needs.Resources);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
    return {};
  }
}

}  // namespace client
