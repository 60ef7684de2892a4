/*
 * Offers to level up all due relics at once, and lets the player choose among them. `ShowChoices`
 * rebuilds the row of relics when the due upgrades or the shown hero change, while `Toggle` alters
 * only the wishes and lets `ShowPlan` refresh the price and the dimming. Both the preview and
 * `LevelUpAll` take their plan from `Plan`, so the tap buys what was shown. Afterwards the relics
 * that have grown are listed in a window that fades in.
 */
#include "client/screens/equipment/upgrade_all.h"

#include <algorithm>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/fact_list.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/config/entities/relic_metadata.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using platform::Operation;
using platform::Task;

namespace {
constexpr Term HasGrown{"Items/Has Grown"};
constexpr Term ForFlorins{"Items/Upgrade All"};
constexpr Term ForFree{"Items/Upgrade All Free"};
constexpr std::size_t MostChoices = 15;
constexpr float RoomForChoices = 9.5f;
}  // namespace

void UpgradeAll::Describe(platform::Description<UpgradeAll>& type) {
  type.Members<&UpgradeAll::_panel, &UpgradeAll::_offer, &UpgradeAll::_hint, &UpgradeAll::_choices,
               &UpgradeAll::_choice, &UpgradeAll::_fader, &UpgradeAll::_facts>()
      .Tagged(Operation::Of<&UpgradeAll::OnClicked>())
      .Tagged(Operation::Of<&UpgradeAll::Close>());
}

void UpgradeAll::Start() {
  platform::MergeWithoutReturnValue(_due->Changed(), _heroes->NullableVisualSelectedHero())
      .Subscribe([this] { ShowChoices(); })
      .AddTo(UntilDestroyed());
}

DueUpgrades::Plan UpgradeAll::Plan() const {
  return _due->PlanAll(_heroes->NullableVisualSelectedHero().Value(), _wishes);
}

void UpgradeAll::ShowChoices() {
  if (Plan().Levels.empty()) _wishes = {};  // who was left out is all that is left
  // Planned without the wishes, so relics left out by the player keep their place in the row and
  // can be tapped back in.
  const DueUpgrades::Plan plan = _due->PlanAll(_heroes->NullableVisualSelectedHero().Value());
  _panel->SetActive(!plan.Levels.empty());
  DestroyAllChildrenNow(*_choices);
  _shown.clear();
  const auto show = [this](const EquipmentAsset& relic) {
    if (_shown.size() == MostChoices) return;
    platform::Button& choice = _choice.Instantiate(*_choices);
    choice.GetNode().SetName("Choice: " + relic.NonLocalizedName());
    choice.GetNode().Find("icon")->Get<platform::Image>()->SetPicture(relic.Sprite());
    choice.Clicked.Add([this, id = relic.Id()] { Toggle(id); }).AddTo(choice.UntilDestroyed());
    _shown.emplace_back(relic.Id(), choice.GetNode().Get<platform::CanvasGroup>());
  };
  // Planned relics come before those left out, so the limit of `MostChoices` cuts the latter
  // first.
  for (const auto& [relic, levels] : plan.Levels) show(relic->Asset);
  for (const auto& relic : plan.LeftOut) show(relic->Asset);
  // A single relic cannot be left out, so there is nothing to hint at.
  _hint->SetActive(_shown.size() > 1);
  // Shrinks the row from ten choices on: nine keep the scale 1, ten get 0.95 and fifteen about
  // 0.63.
  const float scale = std::min(1.0f, RoomForChoices / static_cast<float>(_shown.size()));
  _choices->SetLocalScale({scale, scale, 1});
  ShowPlan();
}

void UpgradeAll::ShowPlan() {
  const DueUpgrades::Plan plan = Plan();
  _offer->ReplaceTemplate((plan.Florins > 0 ? ForFlorins : ForFree)());
  _offer->SetParams(plan.Levels.size(), plan.Florins);
  for (const auto& [id, choice] : _shown) {
    const auto isIt = [&id](const auto& due) { return due.first->Asset.Id() == id; };
    // Relics outside the current plan are dimmed, whether the player left them out or the plan
    // did.
    choice->SetAlpha(std::ranges::any_of(plan.Levels, isIt) ? 1 : 0.35f);
  }
}

void UpgradeAll::Toggle(const platform::Guid& relic) {
  const DueUpgrades::Plan plan = Plan();
  const auto isIt = [&relic](const auto& due) { return due.first->Asset.Id() == relic; };
  const bool wasIn = std::ranges::any_of(plan.Levels, isIt);
  // The last relic stays in, or the offer would be for nothing.
  if (wasIn && plan.Levels.size() == 1) return;
  // Removed from both lists first, so an id stands in at most one of them, and once.
  std::erase(_wishes.First, relic);
  std::erase(_wishes.Without, relic);
  if (wasIn) {
    _wishes.Without.push_back(relic);
  } else {
    // The latest tap goes to the front: tapping A and then B back in gives B, A.
    _wishes.First.insert(_wishes.First.begin(), relic);
  }
  ShowPlan();
}

Task<> UpgradeAll::LevelUpAll() {
  // Sets the flag and reads its old value in one step, so a second tap during the awaits ends
  // here.
  if (std::exchange(_isUpgrading, true)) co_return;
  // Created after the check, so that a refused second call does not clear the flag of the first.
  // It clears the flag on each later way out.
  const platform::Hold upgrading([this] { _isUpgrading = false; });
  std::vector<Fact> grown;
  // The plan is made once, so taps on the choices during the awaits do not change this round.
  for (const auto& [due, levels] : Plan().Levels) {
    const EquipmentAsset& relic = due->Asset;
    std::int32_t risen = 0;
    while (risen < levels && co_await _due->LevelUp(due)) ++risen;
    // Ends the round at the first relic that gains no level. One that gains 2 of 3 is still
    // reported, and the round goes on.
    if (risen == 0) break;
    const std::int32_t before = due->EquipmentLevelIndex();  // each level is a new instance: this one stays
    // Compares the level before with the one reached, so from index 4 with 2 gained it sets 4
    // against 6.
    const std::string changes =
        relic.GetChangedInfo(relic.Data().GetRelicParameters(before), relic.Data().GetRelicParameters(before + risen));
    grown.push_back({.Picture = _parser->ParseDescription("<#" + relic.NonLocalizedName() + ">"),
                     .Text = HasGrown(relic.Name(), _parser->ParseDescription(changes))});
  }
  // The component may have been destroyed during the awaits, and then its window must not be
  // touched.
  if (grown.empty() || IsDestroyed()) co_return;
  _facts->Show(grown);
  co_await _fader->DisplayAsync(/*isForced=*/false, /*forceRefresh=*/true);
}

void UpgradeAll::Close() { RollUp(*_fader).Forget(); }

}  // namespace client
