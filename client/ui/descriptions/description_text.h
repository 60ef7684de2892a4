// Labels that show descriptions:
//
//   {use: sentence, DescriptionText: }                        code sets a parsed text; its pictures can be tapped
//   {use: sentence, term: …, VxTextDescriptionText: }         whatever its VxText is given is parsed
#pragma once

#include "client/ui/text/text.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/core/guid.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Widget;
}

namespace client {

class DescriptionParser;
class IBoosterToolTipProvider;
class ScenesController;
class ShowEntityInformationModelFactory;
class VarnholdResourceProvider;

// The tutorial keeps the player from wandering off into popups.
class DescriptionTextContext {
 public:
  bool IsDescriptionParserClickDisabled() const { return _disableDescriptionParserClick.IsUsed(); }
  platform::Hold DisableDescriptionParserClick() { return _disableDescriptionParserClick.Acquire(); }

 private:
  SharedResourceAccess _disableDescriptionParserClick;
};

// A tap on an item's or a booster's picture tells what that does. Any other goes to what the label lies on.
class DescriptionText final : public platform::Component, public platform::IPointerHandler {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, ShowEntityInformationModelFactory& modelFactory,
              ScenesController& scenesController, const DescriptionTextContext& context,
              platform::Ptr<IBoosterToolTipProvider> boosterToolTipProvider);

  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<DescriptionText>& type);

 private:
  void Awake() override;
  void OnPointerDown(const platform::PointerEvent& event) override;
  void OnPointerUp(const platform::PointerEvent& event) override;
  void OnPointerClick(const platform::PointerEvent& event) override;

  // Empty where a tap opens nothing.
  std::function<platform::Task<>()> LinkAt(platform::Vector2 point);
  platform::Task<> ShowEntityInfo(platform::Guid id);
  platform::IPointerHandler& Beneath() const;

  bool _showAsUnlockedAlways = false;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<ShowEntityInformationModelFactory> _showEntityInformationModelFactory;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<const DescriptionTextContext> _descriptionTextContext;
  platform::Ptr<IBoosterToolTipProvider> _boosterToolTipProvider;
  platform::Weak<platform::Widget> _beneath;  // who has the present press, if it began on no link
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
