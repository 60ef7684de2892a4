// Asks the engine to open a chest that the player owns or buys for gems, and updates the mirrors. If no chest was
// opened, both functions return nothing, and the player has been told the reason.
#pragma once

#include "client/screens/chests/gatcha_open_model.h"
#include "platform/async/lifetime.h"

namespace engine {
struct OpenEquipmentChestResponse;
}

namespace client {

class AnalyticsOffersExposurePrepare;
class GachaLevelContext;
class HasInternetCached;
class IAPManager;
class IToastProvider;
class ScenesController;
class ShopContext;
class TutorialGlobalData;
class TutorialGlobalEvents;

class PurchaseChestHandler final : public platform::Scoped {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    TutorialGlobalEvents& TutorialEvents;
    const TutorialGlobalData& Tutorial;
    GachaLevelContext& GachaLevel;
    const HasInternetCached& Internet;
    const RelicMetaContext& Slots;
    const ShopContext& Shop;
    IAPManager& Store;
    IToastProvider& Toasts;
    ScenesController& Scenes;
  };

  using Opening = platform::Ref<GatchaOpenModel>;
  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;

  explicit PurchaseChestHandler(const Needs& needs);

  platform::Task<Opening> TryPurchaseChest(const RelicChestAsset& chest, bool onlyIfHasFree,
                                           bool isHeroUnlockedGiftChest);
  // Buys another chest of the same kind at its next price. If gems are missing, the store offers them. The exposure may
  // be absent.
  platform::Task<Opening> TryPurchaseDiscountedChest(Opening previous, Exposure exposure);

 private:
  std::int64_t Gems() const;
  bool CanBuy(const RelicChestAsset& chest);
  platform::Task<bool> SeeToGems(std::int32_t price, Exposure exposure);
  platform::Task<Opening> Open(const RelicChestAsset& chest, std::int32_t price);
  void Apply(const engine::OpenEquipmentChestResponse& response, GatchaOpenModel& opening);
  bool IsTutorialsChest(const platform::Guid& chestId) const;

  const Needs _needs;
};

}  // namespace client
