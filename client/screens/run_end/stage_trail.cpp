#include "client/screens/run_end/stage_trail.h"

#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void StageTrail::Describe(Description<StageTrail>& type) {
  type.Members<&StageTrail::_pad, &StageTrail::_pads, &StageTrail::_hero, &StageTrail::_alphaAhead>();
}

void StageTrail::Show(std::int32_t stages, std::int32_t reached, const std::string& hero) {
  _hero->SetPicture(hero);
  for (std::int32_t stage = 0; stage < stages; ++stage) {
    Node& pad = _pad.Instantiate(*_pads);
    pad.Find("leaf")->Get<CanvasGroup>()->SetAlpha(stage > reached ? _alphaAhead : 1);
    if (stage == reached) _hero->GetNode().SetParent(pad);
  }
}

}  // namespace client
