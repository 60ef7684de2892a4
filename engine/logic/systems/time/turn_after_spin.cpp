/*
 * Swaps symbols for their other face, either on the board after a spin or when they join a stage.
 * Both paths compare coins with the stage's modified cost: OnSignalReceived takes the current
 * balance, FaceForStage the run's recent average per spin. FaceForStage only returns an id, while
 * the signal handler transforms the entities themselves.
 */
#include "engine/logic/systems/time/turn_after_spin.h"

#include <fmt/format.h>

#include "engine/config/entities/symbol_metadata.h"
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

float PartOfToll(const IGameContext& context, std::int64_t coins) {
  // Converted before dividing, since integer division would give 0 for a smaller amount than the
  // cost: 50 coins of 200 are 0.25.
  return static_cast<float>(coins) / static_cast<float>(GetStageMetadata(context)->GetModifiedCost(context));
}

}  // namespace

platform::Guid FaceForStage(const IGameContext& context, const platform::Guid& symbol) {
  const auto metadata = context.Container().GetInstance<GameMetadataController>().GetSymbolById(symbol);
  const auto turn =
      metadata ? metadata->GetComponents(/*isUpgraded=*/false).Get<TurnAfterSpinComponent>(true) : nullptr;
  // A threshold of 0 asks for no payment, so such a symbol joins unturned and turns only on the
  // board.
  if (!turn || turn->PartOfToll == 0) return symbol;
  const auto gainOfASpin = context.Game()->DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.GetAverage();
  // Without an average yet, 0 is compared. With PartOfToll 0.25 and a cost of 200, an average of
  // 49 keeps the symbol and 50 turns it.
  return PartOfToll(context, gainOfASpin.value_or(0)) < turn->PartOfToll ? symbol : turn->Becomes;
}

void TurnAfterSpinSystem::OnSignalReceived(const SpinEndedSignal& signal) {
  IGameSpinContext& spin = signal.Context;
  if (spin.Game()->StageData.RemainingStageSpins <= 0 || DidAchieveRentAmount(spin)) return;
  const auto turning = GameComponentTypeCache::FilterBitOf(GameComponentTypeCache::HashCodeOf<Component>());
  for (IEntityDecorator& entity : spin.Board()->CurrentEntities(turning)) {
    const auto turn = entity.Components().Get<Component>(false);
    // The filter uses a bit taken from the type's hash, so fetching the component confirms the
    // match.
    if (!turn || PartOfToll(spin, spin.Game()->StageData.Balance) < turn->PartOfToll) continue;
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
