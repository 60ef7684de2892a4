// Fills the shop that opens during a run, sets its prices and sells its offers. The shop itself is an input state of
// the run; the service has no state. How a price is split between two currencies depends on the run's balance, so code
// that changes the balance while a shop is open must have the prices regenerated.
#pragma once

#include <cstdint>

#include "engine/logic/economy/booster_pack_service.h"
#include "engine/model/run/in_game_shop.h"

namespace engine {

class BoosterGeneratorService;
class EntityFactory;
class EntityPickerService;
class GameMetadataController;
class IDebug;
class IRandomProvider;
class Game;
class IGameContext;
class InGameShopConfig;
enum class RarityType : std::int32_t;

class InGameShopService {
 public:
  InGameShopService(EntityPickerService& picker, const GameMetadataController& content, EntityFactory& entityFactory,
                    IDebug& debug, BoosterGeneratorService& boosterGenerator, IRandomProvider& random,
                    BoosterPackService& boosterPacks)
      : _picker(picker),
        _content(content),
        _entityFactory(entityFactory),
        _debug(debug),
        _boosterGenerator(boosterGenerator),
        _random(random),
        _boosterPacks(boosterPacks) {}

  // Queues a new shop right behind the current input state. If that is a shop too, the new one avoids what it showed.
  // The amounts count what the player has used in this shop so far.
  void SetInGameShopInputState(const IGameContext& context, std::int32_t rerolledAmount, std::int32_t rvWatchedAmount,
                               std::int32_t updatedAmount);
  InGameShopUpgradeSymbolInputStateData GenerateUpgradeSymbolData(const IGameContext& context,
                                                                  std::int32_t updatedAmount) const;
  void RegeneratePrices(const IGameContext& context, InGameShopInputState& shop) const;

  // Returns false, logs it and changes nothing when the player cannot pay.
  bool TryPurchaseEntity(const IGameContext& context, InGameShopInputState& shop, const InGameEntityShopOffer& offer);
  // Returns nothing in the same case, and also when the pack does not accept the choice.
  std::optional<BoostedSymbolList> TryPurchaseBoosterPack(const IGameContext& context, InGameShopInputState& shop,
                                                          const InGameBoosterPackShopOffer& offer,
                                                          const BoosterPackService::Choice& symbolsToBoostInstanceIds);
  // Takes both parts of the price, or neither.
  static bool TryPay(const IGameContext& context, const InGameShopPrice& price);

  std::int32_t GetInGameCurrencyForStageCompletion(const Game& game, std::int32_t stageIndex) const;

 private:
  using Offers = InGameShopInputState::Offers;

  Offers GenerateEntityOffers(const IGameContext& context, const Offers& previous);
  Offers GenerateBoosterPackOffers(const IGameContext& context, const Offers& previous);
  std::vector<platform::Guid> GetBoosterPacksForRarityExcludingPicked(RarityType rarity, const Offers& previous) const;
  InGameShopPrice PriceOf(std::optional<std::int32_t> basePrice, const Game& game) const;
  const InGameShopConfig& Config() const;

  EntityPickerService& _picker;
  const GameMetadataController& _content;
  EntityFactory& _entityFactory;
  IDebug& _debug;
  BoosterGeneratorService& _boosterGenerator;
  IRandomProvider& _random;
  BoosterPackService& _boosterPacks;
};

}  // namespace engine
