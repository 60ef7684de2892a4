// The parts of a reel: cells, which hold the views of symbols, and below them copies of the symbols' pictures, which
// rush past while the reel turns.
#pragma once

#include <string>

#include "engine/model/primitives/vector2.h"
#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class IBoardInformation;
class SlotItem;

struct ReelPicture {
  std::string Name;  // empty for an empty cell
  std::string Tint;
};

class SlotReelItemBase : public platform::Component {
 public:
  engine::SimpleVector2Int Coordinate() const { return _coordinate; }
  void Init(engine::SimpleVector2Int coordinate);
  // Scales the container to the present size of the cell.
  void FitContainer() const;
  // Always has the size for which items are authored. FitContainer scales it to the cell.
  platform::Node& Container() const { return *_container; }

  static void Describe(platform::Description<SlotReelItemBase>& type);

 protected:
  platform::Weak<platform::Node> _emptyDisplay;

 private:
  platform::Weak<platform::Node> _container;
  platform::Weak<platform::Node> _checker;  // a darker ground, shown on every other cell
  engine::SimpleVector2Int _coordinate;
};

class SlotReelItem final : public SlotReelItemBase, public platform::IPointerHandler {
 public:
  struct Needs {
    platform::Ptr<IBoardInformation> BoardInformation;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Ptr<SlotItem> Item() const { return _item; }
  // The cell lets go of the item when it is destroyed or returns to its pool.
  void BindItem(platform::Ptr<SlotItem> item);
  // The picture that the cell showed before the spin removed all views.
  ReelPicture TakeLastPicture();

  static void Describe(platform::Description<SlotReelItem>& type);

 private:
  void OnPointerClick(const platform::PointerEvent&) override;
  void OnDestroy() override { _untilRebound.Dispose(); }

  platform::Late<Needs> _needs;
  platform::Weak<SlotItem> _item;
  ReelPicture _lastPicture;
  platform::DisposalList _untilRebound;
};

class FakeSlotReelItem final : public SlotReelItemBase {
 public:
  void Show(const ReelPicture& picture);
  void ShowRushing(const std::string& picture) { Show({picture, _blurTint}); }

  static void Describe(platform::Description<FakeSlotReelItem>& type);

 private:
  platform::Weak<platform::Image> _icon;
  std::string _blurTint;
};

}  // namespace client
