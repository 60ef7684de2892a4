// Labels that show descriptions:
//
//   {use: sentence, DescriptionText: }                        code sets a parsed text; its pictures are links
//   {use: sentence, term: …, VxTextDescriptionText: }         whatever its VxText is given is parsed
#pragma once

#include <functional>

#include "client/ui/text/text.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"
#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Widget;
}

namespace client {

class DescriptionParser;
class IBoosterToolTipProvider;
class RewardIconResourceProvider;
class ScenesController;
class ShowEntityInformationModelFactory;
class ToastProvider;
class VarnholdResourceProvider;

// The tutorial keeps the player from wandering off into popups.
class DescriptionTextContext {
 public:
  bool IsDescriptionParserClickDisabled() const { return _disableDescriptionParserClick.IsUsed(); }
  platform::Hold DisableDescriptionParserClick() { return _disableDescriptionParserClick.Acquire(); }

 private:
  SharedResourceAccess _disableDescriptionParserClick;
};

// A tap on the picture of an item or a booster tells what that does, and on a currency's what it is for. A finger is
// larger than a little picture, so the nearest opens. Where the label lies on a button, as on a card that can be
// picked, only the very picture does, and any other tap is the button's.
class DescriptionText final : public platform::Component, public platform::IPointerHandler {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, ShowEntityInformationModelFactory& modelFactory,
              ScenesController& scenesController, const DescriptionTextContext& context, ToastProvider& toasts,
              const RewardIconResourceProvider& icons, platform::Ptr<IBoosterToolTipProvider> boosterToolTipProvider);

  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<DescriptionText>& type);

 private:
  // Empty where there is nothing to tell.
  using Link = std::function<platform::Task<>()>;

  void Awake() override;
  void OnPointerDown(const platform::PointerEvent& event) override;
  void OnPointerUp(const platform::PointerEvent& event) override;
  void OnPointerClick(const platform::PointerEvent& event) override;
  Link LinkAt(platform::Vector2 point);
  Link LinkNearestTo(platform::Vector2 point);
  platform::Task<> ShowEntityInfo(platform::Guid id);
  Link LinkOfCurrency(const std::string& picture) const;

  bool _showAsUnlockedAlways = false;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<ShowEntityInformationModelFactory> _showEntityInformationModelFactory;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<const DescriptionTextContext> _descriptionTextContext;
  platform::Ptr<ToastProvider> _toasts;
  platform::Ptr<const RewardIconResourceProvider> _icons;
  platform::Ptr<IBoosterToolTipProvider> _boosterToolTipProvider;
  platform::Weak<platform::Widget> _button;  // whose the present press is
};

class VxTextDescriptionText final : public VxTextAddonBase {
 public:
  void Inject(DescriptionParser& parser) { _parser = parser; }

 private:
  void Start() override;

  platform::Ptr<DescriptionParser> _parser;
  bool _isSetting = false;
};

}  // namespace client
