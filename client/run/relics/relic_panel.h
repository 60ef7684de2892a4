// The row of relic slots under the board. It shows the run's relics, and slots that are unlocked during the run.
#pragma once

#include <functional>

#include "client/contracts/run/board_surroundings.h"
#include "client/run/machine/relic_slot_focus.h"
#include "client/ui/relic_slots/relic_slot.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
}

namespace client {

class GameDataController;
class GenericToolTipView;
class RelicGameContext;
class ScenesController;
class SpinContext;

class RelicPanelController final : public platform::Component, public IRelicPanelController, public IRelicSlotFocus {
 public:
  struct Needs {
    const SpinContext& Spin;
    const IEquipmentContext& Equipment;
    const RelicMetaContext& Slots;
    const RelicGameContext& RelicContext;
    const GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Ptr<SpecialItem> GetSpecialItemIfExist(engine::InstanceId instanceId) override;
  platform::Hold FocusFirstEmptySlot(bool isHeroRelic) override;
  // Plays all animations at the same time. Positions that don't exist are reported.
  platform::Task<> PlayUnlockAnimations(std::vector<std::int32_t> positions);

  static void Describe(platform::Description<RelicPanelController>& type);

 private:
  struct Slot {
    platform::Weak<RelicSlotItemController> Controller;
    platform::Weak<SpecialItem> Item = {};
  };

  void Awake() override;
  void OnEnable() override { SyncSlots(); }  // slots don't change their looks while the panel is hidden
  void Update() override;
  void AddSlot();
  void SyncSlots();
  void OnSlotClicked(const RelicSlotItemController& slot);
  platform::Task<> Open(std::function<platform::Task<>()> popup);
  void OpenRelicInfoPopup();

  platform::Template<RelicSlotItemController> _slot;
  platform::Weak<platform::Node> _slotsHolder;
  platform::Weak<GenericToolTipView> _toolTip;
  platform::Weak<platform::Image> _toolTipHero;  // shown for slots that only this hero has

  platform::Late<Needs> _needs;

  std::vector<Slot> _relicSlots;  // by position
  bool _isPopupOpen = false;
};

}  // namespace client
