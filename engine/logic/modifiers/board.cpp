#include "engine/logic/modifiers/board.h"

#include <algorithm>

#include "engine/model/board/board.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void MaxBoardSizeModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsTrue(MaxBoardSize.x > 0, "BoardSize.x > 0", source);
  assert.IsTrue(MaxBoardSize.y > 0, "BoardSize.y > 0", source);
}

void MaxBoardSizeModifier::Describe(Description<MaxBoardSizeModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.MaxBoardSizeModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&MaxBoardSizeModifier::MaxBoardSize>("MaxBoardSize");
}

void MaxBoardSizeModifierHandler::OnModifierAdded(const IGameContext& context, const MaxBoardSizeModifier& modifier) {
  std::optional<SimpleVector2Int>& limit = context.Game()->MaxBoardSize;
  const SimpleVector2Int earlier = limit.value_or(modifier.MaxBoardSize);
  limit = SimpleVector2Int{std::min(earlier.x, modifier.MaxBoardSize.x), std::min(earlier.y, modifier.MaxBoardSize.y)};
}

void MultiplyEveryCellModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  assert.IsTrue(MultiplyBy > 0, "MultiplyBy > 0", source);
}

void MultiplyEveryCellModifier::Describe(Description<MultiplyEveryCellModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.MultiplyEveryCellModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&MultiplyEveryCellModifier::MultiplyBy>("MultiplyBy");
}

void MultiplyEveryCellModifierHandler::OnSignalReceived(const SpinStartedSignal& signal) {
  for (const MultiplyEveryCellModifier& modifier : GetAllRelevantModifiers(*signal.Context.Game())) {
    signal.Context.Board()->EntireBoardMultiplier += modifier.MultiplyBy;
  }
}

}  // namespace engine
