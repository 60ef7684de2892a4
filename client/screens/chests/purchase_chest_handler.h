// Has the engine open a chest, from the player's stock or for gems, and brings the mirrors up to date. Either operation
// gives nothing where there is nothing to reveal; the player has then been told what they need to know.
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
  using Opening = platform::Ref<GatchaOpenModel>;
  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;

  PurchaseChestHandler(const VarnholdResourceProvider& resourceProvider, IMetaEngineBridge& engineBridge,
                       PlayerDataController& playerData, TutorialGlobalEvents& tutorialEvents,
                       const TutorialGlobalData& tutorialData, GachaLevelContext& gachaLevelContext,
                       const HasInternetCached& hasInternet, const RelicMetaContext& relicMetaContext,
                       const ShopContext& shopContext, IAPManager& store, IToastProvider& toastProvider,
                       ScenesController& scenes);

  platform::Task<Opening> TryPurchaseChest(const RelicChestAsset& chest, bool onlyIfHasFree,
                                           bool isHeroUnlockedGiftChest);
  // Another like it, at its next price. Missing gems are offered in the store. The exposure may be absent.
  platform::Task<Opening> TryPurchaseDiscountedChest(Opening previous, Exposure exposure);

 private:
  std::int64_t Gems() const;
  bool CanBuy(const RelicChestAsset& chest);
  platform::Task<bool> SeeToGems(std::int32_t price, Exposure exposure);
  platform::Task<Opening> Open(const RelicChestAsset& chest, std::int32_t price);
  void Apply(const engine::OpenEquipmentChestResponse& response, GatchaOpenModel& opening);
  bool IsTutorialsChest(const platform::Guid& chestId) const;

  const VarnholdResourceProvider& _resourceProvider;
  IMetaEngineBridge& _engineBridge;
  PlayerDataController& _playerData;
  TutorialGlobalEvents& _tutorialGlobalEvents;
  const TutorialGlobalData& _tutorialGlobalData;
  GachaLevelContext& _gachaLevelContext;
  const HasInternetCached& _hasInternetCached;
  const RelicMetaContext& _relicMetaContext;
  const ShopContext& _shopContext;
  IAPManager& _store;
  IToastProvider& _toastProvider;
  ScenesController& _scenesController;
};

}  // namespace client
