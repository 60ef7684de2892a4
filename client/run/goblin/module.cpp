#include "client/run/goblin/module.h"

#include "client/analytics/events/offers.h"
#include "client/contracts/notices.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/run/goblin/escaping_state_handler.h"
#include "client/run/goblin/goblin_appearance.h"
#include "client/run/goblin/goblin_screens.h"
#include "client/state/store/order_book.h"
#include "client/ui/text/terms/term.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;

namespace {

constexpr Term Caught{"Goblin/Caught"};

class GoblinLootNote final : public IGoblinLootNote {
 public:
  GoblinLootNote(GameDataController& run, const VarnholdResourceProvider& resourceProvider, IToastProvider& toasts,
                 engine::IAnalyticsEventProvider& analytics)
      : _run(run), _resourceProvider(resourceProvider), _toasts(toasts), _analytics(analytics) {}

  void Show(const engine::ConcreteRewards& loot) override {
    const auto spinsLeft = static_cast<std::int32_t>(_run.RemainingSpins().Value());
    SafeSendAnalytics([&] { SendAnalytics(_analytics, GoblinCaughtEvent{spinsLeft}); });
    _toasts.RequestToShowDelivery(Caught(), ToClientRewards(loot, _resourceProvider));
  }

 private:
  GameDataController& _run;
  const VarnholdResourceProvider& _resourceProvider;
  IToastProvider& _toasts;
  engine::IAnalyticsEventProvider& _analytics;
};

}  // namespace

void RegisterGoblin() {
  RegisterComponents<LootGoblinAppearAnimationController, LootGoblinScreensController, GoblinScreen>();
}

void InstallGoblin(Scope& run) {
  run.RegisterInstance<IGoblinArrival>(run.Get<Scene>().Find<LootGoblinAppearAnimationController>());
  run.Register<IGoblinLootNote, GoblinLootNote>();
  run.Append<IGameStateHandler, LootGoblinEscapingStateHandler>();
}

}  // namespace client
