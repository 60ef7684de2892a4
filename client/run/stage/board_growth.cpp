/*
 * Writes the board's new size on a ribbon and plays the ribbon's animation.
 */
#include "client/run/stage/board_growth.h"

#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/pause.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

void BoardGrowth::Describe(Description<BoardGrowth>& type) {
  type.Members<&BoardGrowth::_ribbon, &BoardGrowth::_text>();
}

Task<> BoardGrowth::Announce(engine::SimpleVector2Int size) {
  _text->SetParams(Format("{0}×{1}", size.x, size.y));
  _ribbon->SetTrigger("Grow");
  // The task ends with the animation, not with the trigger, so a caller that awaits it goes on
  // after the ribbon has played.
  co_await *GetAwaitableExitState(*_ribbon);
}

}  // namespace client
