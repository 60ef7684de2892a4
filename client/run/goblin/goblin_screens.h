// The scene with all screens about the loot goblin. It is opened for one task and closed afterwards.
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

// One of the five screens: a popup that waits for one answer.
class GoblinScreen final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  std::vector<platform::Weak<RewardItemDisplay>> ShowRewards(const engine::ConcreteRewards& rewards) const;
  // Opens the popup. Returns true if its yes button was tapped. After the answer it takes no more taps.
  platform::Task<bool> Ask();
  platform::Task<> Close();

  static void Describe(platform::Description<GoblinScreen>& type);

 private:
  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Button> _yesButton;
  std::vector<platform::Weak<platform::Button>> _closeButtons;
  platform::Weak<platform::Node> _rewardsContainer;
  float _waitTimeBeforeClose = 0;  // time for the animation that the trigger Tap starts

  platform::Late<Needs> _needs;
};

class LootGoblinScreensController final : public SceneController {
 public:
  struct Needs {
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    const AnimationStage& Stage;
    const VarnholdResourceProvider& Resources;
    IAPManager& Store;
    engine::IAnalyticsEventProvider& Analytics;
    engine::GameContextProvider& Contexts;
  };

  // Loads the scene, calls `errand` with it, and unloads the scene also if `errand` fails.
  static platform::Task<> ShowGoblinScreen(ScenesController& scenes,
                                           std::function<platform::Task<>(LootGoblinScreensController&)> errand);

  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> OpenAppear();
  // If the run has no goblin, reports that and shows nothing.
  platform::Task<> OpenExplain(bool isFromFirstAppear);
  platform::Task<> OpenCaptured(engine::ConcreteRewards rewards);
  // Spins that are bought become a voucher. If the offer can't be made, that is reported and counts as refused.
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

  platform::Late<Needs> _needs;
};

}  // namespace client
