// One column of the board: a strip behind a window. At rest its cells fill the window. Below them hang several copies
// of the column, so a spin lifts the strip to the last copy, which shows what was there before, and lets it run down.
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
  // Its paper goes into a row that lies beneath all reels, so that no effect is covered by a neighbour's. With time to
  // do so, it widens into place.
  platform::Task<> Init(int x, int itemCount, float animationTime, platform::Node& reelItemViewContainer);
  // New cells come up from below. It can only grow.
  platform::Task<> ModifySize(int itemCount, float animationTime);

  const std::vector<platform::Weak<SlotReelItem>>& Slots() const { return _slots; }
  // Throws for one that it doesn't have.
  SlotReelItem& GetSlotByIndex(int index) const;
  std::vector<platform::Ptr<SlotItem>> GetDisplayedItems() const;

  // To what its cells hold, in game time. The ease may swing beyond its ends.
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
  std::vector<platform::Weak<FakeSlotReelItem>> _fakeSlots;  // from the top
  platform::Weak<platform::LayoutElement> _paper;
  platform::FrameStep _fitting;
};

}  // namespace client
