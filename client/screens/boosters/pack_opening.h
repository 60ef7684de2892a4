/*
 * Declares the controller that takes a booster model from the choice of symbols to the end of the
 * animation. `Open` is the entry and runs the private steps in order, passing the model by
 * reference through all of them. The needs are references, so those services have to outlive the
 * controller.
 */
#pragma once

#include "client/contracts/screens/booster_pack.h"
#include "client/contracts/screens/symbol_selection.h"
#include "client/ui/scenes/scene_controller.h"
#include "engine/model/entity/boosted_symbol.h"

namespace engine {
class IAnalyticsEventProvider;
struct BaseGameResponse;
}  // namespace engine

namespace client {

class BoosterPackOpeningView;
class GameEngineBridge;
class NavBarContext;
class OrderBook;
class PlayerDataController;
class SpinContext;

// The component on the scene's root node. It stays hidden until the engine has accepted the request.
class BoosterPackOpeningController final : public SceneController {
 public:
  struct Needs {
    GameEngineBridge& Bridge;
    PlayerDataController& PlayerData;
    const SpinContext& Spin;
    ScenesController& Scenes;
    NavBarContext& NavBar;
    engine::IAnalyticsEventProvider& Analytics;
    OrderBook& Orders;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<platform::Ref<engine::IGameInputState>> Open(BoosterPackOpeningModel model);

  static void Describe(platform::Description<BoosterPackOpeningController>& type);

 private:
  // What one request brought back. The response is kept as its base type, which is enough for the
  // result, the player data and the next state, so the boosted symbols need a field of their own.
  struct Boost {
    platform::Ref<engine::BaseGameResponse> Response;
    engine::BoostedSymbolList BoostedSymbols;
  };

  // No value stands for a cancelled selection, an empty list for an opening without chosen
  // symbols.
  platform::Task<SelectedSymbols> GetSymbols(const BoosterPackOpeningModel& model);
  platform::Task<Boost> BoostSymbols(const BoosterPackOpeningModel& model, std::vector<engine::InstanceId> symbols);
  platform::Task<> PlayAnimation(const BoosterPackOpeningModel& model, engine::BoostedSymbolList boostedSymbols);
  void SendPurchaseAnalytic(const BoosterPackOpeningModel& model, const engine::BoostedSymbolList& boostedSymbols,
                            std::int64_t beforePurchaseHardCurrency) const;

  platform::Late<Needs> _needs;
  platform::Weak<BoosterPackOpeningView> _view;
};

}  // namespace client
