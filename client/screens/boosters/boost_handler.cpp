#include "client/screens/boosters/boost_handler.h"

#include "client/contracts/run/question_mark_follow_up.h"
#include "client/contracts/screens/booster_pack.h"
#include "client/run/inventory/transitions.h"

namespace client {

using namespace platform;

namespace {

BoosterPackOpeningModel OpeningOf(const engine::BoostSymbolInstancesInputState& boost) {
  if (boost.BoostRandomSymbols.empty()) return BoosterFromGameItemModel{boost.AmountToBoost, boost.BoosterIds};
  return BoosterRandomSymbolsModel{boost.BoostRandomSymbols};
}

}  // namespace

Task<InputState> BoostSymbolInstancesInputStateHandler::Handle(InputState state) {
  const InventoryTransitionCollector transitions(_needs->Spin);
  const InputState next =
      co_await ShowBoosterPackOpening(_needs->Scenes, OpeningOf(*state.As<engine::BoostSymbolInstancesInputState>()));
  if (next && _needs->QuestionMarks) co_await _needs->QuestionMarks->TryHandleDelayQuestionMarkData(transitions);
  co_return next;
}

}  // namespace client
