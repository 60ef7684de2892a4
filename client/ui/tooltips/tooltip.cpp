/*
 * Places a tooltip's body above a point of the screen and its arrow towards that point, and fills
 * the generic tooltip's text.
 */
#include "client/ui/tooltips/tooltip.h"

#include <algorithm>

#include "client/ui/layout/screen_rects.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void ToolTipPlacement::Describe(Description<ToolTipPlacement>& type) {
  type.Members<&ToolTipPlacement::_body, &ToolTipPlacement::_arrow, &ToolTipPlacement::_margins,
               &ToolTipPlacement::_offsetInPixels>();
}

void ToolTipPlacement::SetToolTipPosition(Vector2 screenPosition) const {
  // The sizes below depend on the content, so the layout has to be current first.
  RebuildLayout(*_body);
  const float inwards = IsOnLeftScreen(screenPosition) ? _offsetInPixels.X : -_offsetInPixels.X;
  // With a height of 100, a pivot of 0.5, an arrow of 20 and an offset of 10, this is 50 + 20 + 10
  // = 80.
  const float lift = _body->Size().Y * _body->Pivot().Y + _arrow->Size().Y + _offsetInPixels.Y;
  PlaceInside(*_body, screenPosition + Vector2{inwards, lift}, GetNode(), _margins);

  // Keeps the arrow away from the round corners of the body.
  const float reach = std::max(_body->Size().X / 2 - _arrow->Size().X, 0.0f);
  // Has to follow `PlaceInside`, which may have shifted the body: the arrow makes up for the
  // difference, within `reach`.
  _arrow->SetAnchoredPosition(
      {std::clamp(screenPosition.X - _body->Position().X, -reach, reach), _arrow->AnchoredPosition().Y});
}

void GenericToolTipView::Describe(Description<GenericToolTipView>& type) {
  type.Members<&GenericToolTipView::_descriptionText>();
}

void GenericToolTipView::HandleDataInternal() { _descriptionText->SetText(GetModel().TooltipText); }

void TapAwayNotice::Describe(Description<TapAwayNotice>& type) {
  type.Tagged(Operation::Of<&TapAwayNotice::Show>()).Tagged(Operation::Of<&TapAwayNotice::Hide>());
}

}  // namespace client
