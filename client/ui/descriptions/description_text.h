// Labels for descriptions:
//
//   {use: sentence, DescriptionText: }                        code sets a parsed text, whose pictures are links
//   {use: sentence, term: …, VxTextDescriptionText: }         parses each text that its VxText gets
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
class ScenesController;
class ShowEntityInformationModelFactory;
class VarnholdResourceProvider;

// Disables the links during the tutorial, so that the player doesn't open other popups.
class DescriptionTextContext {
 public:
  bool IsDescriptionParserClickDisabled() const { return _disableDescriptionParserClick.IsUsed(); }
  platform::Hold DisableDescriptionParserClick() { return _disableDescriptionParserClick.Acquire(); }

 private:
  SharedResourceAccess _disableDescriptionParserClick;
};

// A tap on the picture of an item or a booster opens its explanation. A tap close beside a picture counts, too,
// because pictures are smaller than a finger. If the label is on a button, such as a card in a picker, the tap
// must hit the picture exactly. All other taps go to the button.
class DescriptionText final : public platform::Component, public platform::IPointerHandler {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
    const DescriptionTextContext& Texts;
    platform::Ptr<IBoosterToolTipProvider> BoosterToolTips;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<DescriptionText>& type);

 private:
  // Empty if there is nothing to explain.
  using Link = std::function<platform::Task<>()>;

  void Awake() override;
  void OnPointerDown(const platform::PointerEvent& event) override;
  void OnPointerUp(const platform::PointerEvent& event) override;
  void OnPointerClick(const platform::PointerEvent& event) override;
  Link LinkAt(platform::Vector2 point);
  Link LinkNearestTo(platform::Vector2 point);
  platform::Task<> ShowEntityInfo(platform::Guid id);

  bool _showAsUnlockedAlways = false;

  platform::Late<Needs> _needs;
  platform::Weak<platform::Widget> _button;  // the button below the label that the present tap belongs to
};

class VxTextDescriptionText final : public VxTextAddonBase {
 public:
  struct Needs {
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Start() override;

  platform::Late<Needs> _needs;
  bool _isSetting = false;
};

}  // namespace client
