#include "client/screens/equipment/upgrade_all.h"

#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/fact_list.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "engine/config/entities/relic_metadata.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using platform::Operation;
using platform::Task;

namespace {
constexpr Term HasGrown{"Items/Has Grown"};
constexpr Term ForFlorins{"Items/Upgrade All"};
constexpr Term ForFree{"Items/Upgrade All Free"};
}  // namespace

void UpgradeAll::Describe(platform::Description<UpgradeAll>& type) {
  type.Members<&UpgradeAll::_button, &UpgradeAll::_offer, &UpgradeAll::_which, &UpgradeAll::_order, &UpgradeAll::_fader,
               &UpgradeAll::_facts>()
      .Tagged(Operation::Of<&UpgradeAll::OnClicked>())
      .Tagged(Operation::Of<&UpgradeAll::Close>());
}

void UpgradeAll::Start() {
  platform::MergeWithoutReturnValue(_due->Changed(), _heroes->NullableVisualSelectedHero())
      .Subscribe([this] { ShowButton(); })
      .AddTo(UntilDestroyed());
}

std::string UpgradeAll::PictureOf(const EquipmentAsset& relic) const {
  return _parser->ParseDescription("<#" + relic.NonLocalizedName() + ">");
}

void UpgradeAll::ShowButton() {
  const DueUpgrades::Plan plan = _due->PlanAll(_heroes->NullableVisualSelectedHero().Value());
  _button->SetActive(!plan.Levels.empty());
  _offer->ReplaceTemplate((plan.Florins > 0 ? ForFlorins : ForFree)());
  _offer->SetParams(plan.Levels.size(), plan.Florins);
  std::string which;
  for (const auto& [relic, levels] : plan.Levels) which += PictureOf(relic->Asset);
  _which->SetText(which);
  _order->SetActive(plan.IsShort);
}

Task<> UpgradeAll::LevelUpAll() {
  if (std::exchange(_isUpgrading, true)) co_return;
  const platform::Hold upgrading([this] { _isUpgrading = false; });
  std::vector<Fact> grown;
  for (const auto& [due, levels] : _due->PlanAll(_heroes->NullableVisualSelectedHero().Value()).Levels) {
    const EquipmentAsset& relic = due->Asset;
    std::int32_t risen = 0;
    while (risen < levels && co_await _due->LevelUp(due)) ++risen;
    if (risen == 0) break;
    const std::int32_t before = due->EquipmentLevelIndex();  // each level is a new instance: this one stays
    const std::string changes =
        relic.GetChangedInfo(relic.Data().GetRelicParameters(before), relic.Data().GetRelicParameters(before + risen));
    grown.push_back({.Picture = PictureOf(relic), .Text = HasGrown(relic.Name(), _parser->ParseDescription(changes))});
  }
  if (grown.empty() || IsDestroyed()) co_return;
  _facts->Show(grown);
  co_await _fader->DisplayAsync(/*isForced=*/false, /*forceRefresh=*/true);
}

void UpgradeAll::Close() { RollUp(*_fader).Forget(); }

}  // namespace client
