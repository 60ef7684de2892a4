// The two lessons that lead into the shop. Both end at the free basket, so the second is only for a player who has not
// opened it in the first.
#pragma once

#include "client/tutorial/lessons/feature_controller.h"

namespace client {

class EngineNotificationsContainer;
class PlayerDataController;
class ShopContext;

// After the level-up that opens the shop.
class TutorialChestFeatureStateController final : public TutorialFeatureStateController {
 public:
  TutorialChestFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowChest) {}
  void Inject(const ShopContext& shopContext) { _shopContext = shopContext; }

  void Init() override;

  static void Describe(platform::Description<TutorialChestFeatureStateController>& type);

 private:
  void OnLevelUpClaimed();
  platform::Task<> PlayChestTutorial();

  platform::Ptr<const ShopContext> _shopContext;
};

// It takes its turn among the notifications, and the next spin waits for its end.
class TutorialRVGiftFeatureStateController final : public TutorialFeatureStateController {
 public:
  TutorialRVGiftFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowRvGift) {}
  void Inject(const ShopContext& shopContext, PlayerDataController& playerData,
              EngineNotificationsContainer& engineNotificationsContainer);

  void Init() override;

  static void Describe(platform::Description<TutorialRVGiftFeatureStateController>& type);

 private:
  void StartRVGiftFTUE();
  platform::Task<> FreeGiftFTUESequence();
  platform::Task<> WaitForPlayerToOpenShopAndScrollToChestSection();

  std::int32_t _tutorialReachPlayerLevelNumberToStart = 3;

  platform::Ptr<const ShopContext> _shopContext;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<EngineNotificationsContainer> _engineNotificationsContainer;
};

}  // namespace client
