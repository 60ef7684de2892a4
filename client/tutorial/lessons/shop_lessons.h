// The two lessons that lead into the shop. Both end at the free basket, so a player has only one of them.
#pragma once

#include "client/tutorial/lessons/feature_controller.h"

namespace client {

class EngineNotificationsContainer;
class PlayerDataController;
class ShopContext;

// When a level-up opens the shop within a run. If it opens between two runs, the page that closes the first tells of
// the chests.
class TutorialChestFeatureStateController final : public TutorialFeatureStateController {
 public:
  TutorialChestFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowChest) {}
  void Inject(const ShopContext& shopContext) { _shopContext = shopContext; }

  void Init() override;

  static void Describe(platform::Description<TutorialChestFeatureStateController>& type);

 private:
  platform::Task<> PlayChestTutorial();

  platform::Ptr<const ShopContext> _shopContext;
};

// For a player whom the level-up to its level, long after the shop has opened, finds without it. It takes its turn
// among the notifications at the beginning of a run.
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

  std::int32_t _tutorialReachPlayerLevelNumberToStart = 10;

  platform::Ptr<const ShopContext> _shopContext;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<EngineNotificationsContainer> _engineNotificationsContainer;
};

}  // namespace client
