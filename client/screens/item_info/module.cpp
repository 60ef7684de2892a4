/*
 * Connects the popups and tooltips for items with the interfaces through which other code opens
 * them. CommonItemPopups is installed globally and passes requests on to the tooltips and the
 * relic popup. BoardInformation is installed for a run. It turns ids and cells of the board into
 * models for the popups, and sends the use of a relic over the bridge. The module at the end
 * registers the components and both classes.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/rewards.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/items/special_item.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/item_info/booster_popup.h"
#include "client/screens/item_info/entity_info_popup.h"
#include "client/screens/item_info/item_tooltips.h"
#include "client/screens/item_info/next_slot_banner.h"
#include "client/screens/item_info/relic_info_popup.h"
#include "client/screens/item_info/relic_upgrade.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/model/context/context_providers.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

namespace {

// Serves three interfaces with one class. It looks the singletons up at each call instead of
// keeping them, and holds no state of its own about what is open.
class CommonItemPopups final : public IBoosterToolTipProvider,
                               public IRewardPackToolTip,
                               public IEquipmentRewardInformation {
 public:
  CommonItemPopups(const VarnholdResourceProvider& resourceProvider, const IEquipmentContext& equipmentContext)
      : _resourceProvider(resourceProvider), _equipmentContext(equipmentContext) {}

  platform::Task<> Show(const EntityBoosterAsset& booster, platform::Vector2 screenPosition) override {
    return ItemToolTips::instance()->ShowBooster(booster, screenPosition);
  }
  void ShowRewardPack(std::span<const ClientRewardData> rewards, platform::Vector2 screenPosition) override {
    ItemToolTips::instance()->ShowRewardPack(rewards, screenPosition);
  }
  void ShowEquipment(platform::Guid typeId, bool allowUpgradeOption) override {
    // An owned relic is shown as the player's own instance. If there is none, the asset takes its
    // place, so a relic can be shown before the player gets it.
    const auto* const owned = _equipmentContext.Owned().Find(typeId);
    const auto relic =
        owned ? OptionalEntityInstance(*owned) : OptionalEntityInstance(*_resourceProvider.GetEquipment(typeId));
    // If allowUpgradeOption is false, the popup neither offers an upgrade nor says that the relic
    // isn't owned. The task is dropped, because this method has nothing to return it through.
    EquipmentItemInfoPopup::instance()
        ->Show({.Entity = relic, .AdditionalParams = {.ShowUpgradeOptionOnInfoShown = allowUpgradeOption}})
        .Forget();
  }

 private:
  // Both are references, so their objects have to outlive this one.
  const VarnholdResourceProvider& _resourceProvider;
  const IEquipmentContext& _equipmentContext;
};

// Opens information on symbols, cells and relics of a run. It also carries out the use of a relic,
// because that needs the bridge, the player's data and the game loop together.
class BoardInformation final : public platform::Scoped, public IBoardInformation {
 public:
  BoardInformation(SpinContext& spinContext, ShowEntityInformationModelFactory& factory, ScenesController& scenes,
                   GameEngineBridge& bridge, PlayerDataController& playerData, IMainGameStateController& loop)
      : _spinContext(spinContext),
        _factory(factory),
        _scenes(scenes),
        _bridge(bridge),
        _playerData(playerData),
        _loop(loop) {}

  platform::Task<> ShowSymbol(engine::InstanceId id, std::optional<engine::SimpleVector2Int> cell) override {
    constexpr bool withDestroyed = true, showAsUnlockedAlways = true;
    // Both calls give something to await and not yet the model, which is why it is awaited below,
    // before the popup gets it.
    const auto model = cell ? _factory.Create(_spinContext, id, *cell, withDestroyed, showAsUnlockedAlways)
                            : _factory.Create(_spinContext, id, withDestroyed, showAsUnlockedAlways);
    co_await ShowEntityInfoPopup(_scenes, co_await model);
  }
  platform::Task<> ShowKindOfSymbol(platform::Guid id) override {
    // With just the entity id set, this describes a kind of symbol and not a particular one on the
    // board.
    engine::EntityMetadataReferencesDTO kind;
    kind.EntityId = id;
    co_await ShowEntityInfoPopup(_scenes, co_await _factory.CreateFromAsset(kind, /*showAsUnlockedAlways=*/true));
  }
  platform::Task<> ShowCellHistory(engine::SimpleVector2Int cell) override {
    // The overload for a cell alone gives the model at once. If the cell has no history,
    // ShowEntityInfoPopup returns without opening anything.
    co_await ShowEntityInfoPopup(_scenes, _factory.Create(_spinContext, cell));
  }
  platform::Task<> ShowRelic(engine::InstanceId id) override {
    const auto relic = _spinContext.GetEquipment(id);
    // Checked once, when the popup opens. The relic can be used only while the run waits for a
    // spin and the relic itself awaits its use.
    const bool isUsable = _loop.IsWaitingForSpinClick().Value() && AwaitsUse(*relic, _spinContext);
    // Takes a copy of the id, because the player taps the button long after ShowRelic has
    // returned. This object has to exist until then.
    const auto use = [this, id] { Use(id).Forget(); };
    // An empty function makes the popup hide its use button.
    return EquipmentItemInfoPopup::instance()->Show({OptionalEntityInstance(relic)},
                                                    isUsable ? std::function<void()>(use) : nullptr);
  }

 private:
  // The run waits for a spin now. The state that follows from using the relic replaces that wait.
  platform::Task<> Use(engine::InstanceId id) {
    // Held until the task ends, so that the player can't start a spin while the answer is on its
    // way.
    const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
    const auto answer = co_await _bridge.ActivateItem(id);
    // The player and the run are brought up to date first, so the state that follows finds the new
    // data. If that gives false, the wait for a spin is left as it is.
    if (!ApplyPlayerAndRun(*answer, _playerData)) co_return;
    _loop.InterruptPreSpinInputState(answer->InputState);
  }

  SpinContext& _spinContext;
  ShowEntityInformationModelFactory& _factory;
  ScenesController& _scenes;
  GameEngineBridge& _bridge;
  PlayerDataController& _playerData;
  IMainGameStateController& _loop;
};

}  // namespace

// A const object in a namespace is visible in its own file alone unless it is declared extern, so
// without that word no other file could link to it.
extern const Module ScreensItemInfoModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<EntityInfoPopup, EquipmentItemInfoPopup, RelicUpgrade, NextSlotBanner, ItemToolTips,
                                   BoosterPopupController>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.RegisterAs<CommonItemPopups, IBoosterToolTipProvider, IRewardPackToolTip, IEquipmentRewardInformation>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Register<IBoardInformation, BoardInformation>(); }},
};

}  // namespace client
