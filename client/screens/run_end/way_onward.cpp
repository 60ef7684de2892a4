#include "client/screens/run_end/way_onward.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/run/panels/world_scenery.h"
#include "client/screens/run_end/run_ended_model.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"

namespace client {

void WayOnward::Describe(platform::Description<WayOnward>& type) {
  type.Members<&WayOnward::_nextWorld, &WayOnward::_scenery, &WayOnward::_nextWorldText, &WayOnward::_newSatchel,
               &WayOnward::_farewellText, &WayOnward::_nextHeroText>();
}

void WayOnward::Show(const RunEndedModel& run) const {
  _nextWorld->SetActive(static_cast<bool>(run.NextWorld));
  _newSatchel->SetActive(run.NextWorld && !run.IsInTutorial);  // which has words of its own for it
  if (run.NextWorld) {
    _scenery->Show(*run.NextWorld);
    _nextWorldText->SetParams(run.WorldIndex + 2, run.NextWorld->Name());
  }
  _farewellText->GetNode().SetActive(run.IsFarewell());
  _farewellText->SetParams(run.HeroName);
  const auto nextHero = run.NextHero();
  _nextHeroText->GetNode().SetActive(static_cast<bool>(nextHero));
  if (nextHero) _nextHeroText->SetParams(nextHero->HeroAsset.Name());
}

}  // namespace client
