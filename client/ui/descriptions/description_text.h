// Labels that show descriptions:
//
//   {use: sentence, DescriptionText: }                        code sets a parsed text; its pictures are links
//   {use: sentence, term: …, VxTextDescriptionText: }         whatever its VxText is given is parsed
#pragma once

#include "client/ui/descriptions/linked_pictures.h"
#include "client/ui/text/text.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/core/guid.h"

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

// The pictures of items and boosters tell what those do, and those of currencies what they are for.
class DescriptionText final : public LinkedPictures {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, ShowEntityInformationModelFactory& modelFactory,
              ScenesController& scenesController, const DescriptionTextContext& context, ToastProvider& toasts,
              const RewardIconResourceProvider& icons, platform::Ptr<IBoosterToolTipProvider> boosterToolTipProvider);

  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<DescriptionText>& type);

 private:
  void Awake() override;
  Link LinkAt(platform::Vector2 point) override;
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
