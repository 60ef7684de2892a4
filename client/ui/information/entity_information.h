// All information on one symbol or relic, for a card or a popup. templates/information/card.yaml is a card.
//
//   co_await _card->SetData(_needs->Information.Create(EntityUIOptionModel{OptionalEntityInstance(asset)}), true);
#pragma once

#include <vector>

#include "client/ui/controllers/controller.h"
#include "client/ui/tiles/information_model.h"
#include "client/utils/reactive/reactive_action.h"
#include "platform/drawing/color.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class BoosterUiController;
class DescriptionParser;
class EntityBoosterAsset;
class FactList;
class VxTextTemplate;

// The owner shows and hides its node. All parts except the picture and the name are optional.
class ShowEntityInformationView : public View<ShowEntityInformationModel> {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const engine::GameContextProvider& Contexts;
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  const platform::Observable<>& ConfirmAction() const { return _onConfirmSelection; }
  const platform::Observable<>& CancelAction() const { return _cancelClicked; }
  const platform::Observable<bool>& OnShowUpgradedViewRequest() const { return _onShowUpgradedViewRequest; }

  static void Describe(platform::Description<ShowEntityInformationView>& type);

 protected:
  void HandleDataInternal() override;

 private:
  using Part = platform::Weak<platform::Node>;

  bool DisableOnCreate() const override { return false; }
  bool ControlObjectSetActive() const override { return false; }

  void ShowPicture(const EntityUIOptionModel& tile) const;
  void ShowWords(const EntityUIOptionModel& tile);
  void ShowWhatItDoes(const EntityUIOptionModel& tile) const;
  void ShowRarity(const IBaseEntityAsset& asset) const;
  void ShowGroups(const EntityUIOptionModel& tile) const;
  void ShowMarks(const EntityUIOptionModel& tile) const;
  void BindButtons();
  platform::Ptr<const EntityBoosterAsset> BoosterOf(const EntityUIOptionModel& tile) const;

  platform::Late<Needs> _needs;

  platform::Weak<platform::Image> _iconImage;
  platform::Weak<platform::Label> _nameText;
  platform::Weak<platform::Label> _specialEffectsText;
  platform::Weak<FactList> _facts;  // replaces the description, with room for all information

  // These two are shown and hidden together with their parents, which are their badges.
  platform::Weak<platform::Label> _rarityText;
  platform::Weak<platform::Label> _givesText;
  platform::Weak<VxTextTemplate> _levelText;
  std::vector<platform::Weak<platform::Image>> _rarityImages;  // pictures of the kit, shown in the rarity's colour
  std::vector<Part> _rarityGlows;                              // from Common to Legendary
  Part _curseGlow;
  Part _groups;
  platform::Template<> _groupChip;
  platform::Weak<platform::Image> _boosterBadge;
  platform::Weak<platform::Label> _counterText;
  platform::Weak<BoosterUiController> _boosterUiController;

  Part _isNewArea;
  Part _permaItemIndicatorContainer;
  Part _showUpgradeEquipmentIndicator;
  Part _showSymbolUpgradedIndicator;
  std::vector<Part> _disableWhenOnlyHistoryIsShowing;

  platform::Weak<platform::Button> _enableUpgradedView;
  platform::Weak<platform::Button> _disableUpgradedView;
  std::vector<platform::Weak<platform::Button>> _closeButtons;
  std::vector<platform::Weak<platform::Button>> _confirmActionButtons;
  Part _confirmationButtonsArea;

  // The colours for the names of symbols that only one hero has, and of all others. White keeps the label's style.
  platform::Color _heroSymbol;
  platform::Color _genericSymbol;

  ReactiveAction _onConfirmSelection;
  ReactiveAction _cancelClicked;
  platform::Subject<bool> _onShowUpgradedViewRequest;
};

// Lets the player switch between the two forms of a symbol.
class ShowEntityInformationController final
    : public MonoController<ShowEntityInformationModel, ShowEntityInformationView> {
 public:
  const platform::Observable<>& ConfirmAction() const { return GetView().ConfirmAction(); }
  const platform::Observable<>& CancelAction() const { return GetView().CancelAction(); }
  const platform::Observable<bool>& OnShowUpgradedViewRequest() const { return GetView().OnShowUpgradedViewRequest(); }

  void ShowInUpgradedState(bool showAsUpgraded);

  static void Describe(platform::Description<ShowEntityInformationController>& type);

 private:
  platform::Task<> ActivateInternal() override;
};

}  // namespace client
