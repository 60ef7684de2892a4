/*
 * Breaks the luck of an offer into rows and fills a window with them. GetLuckRowData groups the
 * spin's records, checks them against the bonus that belongs to the pick, and adds what skipping
 * has brought. SetFromDataProvider replaces the old rows through AddRow, where a row that stands
 * for an item also gets a click that opens its info popup. The sum comes from the caller and isn't
 * computed from the rows.
 */
#include "client/screens/picker/luck/luck_window.h"

#include <algorithm>
#include <cmath>

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/information_model.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/model/run/entity_pick.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// Rows of items don't come here, since AddRow names them after the item. The default serves the
// single row that replaces unmatched records.
Term SourceOf(LuckIncreaseType type) {
  switch (type) {
    case LuckIncreaseType::Skip:
      return {"Picker/Luck/Skipped"};
    case LuckIncreaseType::AutoSkip:
      return {"Picker/Luck/Passed By"};
    default:
      return {"Picker/Luck/Dealt"};
  }
}

// Smaller differences aren't visible in the sum.
constexpr float Nothing = 0.005f;

}  // namespace

std::vector<LuckModifierItemRowData> GetLuckRowData(const std::vector<LuckIncreaseRecord>& records,
                                                    const engine::PickerLuckData& luck) {
  std::vector<LuckModifierItemRowData> rows;
  float explained = 0;
  for (const LuckIncreaseRecord& record : records) {
    explained += record.LuckAmount;
    const auto row = std::ranges::find(rows, record, &LuckModifierItemRowData::Source);
    // A new row starts at 0 copies and is raised just like one that was found: records A, B, A
    // give A with 2 copies and B with 1.
    ++(row == rows.end() ? rows.emplace_back(LuckModifierItemRowData{record}) : *row).Copies;
  }
  // Three records of 0.1 explain 0.3. If the pick's bonus is 0.3, their rows stay; if it is 0.5,
  // they give way to one row of 0.5. If the bonus is about 0, they go without a replacement.
  if (std::abs(luck.BaseLuckBonus - explained) > Nothing) {
    rows.clear();
    if (luck.BaseLuckBonus > Nothing) rows.push_back({{LuckIncreaseType::EvolveLuck, luck.BaseLuckBonus, {}}, 1});
  }
  // Luck from skipping isn't part of the base bonus, so its rows are added after the check and
  // outlast the clearing.
  if (luck.SkipLuckBonus != 0) rows.push_back({{LuckIncreaseType::Skip, luck.SkipLuckBonus, {}}, luck.SkipCounter});
  if (luck.AutoSkipLuckBonus != 0) {
    rows.push_back({{LuckIncreaseType::AutoSkip, luck.AutoSkipLuckBonus, {}}, luck.AutoSkipCounter});
  }
  return rows;
}

void LuckModifierUI::Describe(Description<LuckModifierUI>& type) {
  type.Base<TaskWindow>()
      .Members<&LuckModifierUI::_row, &LuckModifierUI::_rowParent, &LuckModifierUI::_sum, &LuckModifierUI::_noItemsView,
               &LuckModifierUI::_hasItemsView>();
}

void LuckModifierUI::SetFromDataProvider(float luckModifier) {
  const auto rows = GetLuckRowData(_needs->Spin.LuckEventRecords, _needs->GameData.LuckBonus().Value());
  _noItemsView->SetActive(rows.empty());
  _hasItemsView->SetActive(!rows.empty());
  _sum->SetParams(FormatNumber(luckModifier, "N2"));
  // Rows of an earlier call would otherwise stay above the new ones.
  DestroyAllChildrenNow(*_rowParent);
  for (const LuckModifierItemRowData& row : rows) AddRow(row);
}

void LuckModifierUI::AddRow(const LuckModifierItemRowData& data) {
  Node& row = _row.Instantiate(*_rowParent);
  const auto write = [&row](const char* part, std::string text) {
    row.Find(part)->Get<Label>()->SetText(std::move(text));
  };
  float luck = data.Source.LuckAmount;

  if (data.Source.LuckIncreaseType == LuckIncreaseType::EntityId) {
    const IBaseEntityAsset& item = *_needs->Resources.GetEntity(data.Source.EntityId);
    // A symbol's record holds the share of one copy, so 3 copies of 0.1 show +0.3. The rows for
    // skipping carry their whole bonus already and aren't multiplied.
    if (item.EntityType() == engine::EntityType::Symbol) luck *= static_cast<float>(data.Copies);
    row.Find("image")->Get<Image>()->SetPicture(item.Sprite());
    write("name", item.Name());
    // Keeps the id and not the row's data, which is local to SetFromDataProvider and gone by the
    // time of a click. The subscription ends with the row.
    row.Get<Button>()->Clicked.Add([this, id = item.Id()] { ShowItem(id).Forget(); }).AddTo(row.UntilDestroyed());
  } else {
    write("name", SourceOf(data.Source.LuckIncreaseType)());
  }
  write("copies", Format("×{0}", data.Copies));
  write("result", Format("+{0:0.##}", luck));
}

Task<> LuckModifierUI::ShowItem(Guid id) {
  const engine::EntityMetadataReferencesDTO item{id, std::nullopt};
  const auto model = co_await _needs->Information.CreateFromAsset(item, /*showAsUnlockedAlways=*/false);
  co_await ShowEntityInfoPopup(_needs->Scenes, model);
}

}  // namespace client
