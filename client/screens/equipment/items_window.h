// The list of relics, either of one hero or of all heroes. First come the ones that the player owns, beginning with the
// best, and then the others by rarity.
#pragma once

#include <functional>
#include <map>

#include "client/integration/mirrors/owned_equipment.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class EntityUIOptionModelFactory;
class EquipmentAsset;
class EquipmentItemController;
class HeroesVisualContext;
class ScrollRectExtended;
class ShopContext;
class TutorialGlobalData;
class VarnholdResourceProvider;

class EquipmentItemsWindow final : public platform::Component {
 public:
  struct Needs {
    const HeroesVisualContext& ShownHero;
    const IEquipmentContext& Equipment;
    const VarnholdResourceProvider& Resources;
    TutorialGlobalData& Tutorial;
    EntityUIOptionModelFactory& TileModels;
    const ShopContext& Shop;
  };

  using Tiles = std::map<EquipmentMetaGuidId, platform::Weak<EquipmentItemController>>;
  using Filter = std::function<bool(const EquipmentInstance&)>;

  void Inject(const Needs& needs) { _needs = needs; }

  // The relics on the present page.
  const Tiles& OwnedEquipments() const { return _ownedEquipments; }
  // Owned relics for which the function returns true are greyed out and ignore taps. The function may be empty.
  void SetFilterFunction(Filter filter);

  platform::Hold DisableScrollRect();

  // Raised only for relics that the player owns.
  platform::Event<platform::Ref<const EquipmentInstance>> OnEquipmentClicked;

  static void Describe(platform::Description<EquipmentItemsWindow>& type);

 private:
  using Relics = std::vector<platform::Ptr<const EquipmentAsset>>;

  void Start() override;
  void ShowPage();
  void ShowOwned(const Relics& relics);
  void ShowNotOwned(const Relics& relics);
  platform::Task<> ShowMissing(platform::Weak<EquipmentItemController> tile, const EquipmentAsset& relic) const;
  void UpdateTile(platform::Ref<const EquipmentInstance> relic) const;

  platform::Template<EquipmentItemController> _ownedDisplayPrefab;
  platform::Template<EquipmentItemController> _notOwnedDisplayPrefab;
  platform::Template<> _notOwnedGroupPrefab;  // must contain the nodes `label` and `tiles`
  platform::Weak<platform::Node> _ownedContainer;
  platform::Weak<platform::Node> _notOwnedContainer;
  platform::Weak<platform::Node> _shopFakeItemContainer;  // always the last of the owned relics
  platform::Weak<ScrollRectExtended> _scrollRect;
  bool _showInformationOnEquipmentItemClick = true;

  platform::Late<Needs> _needs;
  Tiles _ownedEquipments;
  Filter _filter;
};

}  // namespace client
