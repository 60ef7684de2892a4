#include "engine/logic/nodes/actions/let_finish.h"

#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

bool LetFinishAction::TryExecuteInternal(IGameSpinContext& context) const {
  const auto target = context.Target();
  target->TryActivate(ComponentLifecycleType::PostSpin, context.CreateNewContext(target, target));
  return true;
}

void LetFinishAction::Describe(platform::Description<LetFinishAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.LetFinishAction", "Varnhold.GameLogic").Base<BaseSpinAction>();
}

}  // namespace engine
