/*
 * Turns the record of one cell into rows of pictures and words. SlotHistoryRowModel::Of flattens
 * the steps and the totals into a list, the container instantiates a row for each model, and the
 * row chooses its words by the type of the step. Pictures are looked up by id in the current run
 * at the moment a row is filled. The container owns the rows and the cancellation of its scroll,
 * and it resets both before each new list and when it is disabled.
 */
#include "client/ui/history/slot_history.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/scroll/scroll_utils.h"
#include "client/ui/text/terms/term.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/model/board/cell_dto.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using RowType = engine::CellHistoryRow::RowType;

namespace {

// If there is no run, or no entity for the id, the whole icon node is hidden. SetData relies on
// this when it passes EmptyId for a row without a target.
void ShowPictureOf(engine::InstanceId id, Image& icon) {
  const Ptr<SpinContext> run = SpinContext::Current();
  // Destroyed entities are included, because the target of a Destroy step would otherwise have no
  // picture.
  const Ref<const BaseEntityInstance> entity = run ? run->GetEntity(id, /*withDestroyed=*/true) : nullptr;
  icon.GetNode().SetActive(static_cast<bool>(entity));
  if (entity) icon.SetPicture(entity->BaseAsset.Sprite());
}

}  // namespace

std::vector<SlotHistoryRowModel> SlotHistoryRowModel::Of(const engine::CellDTO& cell,
                                                         std::optional<std::int32_t> spinAmountUsed) {
  std::vector<SlotHistoryRowModel> rows;
  if (cell.History) {
    const auto& steps = cell.History->History();
    // Counts the BaseWorth steps only. From two on, the cell held several symbols, and multipliers
    // and adders have to show which one they changed.
    const bool sawSeveral = std::ranges::count(steps, RowType::BaseWorth, &engine::HistoryRowDTO::Type) > 1;
    for (const engine::HistoryRowDTO& step : steps) {
      // Copying symbols have a ×0 row in their history, but are still paid.
      const bool lifts = step.Type == RowType::Multiplier && step.Value == 0 && cell.Gains.Multipliers > 0;
      rows.push_back({.HistoryRowDto = step, .SawSeveral = sawSeveral, .LiftsFactors = lifts});
    }
  }
  // Without an amount the stake is 1, which adds no row and leaves the sum as it is. With a result
  // of 30 and a stake of 5 there is a row for the 5, and the sum is 150.
  const std::int32_t stake = spinAmountUsed.value_or(1);
  rows.push_back({{.Type = RowType::GeneratedCoins, .Value = static_cast<float>(cell.Gains.BaseValue)}});
  rows.push_back({{.Type = RowType::MultiplierSum, .Value = cell.Gains.Multipliers}});
  // The type stays at its default here, so SetData has to test IsSpinAmount before it looks at the
  // type.
  if (stake > 1) rows.push_back({{.Value = static_cast<float>(stake)}, /*IsSpinAmount=*/true});
  rows.push_back({{.Type = RowType::Sum, .Value = static_cast<float>(cell.Gains.CalculatedResult * stake)}});
  return rows;
}

