/*
 * Sells, opens and hands out relic chests. A purchase first puts the chest into the player's stock
 * and then opens it from there, so bought, won and free chests all go through OpenChest. Opening
 * takes the chest out of the stock, draws relics, adds resources, gives both to the player, and
 * finally adds XP to the shop. The stock, the count of chests bought in a row and the shop's level
 * all live in PremiumShopData. Free chests are checked whenever a command arrives.
 */
#include "engine/api/shop/relic_chests.h"

#include <fmt/format.h>

#include "engine/api/command_utils.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/contracts/notifications.h"
#include "engine/contracts/relics.h"
#include "engine/dto/game_dto.h"
#include "engine/foundations/math_utils.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Make;

namespace {

const RelicShopConfig& RelicShopOf(const GameMetadataController& content) {
  return *content.GameConfig().PremiumShopConfig->RelicShopConfig;
}

std::string ChestNotFound(const platform::Guid& id) {
  return fmt::format("Chest with id {} not found in shop", id.ToString());
}

// The count of chests bought in a row selects the price. If the prices for counts 0, 1 and 2 are
// 100, 150 and 200, a player with count 1 who pays 150 keeps the count, and the caller then raises
// it to 2.
bool TryPayForChest(Player& player, const EscalatingPrice& prices, std::int32_t expectedPrice, IDebug& debug) {
  std::int32_t& bought = player.PremiumShopData.AmountOfChestBoughtInSuccession;
  const std::optional<std::int32_t> successionPrice = prices.GetPrice(bought, debug);
  const std::optional<std::int32_t> defaultPrice = prices.GetPrice(0, debug);
  // Paying the first price starts the row again. With the prices 100 and 150 and a count of 2,
  // paying 100 sets the count to 0. The caller then raises it to 1, and the next price is 150.
  if (expectedPrice == defaultPrice) {
    bought = 0;
  } else if (expectedPrice != successionPrice) {
    const auto text = [](std::optional<std::int32_t> price) { return price ? std::to_string(*price) : ""; };
    debug.Log(fmt::format("equipment Chest Price Mismatch \ndiscountedPrice: {} \nDefaultPrice: {} \n"
                          "ClientExpectedPrice: {} \nSuccessionCounter: {} \n",
                          text(successionPrice), text(defaultPrice), expectedPrice, bought),
              DebugMessageType::Error);
  }
  return player.Resources.TryToConsume(MetaGameResourceType::HardCurrency, expectedPrice);
}

}  // namespace

Reply<BuyEquipmentChestResponse> RelicChestController::BuyEquipmentChest(Player& player,
                                                                         const BuyChestRequest& request) {
  using Response = BuyEquipmentChestResponse;
  const auto& offers = RelicShopOf(_content).Chests;
  const auto offer = std::ranges::find(offers, request.ChestId, &ChestShopWrapperConfig::ChestId);
  if (offer == offers.end()) co_return Refusal<Response>(_debug, ChestNotFound(request.ChestId));
  if (!TryPayForChest(player, offer->Price, request.ExpectedPrice, _debug)) {
    co_return Refusal<Response>(ResponseResultType::NotEnoughCurrency);
  }

  // OpenChest refuses if the stock is empty, so the new chest must be counted before the call.
  player.PremiumShopData.IncreaseChestAmount(request.ChestId, 1);
  // The temporary request lives until the whole co_await expression is done, so the reference that
  // OpenChest holds stays valid while it is suspended.
  const auto opened = co_await OpenChest(player, {request.ChestId});
  const auto response = Make<Response>();
  response->AdoptOutcomeOf(*opened);
  response->GameDto = opened->GameDto;
  response->Rewards = opened->Rewards;
  // The count goes up only after the chest was opened. It is raised before the price is read, so
  // NextPrice belongs to the next purchase and not to this one.
  if (response->Result != ResponseResultType::Fail) {
    response->NextPrice = offer->Price.GetPrice(++player.PremiumShopData.AmountOfChestBoughtInSuccession, _debug);
  }
  co_return response;
}

Reply<OpenEquipmentChestResponse> RelicChestController::OpenChest(Player& player, const OpenChestRequest& request) {
  using Response = OpenEquipmentChestResponse;
  // A chest type that the player has never had gives an empty amount, which counts as 0 and is
  // refused.
  if (player.PremiumShopData.GetAmountOfChest(request.ChestId).value_or(0) <= 0) co_return Refusal<Response>();
  const auto chest = _content.GetRelicChestById(request.ChestId);
  if (!chest) co_return Refusal<Response>(_debug, ChestNotFound(request.ChestId));
  // Taken out only after both checks, so that a refused request costs no chest.
  --player.PremiumShopData.ChestAmountByType.At(chest->Id);

  const auto response = Make<Response>();
  const GameContext context = ContextOfLastRun(_container, player);
  // The contents are drawn before GiveXp runs, so they depend on the shop's level before this
  // chest. The XP of a chest can only improve later ones.
  response->Rewards = GenerateNormalChestRewards(player, *chest);
  AddResourcesRewards(context, *chest, response->Rewards);
  _container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(context, response->Rewards,
                                                                       /*shouldMultiply=*/true);
  response->GameDto = co_await _container.GetInstance<GameDtoFactory>().Create(context);

  // Adds this chest to the total so far: with 4 in the tracker, the signal carries 5.
  const std::int64_t opened = player.Progress.StatisticsTracker.GetTotalAmountOfChestOpened() + 1;
  _container.GetInstance<GameSignalController>().SendSignal(
      ChestOpenedSignal{context, response->Rewards, opened, chest->Id});
  GiveXp(player, chest->XpForOpening);
  co_return response;
}

