// A relic with its level, and with the number of copies for the next level: templates/tiles/relic_tile.yaml. If the
// player doesn't own the relic, the model has only an asset. Then the tile shows the picture, the rarity, and how to
// unlock it.
#pragma once

#include "client/ui/controllers/controller.h"
#include "client/ui/tiles/tile_model.h"

namespace platform {
class Button;
class Image;
class Label;
class Slider;
}  // namespace platform

namespace client {

class ScenesController;
class ShowEntityInformationModelFactory;
class VxTextTemplate;

// Absent for symbols, and for relics without an instance.
platform::Ptr<const EquipmentInstance> RelicOf(const EntityUIOptionModel& model);
bool IsAtLastLevel(const EquipmentInstance& relic);
// Checks only the number of copies, and not the florins.
bool IsUpgradable(const EquipmentInstance& relic);
// Shows a text such as "3/10" and fills the bar.
void ShowReplicas(platform::Slider& bar, platform::Label& text, std::int64_t replicasAmount,
                  std::int64_t requiredReplicasAmount);

class EquipmentItemView final : public View<EntityUIOptionModel> {
 public:
  platform::Button& Button() const { return *_clickedButton; }
  platform::Task<> PurchaseAnimation(platform::CancellationToken token);

  static void Describe(platform::Description<EquipmentItemView>& type);

 private:
  void HandleDataInternal() override;
  void SetCounter(platform::Ptr<const EquipmentInstance> relic);
  void SetLevelUpView(platform::Ptr<const EquipmentInstance> relic);
  void SetReplicasAmount(std::int64_t replicasAmount, std::int64_t requiredReplicasAmount);

  platform::Weak<platform::Button> _clickedButton;
  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Label> _nameText;  // absent if there is no room for it
  platform::Weak<platform::Image> _frame;
  platform::Weak<platform::Label> _lockReason;
  platform::Weak<platform::Node> _lockReasonContainer;
  platform::Weak<VxTextTemplate> _levelText;
  platform::Weak<platform::Node> _levelContainer;
  platform::Weak<platform::Label> _counterText;
  platform::Weak<platform::Node> _counterContainer;
  platform::Weak<platform::Slider> _replicasSlider;
  platform::Weak<platform::Label> _replicasAmount;
  platform::Weak<platform::Node> _isUpgradable;
  platform::Weak<platform::Node> _maxLevelContainer;
  platform::Weak<platform::Node> _isNotInEffectIndicator;
  platform::Weak<platform::Label> _postReplicaAmountText;
  float _textFlyingToSliderDuration = 0.2f;
  float _sliderFillDuration = 0.2f;
};

class EquipmentItemController final : public MonoController<EntityUIOptionModel, EquipmentItemView> {
 public:
  struct Needs {
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  const EntityUIOptionModel& GetData() const { return Data(); }
  void SetShowInformationOnClick(bool showOnClick) { _showInformationOnClick = showOnClick; }
  // Lasts until the next data is set.
  void SetFilteredOut(bool isFilteredOut);
  // Copies fly into the bar, from the model's PreAmount to its PostAmount. If this is cancelled, the end is shown at
  // once.
  platform::Task<> PurchaseAnimation(platform::CancellationToken token) { return GetView().PurchaseAnimation(token); }

  platform::Event<const EntityUIOptionModel&> OnClicked;

  static void Describe(platform::Description<EquipmentItemController>& type);

 private:
  void Awake() override;

  bool _showInformationOnClick = true;
  platform::Late<Needs> _needs;
};

}  // namespace client
