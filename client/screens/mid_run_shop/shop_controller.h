// The shop between two stages. Each call ends with the first request that the engine accepts. If the engine's next
// state is the shop again, the scene stays open for the next call.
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

// The component on the scene's root node.
class MidRunShopController final : public SceneController {
 public:
  struct Needs {
    GameEngineBridge& Bridge;
    PlayerDataController& PlayerData;
    const SpinContext& Spin;
    IAPManager& Store;
    IToastProvider& Toasts;
    ScenesController& Scenes;
    DescriptionParser& Descriptions;
    ShowEntityInformationModelFactory& Information;
    MidRunShopGainDisplayController& ShopGains;
    engine::IAnalyticsEventProvider& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<InputState> ShowAndWaitForResponse(MidRunShopModel model);

  static void Describe(platform::Description<MidRunShopController>& type);

 private:
  // One action of the player. Returns the run's next state, or nothing if the shop doesn't change.
  using Move = std::function<platform::Task<InputState>()>;

  platform::Task<Move> NextMove();
  platform::Task<InputState> TryPurchaseOffer(MidRunShopOfferModel item);
  platform::Task<InputState> PurchaseSymbol(const MidRunShopOfferModel& item);
  platform::Task<InputState> TryPurchaseSymbolUpgrade(const MidRunShopOfferModel& item);
  platform::Task<InputState> RerollShop();
  platform::Task<InputState> OnWatchedAd();
  platform::Task<InputState> CloseShop();
  InputState Apply(const engine::BaseGameResponse& response, std::string_view requestName) const;

  platform::Late<Needs> _needs;

  platform::Weak<MidRunShopView> _view;
  platform::Weak<RewardedVideoButtonController> _rewardedVideoButtonController;
  platform::Weak<ShopConfirmPopUpController> _confirmationPopupController;
  MidRunShopModel _model;
  bool _isOpen = false;
};

}  // namespace client