// Builds two pools and lets the chest draw from them: one of all unlocked relics, and an initial
// one of targets that the player has not completed. The same hero and picker test applies to both,
// but each has its own check for what is unlocked.
ConcreteRewards RelicChestController::GenerateNormalChestRewards(const Player& player,
                                                                 const RelicChestMetadata& chest) {
  platform::OrderedSet<HeroType> heroes;
  for (const auto& [type, hero] : _content.Heroes()) {
    if (hero->IsUnlocked(player)) heroes.Add(type);
  }
  const auto suitsPlayer = [&heroes](const RelicEntityMetadata& relic) {
    // A relic without a hero suits everyone. A relic with one is left out until that hero is
    // unlocked, so chests do not give relics for heroes the player cannot use.
    return relic.AppearsInPicker && (!relic.HeroType || heroes.Contains(*relic.HeroType));
  };

  RelicPool pool;
  for (const auto& [id, relic] : _content.Relics()) {
    if (_container.GetInstance<EntityUnlockedController>().IsUnlocked(id) && suitsPlayer(*relic)) pool.Add(id);
  }
  RelicPool initialPool;
  for (const auto& target : RelicShopOf(_content).RelicInitialPoolConfig.GetIncompleteTargets(player, _content)) {
    const RelicEntityMetadata& relic = *_content.GetRelicById(target.RelicId);
    if (_container.GetInstance<ContentLockerHandler>().IsUnlocked(relic, player) && suitsPlayer(relic)) {
      initialPool.Add(relic.Id);
    }
  }

  const ChestOpening opening{_container.GetInstance<IRandomProvider>(), _container.GetInstance<IRelicService>(), _debug,
                             player, heroes};
  const std::vector<RelicReward> relics = chest.GenerateRewards(opening, std::move(initialPool), std::move(pool));
  // An empty draw is logged but does not stop the opening: the chest is already out of the stock,
  // and the caller still adds the resources.
  if (relics.empty()) {
    _debug.Log(fmt::format("equipment Chest with id {} has no rewards", chest.Id.ToString()), DebugMessageType::Error);
  }
  return {relics.begin(), relics.end()};
}

void RelicChestController::AddResourcesRewards(const IGameContext& context, const RelicChestMetadata& chest,
                                               ConcreteRewards& rewards) {
  auto& random = _container.GetInstance<IRandomProvider>();
  for (const auto& option : chest.GetRewardConfig(context.Player()->PremiumShopData.XpData.Level).ResourcesRewards) {
    // Each option is decided on its own, so a chest can give several of them or none. A chance of
    // 1 or more is certain and skips the random draw. An option with 0.25 has to pass the draw.
    if (option.SelectionChance >= 1 || random.Chance01(option.SelectionChance)) {
      std::ranges::move(option.RewardData.Split(context), std::back_inserter(rewards));
    }
  }
}

// One gift can raise several levels. With 290 XP at level 3, where level 3 needs 100 and level 4
// needs 150, the loop leaves 190 at level 4 and then 40 at level 5. If no requirement exists for a
// level, the loop ends and the XP stays.
void RelicChestController::GiveXp(Player& player, std::int32_t amount) const {
  PlayerPremiumShopXpData& shop = player.PremiumShopData.XpData;
  shop.Xp = SafeLongAddition(shop.Xp, amount);
  while (const auto needed = _content.GameConfig().PremiumShopConfig->GetXpToLevelUp(shop.Level)) {
    if (shop.Xp < *needed) break;
    shop.Xp -= *needed;
    ++shop.Level;
  }
}

void RelicChestController::OnSignalReceived(const CommandReceivedSignal& signal) {
  const FreeRelicChestConfig& config = RelicShopOf(_content).FreeRelicChestConfig;
  PlayerPremiumShopData& shop = signal.Context.Player()->PremiumShopData;
  const std::int64_t owned = shop.GetAmountOfChest(config.ChestId).value_or(0);
  const ITimeUtils& time = _container.GetInstance<ITimeUtils>();
  const bool isClockBehind = shop.LastFreeChestRefresh > time.GetCurrentUtcDateTime();
  // With a full stock the refresh time is left as it is, so the wait goes on in the background.
  // Once a chest has been opened, the next command may bring a free one at once. A refresh time in
  // the future gives nothing until the clock has caught up.
  if (owned >= config.MaxStockAmount || isClockBehind) return;
  const PassedTicks passed = time.CalculatePassedTicks(shop.LastFreeChestRefresh, config.CoolDown);
  if (passed.TickAmount == 0) return;

  shop.IncreaseChestAmount(config.ChestId, 1);
  shop.LastFreeChestRefresh = passed.NewTickDateTime;
  // The amount was read before the increase, so 1 is added to report the new stock.
  _container.GetInstance<INotificationService>().Add(Make<NewFreeChestNotification>(owned + 1));
}

Reply<BuyEquipmentChestResponse> GameApi::BuyEquipmentChest(BuyChestRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, &RelicChestController::BuyEquipmentChest, SyncRemotely::Yes);
}

Reply<OpenEquipmentChestResponse> GameApi::OpenEquipmentChest(OpenChestRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, &RelicChestController::OpenChest, SyncRemotely::Yes);
}

}  // namespace engine