void SlotHistoryRow::SetData(const SlotHistoryRowModel& model) const {
  const engine::HistoryRowDTO& row = model.HistoryRowDto;
  ShowActor(row);
  // If actor and target are the same, a second picture would only repeat the first, so the row
  // says "Ends" and shows no target.
  const bool endsItself = row.Type == RowType::Destroy && row.Actor == row.Target;
  const bool hasTarget = row.Type == RowType::Destroy || row.Type == RowType::Spawn ||
                         (model.SawSeveral && (row.Type == RowType::Multiplier || row.Type == RowType::Adder));
  ShowPictureOf(hasTarget && !endsItself ? row.Target : engine::InstanceId::EmptyId, *_targetSymbol);
  _sumView->SetActive(row.Type == RowType::Sum);

  const std::string coins = FormatNumber(row.Value, "N0"), factor = Format("X{0:N2}", row.Value);
  if (model.IsSpinAmount) return ShowWords("Stake", factor);
  switch (row.Type) {
    case RowType::BaseWorth:
      return ShowWords("Worth", coins);
    case RowType::Multiplier:
      return model.LiftsFactors ? ShowWords("Lifts Factors", {}) : ShowWords("Multiplies", factor);
    case RowType::Adder:
      // A negative number brings its own sign, so only the others get one: 3 becomes +3, and -3
      // stays as it is.
      return ShowWords("Adds", row.Value < 0 ? coins : "+" + coins);
    case RowType::Destroy:
      return ShowWords(endsItself ? "Ends" : "Destroys", {});
    case RowType::Spawn:
      return ShowWords("Creates", {});
    case RowType::GeneratedCoins:
      return ShowWords("Coins", coins);
    case RowType::MultiplierSum:
      return ShowWords("Multiplier", factor);
    case RowType::Sum:
      return ShowWords("Paid", coins + "<sprite name=coin>");
  }
}

void SlotHistoryRow::ShowActor(const engine::HistoryRowDTO& row) const {
  ShowPictureOf(row.Actor, *_actorSymbol);
  // The badge with the number appears from two actors on.
  _actorsCountContainer->SetActive(row.NumActors > 1);
  _actorsCountText->SetText(std::to_string(row.NumActors));
}

void SlotHistoryRow::ShowWords(const std::string& term, std::string trailingText) const {
  // SetData passes only the last part of the key: "Adds" is looked up as History/Adds.
  _words->SetText(Term{"History/" + term}());
  _trailingText->SetText(std::move(trailingText));
}

void SlotHistoryRow::Describe(Description<SlotHistoryRow>& type) {
  type.Members<&SlotHistoryRow::_actorSymbol, &SlotHistoryRow::_actorsCountContainer, &SlotHistoryRow::_actorsCountText,
               &SlotHistoryRow::_targetSymbol, &SlotHistoryRow::_words, &SlotHistoryRow::_trailingText,
               &SlotHistoryRow::_sumView>();
}

void SlotHistoryContainer::Set(const engine::CellDTO& cellDto, std::optional<std::int32_t> spinAmountUsed) {
  // A second call replaces the old rows, and it also stops a scroll that is still on its way to
  // one of them.
  Clear();
  GetNode().SetActive(true);
  for (const SlotHistoryRowModel& model : SlotHistoryRowModel::Of(cellDto, spinAmountUsed)) {
    const auto& row = _currentRows.emplace_back(_row.Instantiate(*_rowsContainer));
    row->SetData(model);
  }
  if (_histroyScrollRect) IgnoreCancellation(ScrollToBottom(_scrolling.Token())).Forget();
}

void SlotHistoryContainer::Clear() {
  // Leaves a fresh source for the next Set. The scroll is cancelled before the rows go, because it
  // holds on to the last row.
  std::exchange(_scrolling, {}).Cancel();
  // The references are weak, so a row that was already destroyed elsewhere is skipped.
  for (const Weak<SlotHistoryRow>& row : std::exchange(_currentRows, {})) {
    if (row) row->GetNode().Destroy();
  }
}

Task<> SlotHistoryContainer::ScrollToBottom(CancellationToken token) {
  _rowsContainer->SetAnchoredPosition({});
  co_await DelaySeconds(_startingDelay, token);
  // back() needs a list that isn't empty: Of always adds at least three rows, and Clear cancels
  // the token before it removes them.
  if (!IsDestroyed()) co_await ScrollTo(*_histroyScrollRect, _scrollSpeed, _currentRows.back()->GetNode(), token);
}

void SlotHistoryContainer::Describe(Description<SlotHistoryContainer>& type) {
  type.Members<&SlotHistoryContainer::_rowsContainer, &SlotHistoryContainer::_row,
               &SlotHistoryContainer::_histroyScrollRect, &SlotHistoryContainer::_scrollSpeed,
               &SlotHistoryContainer::_startingDelay>()
      .Tagged(Optional{"_histroyScrollRect"});
}

}  // namespace client
