// A relic that the player activates between spins. It queues symbol pickers behind everything that the run is waiting
// for.
#pragma once

#include <vector>

#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_kinds.h"

namespace engine {

class IEntityPickInputStateFactory;

struct AddEntityPickersComponent final : IGameComponent, IManuallyActivatedComponent {
  std::vector<EntityPickMetadataEditorProxy> PickersData;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddEntityPickersComponent>& type);
};

class AddEntityPickersSystem final : public BaseGameSystem<AddEntityPickersComponent, IActivateManually> {
 public:
  explicit AddEntityPickersSystem(const IEntityPickInputStateFactory& pickers) : _pickers(pickers) {}

 private:
  void ActivateManually(IGameSpinContext& context, const AddEntityPickersComponent& component) override;

  const IEntityPickInputStateFactory& _pickers;
};

}  // namespace engine
