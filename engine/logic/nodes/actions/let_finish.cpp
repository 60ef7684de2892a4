#include "engine/logic/nodes/actions/let_finish.h"

#include "engine/logic/nodes/base/temporary_variable.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

bool LetFinishAction::TryExecuteInternal(IGameSpinContext& context) const {
  const auto source = context.Source(), target = context.Target();
  const auto variable = [&source]() -> float& {
    return source->Components().GetOrCreateState<TemporaryVariableState>().Value;
  };
  // Whoever waits may have begun to reckon with it, and whoever finishes may note something there.
  const float own = variable();
  target->TryActivate(ComponentLifecycleType::PostSpin, context.CreateNewContext(target, target));
  variable() = own;
  return true;
}

void LetFinishAction::Describe(platform::Description<LetFinishAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.LetFinishAction", "Varnhold.GameLogic").Base<BaseSpinAction>();
}

}  // namespace engine
