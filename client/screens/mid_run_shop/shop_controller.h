// The shop between two stages. Each opening ends with the first thing that the engine agrees to; the scene stays for
// the next opening for as long as the engine's answer is the shop again.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/screens/mid_run_shop/shop_view.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/scenes/scene_controller.h"

namespace engine {
class IAnalyticsEventProvider;
struct BaseGameResponse;
}  // namespace engine

namespace client {

namespace SceneConsts {
constexpr SceneName MidRunShop = "MidRunShop";
}

class DescriptionParser;
class GameEngineBridge;
class IAPManager;
class IToastProvider;
class MidRunShopGainDisplayController;
class RewardedVideoButtonController;
class ShopConfirmPopUpController;
class ShowEntityInformationModelFactory;
class SpinContext;

platform::Task<InputState> ShowMidRunShop(ScenesController& scenes, MidRunShopModel model);

// The root of its scene.
class MidRunShopController final : public SceneController {
 public:
  void Inject(GameEngineBridge& bridge, PlayerDataController& playerData, const SpinContext& spinContext,
              IAPManager& store, IToastProvider& toastProvider, ScenesController& scenes, DescriptionParser& parser,
              ShowEntityInformationModelFactory& informationFactory, MidRunShopGainDisplayController& counter,
              engine::IAnalyticsEventProvider& analyticsEventProvider);

  platform::Task<InputState> ShowAndWaitForResponse(MidRunShopModel model);

  static void Describe(platform::Description<MidRunShopController>& type);

 private:
  // Each of the player's moves gives the run's next state, or none if the shop stays as it is.
  using Move = std::function<platform::Task<InputState>()>;

  platform::Task<Move> NextMove();
  platform::Task<InputState> TryPurchaseOffer(MidRunShopOfferModel item);
  platform::Task<InputState> PurchaseSymbol(const MidRunShopOfferModel& item);
  platform::Task<InputState> TryPurchaseSymbolUpgrade(const MidRunShopOfferModel& item);
  platform::Task<InputState> RerollShop();
  platform::Task<InputState> OnWatchedAd();
  platform::Task<InputState> CloseShop();
  InputState Apply(const engine::BaseGameResponse& response, std::string_view requestName) const;

  platform::Ptr<GameEngineBridge> _gameEngineBridge;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<IAPManager> _store;
  platform::Ptr<IToastProvider> _toastProvider;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<DescriptionParser> _parser;
  platform::Ptr<ShowEntityInformationModelFactory> _showEntityInformationModelFactory;
  platform::Ptr<MidRunShopGainDisplayController> _midRunShopGainDisplayController;
  platform::Ptr<engine::IAnalyticsEventProvider> _analyticsEventProvider;

  platform::Weak<MidRunShopView> _view;
  platform::Weak<RewardedVideoButtonController> _rewardedVideoButtonController;
  platform::Weak<ShopConfirmPopUpController> _confirmationPopupController;
  MidRunShopModel _model;
  bool _isOpen = false;
};

}  // namespace client
