#include "engine/logic/systems/time/turn_after_spin.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

namespace {

float PartOfTollPaid(const IGameContext& context) {
  return static_cast<float>(context.Game()->StageData.Balance) /
         static_cast<float>(GetStageMetadata(context)->GetModifiedCost(context));
}

}  // namespace

void TurnAfterSpinSystem::OnSignalReceived(const SpinEndedSignal& signal) {
  IGameSpinContext& spin = signal.Context;
  if (spin.Game()->StageData.RemainingStageSpins <= 0 || DidAchieveRentAmount(spin)) return;
  const auto turning = GameComponentTypeCache::FilterBitOf(GameComponentTypeCache::HashCodeOf<Component>());
  for (IEntityDecorator& entity : spin.Board()->CurrentEntities(turning)) {
    const auto turn = entity.Components().Get<Component>(false);
    if (!turn || PartOfTollPaid(spin) < turn->PartOfToll) continue;
    IGameSpinContext& activation = spin.CreateNewContext(entity, entity);
    activation.SetActiveComponent(*turn);
    spin.Logic().TransformEntity(activation, turn->Becomes);
  }
}

void TurnAfterSpinComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                 platform::Ptr<const platform::Object> source) const {
  IGameComponent::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(container.GetInstance<GameMetadataController>().GetSymbolById(Becomes),
                   fmt::format("Symbol with id {0} not found", Becomes.ToString()), source);
}

void TurnAfterSpinComponent::Describe(platform::Description<TurnAfterSpinComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Time.TurnAfterSpinComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&TurnAfterSpinComponent::Becomes>("Becomes")
      .Member<&TurnAfterSpinComponent::PartOfToll>("PartOfToll");
}

}  // namespace engine
