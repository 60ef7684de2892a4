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
  struct Needs : TutorialFeatureStateController::Needs {
    const ShopContext& Shop;
    const PlayerDataController& PlayerData;
  };

  TutorialChestFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowChest) {}
  void Inject(const Needs& needs) { _needs = needs; }

  void Init() override;

  static void Describe(platform::Description<TutorialChestFeatureStateController>& type);

 private:
  platform::Task<> PlayChestTutorial();
  platform::Hold PointAtTheChest() const;

  platform::Late<Needs> _needs;
};

// The free basket, for players who have reached a certain level without opening it. The lesson is one of the run's
// notifications. No spin is offered until it ends: when the player has the basket, or leaves the shop.
class TutorialRVGiftFeatureStateController final : public TutorialFeatureStateController {
 public:
  struct Needs : TutorialFeatureStateController::Needs {
    const ShopContext& Shop;
    PlayerDataController& PlayerData;
    EngineNotificationsContainer& Notifications;
  };

  TutorialRVGiftFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowRvGift) {}
  void Inject(const Needs& needs) { _needs = needs; }

  void Init() override;

  static void Describe(platform::Description<TutorialRVGiftFeatureStateController>& type);

 private:
  void StartRVGiftFTUE();
  platform::Task<> FreeGiftFTUESequence();
  platform::Task<> WaitForPlayerToOpenShopAndScrollToChestSection();

  std::int32_t _tutorialReachPlayerLevelNumberToStart = 3;

  platform::Late<Needs> _needs;
};

}  // namespace client
