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
#include "platform/scene/component_type.h"

namespace client {

using platform::Operation;
using platform::Task;

namespace {
constexpr Term WhatItDoes{"Items/What It Does"};
}

void UpgradeAll::Describe(platform::Description<UpgradeAll>& type) {
  type.Members<&UpgradeAll::_button, &UpgradeAll::_offer, &UpgradeAll::_fader, &UpgradeAll::_facts>()
      .Tagged(Operation::Of<&UpgradeAll::OnClicked>())
      .Tagged(Operation::Of<&UpgradeAll::Close>());
}

void UpgradeAll::Start() {
  platform::MergeWithoutReturnValue(_due->Changed(), _page->NullableVisualSelectedHero())
      .Subscribe([this] { ShowButton(); })
      .AddTo(UntilDestroyed());
}

void UpgradeAll::ShowButton() {
  const std::vector<DueUpgrades::Relic> due = Due();
  std::int64_t florins = 0;
  for (const DueUpgrades::Relic& relic : due) florins += relic->LevelUpCost()->SoftCurrencyCost;
  _button->SetActive(due.size() > 1);
  _offer->SetParams(due.size(), florins);
}

std::vector<DueUpgrades::Relic> UpgradeAll::Due() const {
  return _due->NowOn(_page->NullableVisualSelectedHero().Value());
}

Task<> UpgradeAll::LevelUpAll() {
  if (std::exchange(_isUpgrading, true)) co_return;
  const platform::Hold upgrading([this] { _isUpgrading = false; });
  std::vector<Fact> grown;
  for (const DueUpgrades::Relic& due : Due()) {
    const EquipmentAsset& relic = due->Asset;
    const std::string effect = _parser->GetItemDescription(relic.Id(), false, /*showRelicUpgradeNumbers=*/true);
    if (!co_await _due->LevelUp(due)) break;
    grown.push_back({.Picture = _parser->ParseDescription("<#" + relic.NonLocalizedName() + ">"),
                     .Text = WhatItDoes(relic.Name(), effect)});
  }
  if (grown.empty() || IsDestroyed()) co_return;
  _facts->Show(grown);
  co_await _fader->DisplayAsync(/*isForced=*/false, /*forceRefresh=*/true);
}

void UpgradeAll::Close() { RollUp(*_fader).Forget(); }

}  // namespace client
