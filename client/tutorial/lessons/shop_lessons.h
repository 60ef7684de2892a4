// The two lessons that lead to the shop.
#pragma once

#include "client/tutorial/lessons/feature_controller.h"

namespace client {

class EngineNotificationsContainer;
class PlayerDataController;
class ShopContext;

// Starts with the first level-up, which unlocks the shop and gives a chest. The lesson is to open that chest.
class TutorialChestFeatureStateController final : public TutorialFeatureStateController {
 public:
  TutorialChestFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowChest) {}
  void Inject(const ShopContext& shopContext, const PlayerDataController& playerData) {
    _shopContext = shopContext;
    _playerData = playerData;
  }

  void Init() override;

  static void Describe(platform::Description<TutorialChestFeatureStateController>& type);

 private:
  platform::Task<> PlayChestTutorial();
  platform::Hold PointAtTheChest() const;

  platform::Ptr<const ShopContext> _shopContext;
  platform::Ptr<const PlayerDataController> _playerData;
};

// The free basket, for players who have reached a certain level without opening it. The lesson is one of the run's
// notifications. No spin is offered until it ends: when the player has the basket, or leaves the shop.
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
