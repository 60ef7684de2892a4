// The shop that opens in the middle of a run. It is an input state: it waits, with all that it offers, until the player
// leaves.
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

// Who lacks shop currency pays all of it, and the rest in hard currency.
struct InGameShopPrice {
  // Before and after discounts, in shop currency.
  std::optional<std::int32_t> InGameShopCurrencyOriginalPrice;
  std::optional<std::int32_t> InGameShopCurrencyDiscountedPrice;
  // The two parts that are to be paid.
  std::optional<std::int32_t> InGameShopCurrencyPrice;
  std::optional<std::int32_t> HardCurrencyPrice;

  // One unit of hard currency is worth `hardCurrencyToInGameCurrencyExchangeRate` of shop currency and isn't divided.
  // Throws ArgumentException for a rate that is not positive. Without a price all parts are empty.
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
  // What content calls the thing in the slot.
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

// Takes the place of what was bought, so that the slot shows as sold and the thing is not offered once more.
class BoughtInGameShopOffer final : public IInGameShopOfferMetaData {
 public:
  BoughtInGameShopOffer() = default;
  explicit BoughtInGameShopOffer(const platform::Guid& previouslyBoughtId) : PreviouslyBoughtId(previouslyBoughtId) {}

  platform::Guid PreviouslyBoughtId;

  const platform::Guid& GetMetaDataId() const override { return PreviouslyBoughtId; }
  static void Describe(platform::Description<BoughtInGameShopOffer>& type);
};

// What the client shows of the run's discounts; the prices hold them already.
struct InGameShopViewOnlyDiscountData {
  platform::OrderedMap<SourceType, float> PriceDiscounts;

  float GetTotalDiscount() const;
  // Nothing is worked back from the discounts: an offer carries its original price itself.
  std::int32_t GetOriginalPrice(std::int32_t price) const { return price; }
  static void Describe(platform::Description<InGameShopViewOnlyDiscountData>& type);
};

struct InGameShopUpgradeSymbolInputStateData {
  std::int32_t UpgradesUsed = 0;
  std::optional<InGameShopPrice> Price;  // empty when there are no more upgrades
  platform::OrderedSet<InstanceId> SupportedEntities;

  static void Describe(platform::Description<InGameShopUpgradeSymbolInputStateData>& type);
};

struct InGameShopInputState final : IGameInputState {
  using Offers = std::vector<platform::Ref<IInGameShopOfferMetaData>>;

  Offers Symbols;
  Offers Items;
  Offers BoosterPacks;
  std::optional<InGameShopPrice> RerollPrice;
  // In this shop.
  std::int32_t RerollCounter = 0;
  std::int32_t RvWatched = 0;
  std::optional<InGameShopViewOnlyDiscountData> DiscountData;  // absent when the run has no discounts
  InGameShopUpgradeSymbolInputStateData UpgradeSymbolData;

  static void Describe(platform::Description<InGameShopInputState>& type);
};

}  // namespace engine
