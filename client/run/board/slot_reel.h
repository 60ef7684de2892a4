// One column of the board: a strip behind a window. At rest the window shows the reel's cells. Below them the strip has
// several copies of the column. A spin first moves the strip to the last copy, which shows the former symbols, and then
// lets it run back to the cells.
#pragma once

#include <vector>

#include "platform/async/main_loop.h"
#include "platform/motion/ease.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class LayoutElement;
class Mask;
}  // namespace platform

namespace client {

class FakeSlotReelItem;
class SlotItem;
class SlotReelItem;

class SlotReel final : public platform::Component {
 public:
  // The reel's background goes into a node beneath all reels, because it would otherwise cover effects of neighbouring
  // reels. If `animationTime` isn't 0, the reel widens to its full size.
  platform::Task<> Init(int x, int itemCount, float animationTime, platform::Node& reelItemViewContainer);
  // Adds cells at the lower end. A reel can't shrink.
  platform::Task<> ModifySize(int itemCount, float animationTime);

  const std::vector<platform::Weak<SlotReelItem>>& Slots() const { return _slots; }
  // Throws if there is no such cell.
  SlotReelItem& GetSlotByIndex(int index) const;
  std::vector<platform::Ptr<SlotItem>> GetDisplayedItems() const;

  // Turns the reel to its new symbols, in game time. The ease may go beyond the end and come back.
  platform::Task<> Animate(float spinTime, platform::TweenEase ease);

  static void Describe(platform::Description<SlotReel>& type);

 private:
  void OnEnable() override;
  void OnDestroy() override;
  void AddCells(int itemCount);
  void PlaceCells(float visibleRows) const;
  void FitCells();
  void SetShareOfWidth(float share) const;
  void ShowFakeItems() const;
  void Scroll(float windows) const;

  platform::Weak<platform::Mask> _window;
  platform::Weak<platform::Node> _pivot;
  platform::Weak<platform::Node> _container;
  platform::Weak<platform::Node> _fakeContainer;
  platform::Weak<platform::LayoutElement> _animativeLayoutElement;
  platform::Template<SlotReelItem> _slotTemplate;
  platform::Template<FakeSlotReelItem> _fakeTemplate;
  platform::Template<platform::LayoutElement> _paperTemplate;
  int _fakeItems = 3;  // copies of the column

  int _x = 0;
  std::vector<platform::Weak<SlotReelItem>> _slots;
  std::vector<platform::Weak<FakeSlotReelItem>> _fakeSlots;  // ordered from the top
  platform::Weak<platform::LayoutElement> _paper;
  platform::FrameStep _fitting;
};

}  // namespace client
