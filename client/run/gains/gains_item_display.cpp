/*
 * Shows short texts for additions and multipliers over the cells they change. The controller
 * decides whether to show one, places a pooled view on the cell, reserves a start time for it and
 * lets Show run unattended. The view then fills in its text, waits for its turn, plays its
 * animation and is given back to the pool. All views share the controller's canvas group, so one
 * alpha value shows or hides them together.
 */
#include "client/run/gains/gains_item_display.h"

#include <algorithm>
#include <cmath>

#include "client/run/board/slot_machine.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/model/board/cell_dto.h"
#include "platform/async/application.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/canvas.h"

namespace client {

using namespace platform;

Task<> GainsItemDisplay::DisplayGainItem(bool multiplier, float value, float delay, float animationSpeed) {
  _add->SetActive(!multiplier);
  _multiplier->SetActive(multiplier);
  // Whole values have no decimals and others have one. As additions, 2 reads "+2", 1.5 reads
  // "+1.5", and -3 keeps its own sign.
  const std::string number = FormatNumber(value, std::fmod(value, 1.0f) != 0 ? "F1" : "F0");
  if (multiplier) {
    _multiplierTextTemplate->SetParams(number);
  } else {
    _addTextTemplate->SetParams(value < 0 ? number : "+" + number);
  }
  // A slower setting also starts later: at 0.5, with _delayTime at 0.7, 0.35 seconds are added to
  // the delay.
  co_await DelaySeconds(delay + (1 - animationSpeed) * _delayTime);
  if (IsDestroyed()) co_return;
  // The slider's range of 0 to 1 is mapped to 0.4 to 2. At 0.5 the animator runs at 1.2, and a
  // _displayTime of 0.5 lasts about 0.42 seconds, so wait and animation scale together.
  const float speed = std::lerp(0.4f, 2.0f, std::clamp(animationSpeed, 0.0f, 1.0f));
  _animator->SetTrigger("StartAnimation");
  _animator->SetSpeed(speed);
  co_await DelaySeconds(_displayTime / speed);
}

void GainsItemDisplay::Describe(Description<GainsItemDisplay>& type) {
  type.Members<&GainsItemDisplay::_displayTime, &GainsItemDisplay::_delayTime, &GainsItemDisplay::_add,
               &GainsItemDisplay::_multiplier, &GainsItemDisplay::_addTextTemplate,
               &GainsItemDisplay::_multiplierTextTemplate, &GainsItemDisplay::_animator>();
}

void GainsItemDisplayController::DisplayGainItem(const engine::CellDTO& targetCell, bool multiplier, float value) {
  const std::optional<engine::SimpleVector2Int> cell = targetCell.Positon;
  if (!cell || !_needs->Machine.HasCell(*cell) || _needs->Settings.AnimationSpeed() > _speedDisableValue) return;
  SetAlpha(1);
  GainsItemDisplay& view = _needs->Displays.Spawn(GetNode());
  view.GetNode().SetPosition(_needs->Machine.GetSlotIndexPosition(*cell));
  // The view is scaled to the height of a cell: a view 100 high on a cell of 120 gets 1.2.
  const float scale = _needs->Machine.GetSlotCellYSize() / view.GetNode().Size().Y;
  view.GetNode().SetLocalScale({scale, scale, 1});

  const float now = Application::Loop().Seconds(Clock::Real);
  // The map holds the latest start reserved for each cell, and the reference writes the new one
  // back. Three calls at time 10 on an idle cell, with a distance of 0.4, start at 10, 10.4 and
  // 10.8. A cell seen for the first time begins with 0.
  float& start = _lastCellGainTime[{cell->x, cell->y}];
  start = std::max(now, start + _delayBeforeShowingTextOnSameCell);
  Show(Ref(&view), multiplier, value, start - now).Forget();
}

void GainsItemDisplayController::SetAlpha(float alpha) const { GetNode().Get<CanvasGroup>()->SetAlpha(alpha); }

Task<> GainsItemDisplayController::Show(Ref<GainsItemDisplay> view, bool multiplier, float value, float delay) {
  // This is held until the coroutine ends, so texts that still wait for their turn count as being
  // displayed too.
  const Hold showing = _isDisplayingGains.Acquire();
  co_await view->DisplayGainItem(multiplier, value, delay, _needs->Settings.AnimationSpeed());
  _needs->Displays.Despawn(*view);
}

void GainsItemDisplayController::Describe(Description<GainsItemDisplayController>& type) {
  type.Members<&GainsItemDisplayController::_speedDisableValue,
               &GainsItemDisplayController::_delayBeforeShowingTextOnSameCell>();
}

}  // namespace client
