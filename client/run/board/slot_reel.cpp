#include "client/run/board/slot_reel.h"

#include "client/run/board/reel_items.h"
#include "client/run/items/slot_item.h"
#include "client/utils/time/game_time.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

namespace {

// Places a cell in its parent, which has room for so many rows. Rows are counted from the top.
void PlaceInRow(Node& cell, int row, float rows) {
  cell.SetAnchors({0, 1 - static_cast<float>(row + 1) / rows}, {1, 1 - static_cast<float>(row) / rows});
}

}  // namespace

Task<> SlotReel::Init(int x, int itemCount, float animationTime, Node& reelItemViewContainer) {
  _x = x;
  _paper = _paperTemplate.Instantiate(reelItemViewContainer);
  AddCells(itemCount);
  PlaceCells(static_cast<float>(itemCount));
  if (!(animationTime > 0)) co_return;
  SetShareOfWidth(0);
  co_await TweenValue(0.0f, 1.0f, animationTime, [this](float share) { SetShareOfWidth(share); })
      .SetEase(Ease::InOutCubic)
      .SetTarget(*this);
}

Task<> SlotReel::ModifySize(int itemCount, float animationTime) {
  const int oldCount = static_cast<int>(_slots.size());
  if (itemCount <= oldCount)
    co_return Log::Error(Format("Unable to resize SlotReel from {0} to {1}", oldCount, itemCount));
  AddCells(itemCount);
  PlaceCells(static_cast<float>(oldCount));
  _window->SetEnabled(true);
  co_await TweenValue<float>(oldCount, itemCount, animationTime, [this](float rows) { PlaceCells(rows); })
      .SetEase(Ease::InOutCubic)
      .SetTarget(*this);
  if (_window) _window->SetEnabled(false);
}

SlotReelItem& SlotReel::GetSlotByIndex(int index) const { return *_slots.at(index); }

std::vector<Ptr<SlotItem>> SlotReel::GetDisplayedItems() const {
  std::vector<Ptr<SlotItem>> items;
  for (const Weak<SlotReelItem>& slot : _slots) {
    if (slot->Item()) items.push_back(slot->Item());
  }
  return items;
}

Task<> SlotReel::Animate(float spinTime, TweenEase ease) {
  ShowFakeItems();
  FitCells();  // so that they have the right size in this frame already
  _window->SetEnabled(true);
  const auto copies = static_cast<float>(_fakeItems);
  Scroll(copies);
  co_await TweenValue(copies, 0.0f, GameTime::GetTimeInGameTimeScale(spinTime), [this](float left) { Scroll(left); })
      .SetEase(ease)
      .SetTarget(*this);
  if (IsDestroyed()) co_return;
  _fakeContainer->SetActive(false);
  _window->SetEnabled(false);
}

// Fits the cells after each frame's layout, because any layout may change the reel's size.
void SlotReel::OnEnable() {
  _fitting = Application::Loop().EveryFrame(FramePhase::EndOfFrame, [this] { FitCells(); });
}

void SlotReel::OnDestroy() {
  _fitting = {};
  if (_paper) _paper->GetNode().Destroy();
}

void SlotReel::AddCells(int itemCount) {
  for (int y = static_cast<int>(_slots.size()); y < itemCount; ++y) {
    SlotReelItem& slot = _slotTemplate.Instantiate(*_container);
    slot.Init({_x, y});
    slot.BindItem(nullptr);
    _slots.emplace_back(slot);
  }
  while (std::ssize(_fakeSlots) < itemCount * _fakeItems) {
    _fakeSlots.emplace_back(_fakeTemplate.Instantiate(*_fakeContainer));
  }
  for (int index = 0; index < std::ssize(_fakeSlots); ++index) {
    _fakeSlots[index]->Init({_x, index % itemCount});
    PlaceInRow(_fakeSlots[index]->GetNode(), itemCount + index, static_cast<float>(itemCount));
  }
}

void SlotReel::PlaceCells(float visibleRows) const {
  for (const Weak<SlotReelItem>& slot : _slots) PlaceInRow(slot->GetNode(), slot->Coordinate().y, visibleRows);
}

void SlotReel::FitCells() {
  for (const Weak<SlotReelItem>& slot : _slots) slot->FitContainer();
  if (!_fakeContainer->IsActive()) return;
  for (const Weak<FakeSlotReelItem>& fake : _fakeSlots) fake->FitContainer();
}

void SlotReel::SetShareOfWidth(float share) const {
  _animativeLayoutElement->SetFlexibleWidth(share);
  _paper->SetFlexibleWidth(share);
}

void SlotReel::ShowFakeItems() const {
  const std::size_t rows = _slots.size(), lastCopy = _fakeSlots.size() - rows;
  for (std::size_t index = 0; index < lastCopy; ++index) {
    // The copies are filled in reverse order. Otherwise the player would see the same column pass again and again.
    const Ptr<SlotItem> item = _slots[(lastCopy - index + index / rows) % rows]->Item();
    _fakeSlots[index]->ShowRushing(item ? item->Icon().PictureName() : "");
  }
  for (std::size_t y = 0; y < rows; ++y) {
    _fakeSlots[lastCopy + y]->Show(_slots[y]->TakeLastPicture());
  }
  _fakeContainer->SetActive(true);
}

void SlotReel::Scroll(float windows) const { _pivot->SetAnchoredPosition({0, windows * _pivot->Size().Y}); }

void SlotReel::Describe(Description<SlotReel>& type) {
  type.Members<&SlotReel::_window, &SlotReel::_pivot, &SlotReel::_container, &SlotReel::_fakeContainer,
               &SlotReel::_animativeLayoutElement, &SlotReel::_slotTemplate, &SlotReel::_fakeTemplate,
               &SlotReel::_paperTemplate, &SlotReel::_fakeItems>();
}

}  // namespace client
