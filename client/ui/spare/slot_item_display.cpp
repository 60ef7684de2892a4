/*
 * Subscribes to the run's completed stage index when enabled, and activates its display once that
 * index equals the number of stages in the world. Without a run at that moment it does nothing
 * until it is enabled again.
 */
#include "client/ui/spare/slot_item_display.h"

#include "client/integration/mirrors/game_data.h"
#include "client/ui/relics/relic_tile.h"
#include "platform/scene/component_type.h"

namespace client {

void EquipmentSlotItemDisplay::Describe(platform::Description<EquipmentSlotItemDisplay>& type) {
  type.Members<&EquipmentSlotItemDisplay::_display>();
}

void EquipmentSlotItemDisplay::OnEnable() {
  const platform::Ptr<GameDataController> run = GameDataController::Instance().Value();
  if (!run) return;
  run->StageCompletedIndex()
      .Visual()
      .Subscribe([this, run] {
        if (run->StageCompletedIndex().Data().Value() == run->WorldStagesCount())
          _display->ActiveIfDeactivate().Forget();
      })
      .AddTo(UntilDisabled());
}

}  // namespace client
