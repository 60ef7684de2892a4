// The shop that opens during a run. It is an input state, so it stays open with all its offers until the player leaves.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/input_queue.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {

class IEntityMetadataReferences;
class InGameShopPriceDiscountModule;

// If the player has too little shop currency, the price takes all of it, and the rest in gems.
struct InGameShopPrice {
  // The price in shop currency, before and after discounts.
  std::optional<std::int32_t> InGameShopCurrencyOriginalPrice;
  std::optional<std::int32_t> InGameShopCurrencyDiscountedPrice;
  // The two parts that the player must pay.
  std::optional<std::int32_t> InGameShopCurrencyPrice;
  std::optional<std::int32_t> HardCurrencyPrice;

  // One gem is worth `hardCurrencyToInGameCurrencyExchangeRate` of shop currency, and only whole gems are paid. Throws
  // ArgumentException if the rate is not positive. Without a price, all parts are empty.
  static InGameShopPrice Create(std::optional<std::int32_t> inGameCurrencyPrice,
                                std::int32_t hardCurrencyToInGameCurrencyExchangeRate,
                                std::int32_t inGameCurrencyBalance,
                                platform::Ptr<const InGameShopPriceDiscountModule> discountModule);

  friend bool operator==(const InGameShopPrice&, const InGameShopPrice&) = default;
  static void Describe(platform::Description<InGameShopPrice>& type);
};

// One slot of the shop.
class IInGameShopOfferMetaData : public platform::Object {
 public:
  // The id of the offered thing in content.
  virtual const platform::Guid& GetMetaDataId() const = 0;
};

class BaseInGameShopOffer : public IInGameShopOfferMetaData {
 public:
  platform::Guid OfferId = platform::Guid::New();
  InGameShopPrice Price;

  static void Describe(platform::Description<BaseInGameShopOffer>& type);
};

class InGameEntityShopOffer final : public BaseInGameShopOffer {
 public:
  platform::Ref<IEntityMetadataReferences> MetadataReferences;

  const platform::Guid& GetMetaDataId() const override;
  static void Describe(platform::Description<InGameEntityShopOffer>& type);
};

class InGameBoosterPackShopOffer final : public BaseInGameShopOffer {
 public:
  platform::Guid BoosterPackId;
  bool IsAvailable = false;

  const platform::Guid& GetMetaDataId() const override { return BoosterPackId; }
  static void Describe(platform::Description<InGameBoosterPackShopOffer>& type);
};

// Replaces an offer that was bought, so that the slot is shown as sold and the same thing is not offered again.
class BoughtInGameShopOffer final : public IInGameShopOfferMetaData {
 public:
  BoughtInGameShopOffer() = default;
  explicit BoughtInGameShopOffer(const platform::Guid& previouslyBoughtId) : PreviouslyBoughtId(previouslyBoughtId) {}

  platform::Guid PreviouslyBoughtId;

  const platform::Guid& GetMetaDataId() const override { return PreviouslyBoughtId; }
  static void Describe(platform::Description<BoughtInGameShopOffer>& type);
};

// The run's discounts, for showing them only. The prices include them already.
struct InGameShopViewOnlyDiscountData {
  platform::OrderedMap<SourceType, float> PriceDiscounts;

  float GetTotalDiscount() const;
  // Returns the price unchanged, because each offer contains its own original price.
  std::int32_t GetOriginalPrice(std::int32_t price) const { return price; }
  static void Describe(platform::Description<InGameShopViewOnlyDiscountData>& type);
};

struct InGameShopUpgradeSymbolInputStateData {
  std::int32_t UpgradesUsed = 0;
  std::optional<InGameShopPrice> Price;  // absent if there are no more upgrades
  platform::OrderedSet<InstanceId> SupportedEntities;

  static void Describe(platform::Description<InGameShopUpgradeSymbolInputStateData>& type);
};

struct InGameShopInputState final : IGameInputState {
  using Offers = std::vector<platform::Ref<IInGameShopOfferMetaData>>;

  Offers Symbols;
  Offers Items;
  Offers BoosterPacks;
  std::optional<InGameShopPrice> RerollPrice;
  // The numbers of rerolls and of watched adverts in this shop.
  std::int32_t RerollCounter = 0;
  std::int32_t RvWatched = 0;
  std::optional<InGameShopViewOnlyDiscountData> DiscountData;  // absent when the run has no discounts
  InGameShopUpgradeSymbolInputStateData UpgradeSymbolData;

  static void Describe(platform::Description<InGameShopInputState>& type);
};

}  // namespace engine
