#include "client/screens/equipment/upgrade_all.h"

#include <ranges>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/fact_list.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/windows/rolling_popup.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::Operation;
using platform::Task;

namespace {
constexpr Term WhatItDoes{"Items/What It Does"};
}

void UpgradeAll::Describe(platform::Description<UpgradeAll>& type) {
  type.Members<&UpgradeAll::_button, &UpgradeAll::_fader, &UpgradeAll::_facts>()
      .Tagged(Operation::Of<&UpgradeAll::OnClicked>())
      .Tagged(Operation::Of<&UpgradeAll::Close>());
}

void UpgradeAll::Start() {
  platform::MergeWithoutReturnValue(_due->ByPage(), _page->NullableVisualSelectedHero())
      .Subscribe([this] { _button->SetActive(Due().size() > 1); })
      .AddTo(UntilDestroyed());
}

std::vector<DueUpgrades::Relic> UpgradeAll::Due() const {
  return _due->NowOn(_page->NullableVisualSelectedHero().Value());
}

Task<> UpgradeAll::LevelUpAll() {
  if (std::exchange(_isUpgrading, true)) co_return;
  const platform::Hold upgrading([this] { _isUpgrading = false; });
  platform::OrderedMap<platform::Guid, Fact> grown;  // in the words of each one's last step
  for (auto due = Due(); !due.empty(); due = Due()) {
    const EquipmentAsset& relic = due.front()->Asset;
    const std::string effect = _parser->GetItemDescription(relic.Id(), false, /*showRelicUpgradeNumbers=*/true);
    if (!co_await _due->LevelUp(due.front())) break;
    grown.Set(relic.Id(), {.Picture = _parser->ParseDescription("<#" + relic.NonLocalizedName() + ">"),
                           .Text = WhatItDoes(relic.Name(), effect)});
  }
  if (grown.IsEmpty() || IsDestroyed()) co_return;
  const auto facts = std::views::values(grown);
  _facts->Show({facts.begin(), facts.end()});
  co_await _fader->DisplayAsync(/*isForced=*/false, /*forceRefresh=*/true);
}

void UpgradeAll::Close() { RollUp(*_fader).Forget(); }

}  // namespace client
