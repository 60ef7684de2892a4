/*
 * Opens shops in a test run and checks what they offer, what that costs and what a purchase
 * changes. The fixture fixes prices and rarities, so that mainly the choice of symbols is left to
 * chance. Open() has the service queue a shop and returns the current input state; calling it
 * again while a shop is open acts as a reroll. A purchase changes the offers and prices of the
 * shop in place, so the tests keep hold of the shop and read it again afterwards.
 */
#include "engine/logic/economy/in_game_shop_service.h"

#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/logic/nodes/formulas/piecewise_formulas.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/primitives/constant_providers.h"
#include "tests/support/game_bench.h"

namespace engine {
namespace {

using platform::As;
using platform::Guid;
using platform::Make;
using platform::Ref;

// Sells two of four common symbols at 100 each, and a pack.
struct InGameShop : testing::Test, GameBench {
  InGameShop() {
    Content.Symbols.clear();
    Content.BoosterPacks.clear();
    for (int i = 0; i < 4; ++i) {
      OwnNewSymbol([](SymbolEntityMetadata& symbol) { symbol.UpgradedOverriddenValue = Constant(2); });
    }
    // The symbols stay defined, but the run starts without owning one, so that a bought symbol is
    // found at index 0.
    Game->Inventory.Symbols().clear();
    Config.AmountOfSymbolsToSell = 2;
    Config.SymbolRarityWeights = Only(RarityType::Common);
    Config.SymbolRarityToPrice = {{RarityType::Common, 100}};
    Config.SymbolUpgradeChance = Config.BoosterSpawnChance = 0;
    Config.HardCurrencyToInGameCurrencyExchangeRate = 10;
    Config.RerollPriceFormula = Make<ConstIntFormulaByUnaryInt>(8);
    Config.UpgradeEscalatingPrice.emplace().Prices = {40};
    Config.AmountOfBoosterPacksToSell = 1;
    Config.BoosterPackRarityWeights = Only(RarityType::Rare);
    Config.BoosterPackRarityToPrice = {{RarityType::Common, 20}, {RarityType::Rare, 60}};
    Config.FirstTimeBoosterPackOfferId = DefinePack(RarityType::Rare);
  }

  // A table with a single entry makes the drawn rarity certain.
  static WeightedRarities Only(RarityType rarity) { return {Make<WeightedChance<RarityType>>(1.0f, rarity)}; }

  Guid DefinePack(RarityType rarity) {
    const auto pack = Make<BoosterPackMetadata>();
    pack->Id = Guid::New();
    pack->Rarity = rarity;
    Content.BoosterPacks.push_back(pack);
    Load();
    return pack->Id;
  }

  // Opens a shop, which replaces the open one if there is any.
  Ref<InGameShopInputState> Open(std::int32_t upgradesUsed = 0) {
    Service.SetInGameShopInputState(Context(), 0, 0, upgradesUsed);
    // The new shop waits behind the open one, so the queue has to move on before the new one is
    // current. The first shop has nothing to replace.
    if (Queued().size() > 1) Game->InputQueue.TryProgressToNextState();
    return Game->InputQueue.CurrentState().As<InGameShopInputState>();
  }

