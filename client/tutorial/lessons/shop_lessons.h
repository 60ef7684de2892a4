// The two lessons that lead into the shop.
#pragma once

#include "client/tutorial/lessons/feature_controller.h"

namespace client {

class EngineNotificationsContainer;
class PlayerDataController;
class ShopContext;

// With the first level-up, which opens the shop and brings a chest. That is the one to be opened.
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

// The free basket, for a player who has never opened it by a certain level. It takes its turn among the notifications,
// and no spin is offered until it is over: with the basket, or when the player leaves the shop.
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
