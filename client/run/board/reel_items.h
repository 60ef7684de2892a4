// What a reel is made of: cells that hold the views of symbols, and below them copies of their pictures, which rush
// past while the reel turns.
#pragma once

#include <string>

#include "engine/model/primitives/vector2.h"
#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Image;
class Label;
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
  // Scales what it holds to the room that it has now.
  void FitContainer() const;
  // Has the size for which items are authored, whatever the cell's is.
  platform::Node& Container() const { return *_container; }

  static void Describe(platform::Description<SlotReelItemBase>& type);

 protected:
  platform::Weak<platform::Node> _emptyDisplay;

 private:
  platform::Weak<platform::Node> _container;
  platform::Weak<platform::Node> _checker;  // shown on every other cell
  engine::SimpleVector2Int _coordinate;
};

class SlotReelItem final : public SlotReelItemBase, public platform::IPointerHandler {
 public:
  void Inject(platform::Ptr<IBoardInformation> information) { _information = information; }

  platform::Ptr<SlotItem> Item() const { return _item; }
  // Until the item is destroyed or goes back to its pool.
  void BindItem(platform::Ptr<SlotItem> item);
  // These go with the item.
  void Light() const { _light->SetActive(true); }
  void Tell(std::int64_t coins) const;
  void Forget() const;
  // What it showed before the views were taken away for a spin.
  ReelPicture TakeLastPicture();

  static void Describe(platform::Description<SlotReelItem>& type);

 private:
  void OnPointerClick(const platform::PointerEvent&) override;
  void OnDestroy() override { _untilRebound.Dispose(); }

  platform::Ptr<IBoardInformation> _information;
  platform::Weak<platform::Node> _light;
  platform::Weak<platform::Label> _coins;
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