  // Both references are bound before the constructor's body runs, which already writes to Config.
  InGameShopConfig& Config = Configure(&GameConfigMetadata::InGameShopConfig);
  InGameShopService& Service = Get<InGameShopService>();
};

TEST_F(InGameShop, ARerollShowsOtherSymbolsAndNeverAnExcludedOne) {
  const Guid excluded = OwnNewSymbol([](SymbolEntityMetadata& symbol) {
                          symbol.Components->Add(Make<ExcludeFromInGameShopComponent>());
                        }).TypeId();
  Ref<InGameShopInputState> previous = Open();
  for (int reroll = 0; reroll < 10; ++reroll) {
    const Ref<InGameShopInputState> shop = Open();
    platform::OrderedSet<Guid> different{excluded};
    for (const auto& offer : previous->Symbols) different.Add(offer->GetMetaDataId());
    for (const auto& offer : shop->Symbols) different.Add(offer->GetMetaDataId());
    // Two offers before, two after and the excluded symbol make 5 different ids. A repeated or
    // excluded offer would leave fewer. The draw is random, so one reroll would prove little.
    EXPECT_EQ(different.Count(), 5u);
    previous = shop;
  }
}

TEST_F(InGameShop, TheFirstPackIsAGiftAndALesserPackStandsInAtTheDrawnPrice) {
  // Each call opens another shop. The order and number of calls below matter, because an offer
  // depends on what the shops before it showed.
  const auto pack = [&] { return Open()->BoosterPacks.at(0).As<InGameBoosterPackShopOffer>(); };
  const auto gift = pack();
  EXPECT_EQ(gift->BoosterPackId, Config.FirstTimeBoosterPackOfferId);
  EXPECT_EQ(gift->Price, (InGameShopPrice{0, 0, 0, std::nullopt}));
  EXPECT_FALSE(gift->IsAvailable);

  // The rare pack was shown just now and there is no lesser one yet, so this shop has no pack.
  EXPECT_TRUE(Open()->BoosterPacks.empty());

  const Guid common = DefinePack(RarityType::Common);
  // After a shop without it, the rare pack comes again. In the shop after that the common one
  // stands in, at the 60 of the drawn rarity and not at its own 20.
  EXPECT_EQ(pack()->BoosterPackId, gift->BoosterPackId);
  const auto standIn = pack();
  EXPECT_EQ(standIn->BoosterPackId, common);
  EXPECT_EQ(standIn->Price.InGameShopCurrencyOriginalPrice, 60);

  Config.BoosterPackRarityWeights = Only(RarityType::Common);
  EXPECT_EQ(pack()->BoosterPackId, common);
}

TEST_F(InGameShop, APurchaseTakesBothCurrenciesAndRepricesTheRest) {
  const auto discount = Make<InGameShopPriceDiscountModule>();
  discount->AddDiscount(SourceType::Entity, 0.25f);
  Game->GameModuleProvider.Add(discount, Debug);
  Game->Inventory.InGameCurrencyAmount = 30;
  Player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, 12);
  const auto shop = Open();
  const auto buy = [&](std::size_t slot) {
    return Service.TryPurchaseEntity(Context(), *shop, *As<InGameEntityShopOffer>(shop->Symbols.at(slot)));
  };

  // A quarter off turns 100 into 75. The 30 in-game currency goes first. The missing 45 costs 4.5
  // hard currency at 10 to 1, rounded up to 5, which leaves 7 of the 12.
  ASSERT_TRUE(buy(1));
  EXPECT_EQ(Game->Inventory.InGameCurrencyAmount, 0);
  EXPECT_TRUE(platform::Is<BoughtInGameShopOffer>(shop->Symbols[1]));
  const Symbol& bought = *Game->Inventory.Symbols().at(0);
  EXPECT_EQ(bought.TypeId(), shop->Symbols[1]->GetMetaDataId());
  EXPECT_TRUE(shop->UpgradeSymbolData.SupportedEntities.Contains(bought.InstanceId));
  EXPECT_TRUE(As<InGameBoosterPackShopOffer>(shop->BoosterPacks.at(0))->IsAvailable);
  // The discount turns 8 into 6. No in-game currency is left to pay with, so 6 / 10 is rounded up
  // to 1 hard currency. The upgrade's 40 becomes 30, which is 3.
  EXPECT_EQ(shop->RerollPrice, (InGameShopPrice{8, 6, 0, 1}));
  EXPECT_EQ(shop->UpgradeSymbolData.Price, (InGameShopPrice{40, 30, 0, 3}));

  // Another 75 would take 8 hard currency, but 7 are left. A refused purchase must not take a part
  // of the price.
  EXPECT_FALSE(buy(0));
  EXPECT_EQ(Player.Resources.GetValueByType(MetaGameResourceType::HardCurrency), 7);
  EXPECT_EQ(Game->Inventory.Symbols().size(), 1u);

  // The config has one upgrade price, and it is used up. So there is neither a price nor a symbol
  // to upgrade, although the bought one is still owned.
  const auto afterLastUpgrade = Open(/*upgradesUsed=*/1)->UpgradeSymbolData;
  EXPECT_FALSE(afterLastUpgrade.Price);
  EXPECT_TRUE(afterLastUpgrade.SupportedEntities.IsEmpty());
}

}  // namespace
}  // namespace engine
