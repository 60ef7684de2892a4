#include "engine/logic/nodes/actions/let_finish.h"

#include <optional>

#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

namespace {

struct WaitingState final : IComponentState {
  std::optional<std::int64_t> EarnedBefore;
};

}  // namespace

bool LetFinishAction::TryExecuteInternal(IGameSpinContext& context) const {
  const auto source = context.Source(), target = context.Target();
  std::int64_t& earned = source->Container->Gains.BaseValue;
  auto& before = source->Components().GetOrCreateState<WaitingState>().EarnedBefore;
  if (!before) before = earned;
  // What the source has gathered from others so far is nobody's to copy: it would gather that, too, from whoever did,
  // and the two would make millions of each other.
  const std::int64_t gathered = earned - *before;
  earned -= gathered;
  target->TryActivate(ComponentLifecycleType::PostSpin, context.CreateNewContext(target, target));
  earned += gathered;
  return true;
}

void LetFinishAction::Describe(platform::Description<LetFinishAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.LetFinishAction", "Varnhold.GameLogic").Base<BaseSpinAction>();
}

}  // namespace engine
