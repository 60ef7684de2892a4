// The scene that holds all of the loot goblin's screens. It is opened for one errand, and closed after it.
#pragma once

#include "client/ui/scenes/scene_controller.h"
#include "engine/contracts/rewards.h"

namespace engine {
class IAnalyticsEventProvider;
class GameContextProvider;
struct LootGoblinEscapingInputState;
}  // namespace engine

namespace platform {
class Button;
struct StoreProduct;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
struct AnimationStage;
class AnimationAsset;
class GameDataController;
class IAPManager;
class PlayerDataController;
class RewardItemDisplay;
class RewardItemDisplayPrefabsProvider;
class ScenesController;
class UiFader;
class VarnholdResourceProvider;
class VxTextTemplate;

// One of the five: a popup that takes one answer.
class GoblinScreen final : public platform::Component {
 public:
  void Inject(const RewardItemDisplayPrefabsProvider& tiles, const VarnholdResourceProvider& resourceProvider);

  std::vector<platform::Weak<RewardItemDisplay>> ShowRewards(const engine::ConcreteRewards& rewards) const;
  // Opens it. True for its yes button; from then on it takes no taps.
  platform::Task<bool> Ask();
  platform::Task<> Close();

  static void Describe(platform::Description<GoblinScreen>& type);

 private:
  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Button> _yesButton;
  std::vector<platform::Weak<platform::Button>> _closeButtons;
  platform::Weak<platform::Node> _rewardsContainer;
  float _waitTimeBeforeClose = 0;  // for what its animator does on the trigger Tap

  platform::Ptr<const RewardItemDisplayPrefabsProvider> _tiles;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
};

class LootGoblinScreensController final : public SceneController {
 public:
  // Loads the scene, lets `errand` use it, and unloads it however that ends.
  static platform::Task<> ShowGoblinScreen(ScenesController& scenes,
                                           std::function<platform::Task<>(LootGoblinScreensController&)> errand);

  void Inject(GameDataController& gameData, PlayerDataController& playerData, const AnimationStage& stage,
              const VarnholdResourceProvider& resourceProvider, IAPManager& store,
              engine::IAnalyticsEventProvider& analytics, engine::GameContextProvider& gameContextProvider);

  platform::Task<> OpenAppear();
  // Without a goblin in the run it reports that, and shows nothing.
  platform::Task<> OpenExplain(bool isFromFirstAppear);
  platform::Task<> OpenCaptured(engine::ConcreteRewards rewards);
  // Spins that are bought become a voucher. An offer that cannot be made is reported, and counts as refused.
  platform::Task<> OpenPurchase(platform::Ref<const engine::LootGoblinEscapingInputState> state);

  static void Describe(platform::Description<LootGoblinScreensController>& type);

 private:
  platform::Task<platform::StoreProduct> FetchProduct(platform::Guid bundleId);
  void ShowOffer(const engine::LootGoblinEscapingInputState& state, const platform::StoreProduct& product) const;
  bool DidLoseGame() const;

  platform::Weak<GoblinScreen> _appearScreen;
  platform::Weak<GoblinScreen> _explainScreen;
  platform::Weak<GoblinScreen> _purchaseSpinsScreen;
  platform::Weak<GoblinScreen> _goblinEscapedScreen;
  platform::Weak<GoblinScreen> _goblinCaughtScreen;
  platform::Weak<VxTextTemplate> _givesText;
  platform::Weak<platform::Node> _firstAppearCloseButton;
  platform::Weak<platform::Node> _infoPopupCloseButton;
  platform::Weak<VxTextTemplate> _spinsGainAmount;
  platform::Weak<AlreadyLocalizedVxText> _price;
  platform::Weak<platform::Node> _enableWhenPlayerWonTheStage;
  platform::Weak<platform::Node> _enableWhenPlayerLostTheStage;
  platform::Ref<const AnimationAsset> _goblinEscapingAnimation;

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<const AnimationStage> _stage;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<IAPManager> _store;
  platform::Ptr<engine::IAnalyticsEventProvider> _analytics;
  platform::Ptr<engine::GameContextProvider> _gameContextProvider;
};

}  // namespace client
