// Explains a cell's value in the last spin: one row for each step, and then the sums. `use: history/cell_history`.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/model/board/cell_history.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace engine {
struct CellDTO;
}

namespace platform {
class Image;
class Label;
class ScrollView;
}  // namespace platform

namespace client {

struct SlotHistoryRowModel {
  engine::HistoryRowDTO HistoryRowDto;
  bool IsSpinAmount = false;  // the row is the stake, whatever its type is
  bool SawSeveral = false;    // the cell had several symbols, so each row has to show its own
  bool LiftsFactors = false;  // removes the multipliers of earlier rows

  static std::vector<SlotHistoryRowModel> Of(const engine::CellDTO& cell, std::optional<std::int32_t> spinAmountUsed);
};

class SlotHistoryRow final : public platform::Component {
 public:
  // The row's symbols may have been destroyed. They are looked up in the open run.
  void SetData(const SlotHistoryRowModel& model) const;

  static void Describe(platform::Description<SlotHistoryRow>& type);

 private:
  void ShowActor(const engine::HistoryRowDTO& row) const;
  void ShowWords(const std::string& term, std::string trailingText) const;

  platform::Weak<platform::Image> _actorSymbol;
  platform::Weak<platform::Node> _actorsCountContainer;
  platform::Weak<platform::Label> _actorsCountText;
  platform::Weak<platform::Image> _targetSymbol;
  platform::Weak<platform::Label> _words;
  platform::Weak<platform::Label> _trailingText;
  platform::Weak<platform::Node> _sumView;
};

class SlotHistoryContainer final : public platform::Component {
 public:
  // Shows the list, and scrolls down to its sum after a moment.
  void Set(const engine::CellDTO& cellDto, std::optional<std::int32_t> spinAmountUsed);
  void Clear();

  static void Describe(platform::Description<SlotHistoryContainer>& type);

 private:
  void OnDisable() override { Clear(); }
  platform::Task<> ScrollToBottom(platform::CancellationToken token);

  platform::Weak<platform::Node> _rowsContainer;
  platform::Template<SlotHistoryRow> _row;
  platform::Weak<platform::ScrollView> _histroyScrollRect;
  float _scrollSpeed = 0.2f;  // seconds
  float _startingDelay = 0.2f;

  std::vector<platform::Weak<SlotHistoryRow>> _currentRows;
  platform::CancellationSource _scrolling;
};

}  // namespace client
