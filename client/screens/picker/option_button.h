// One card of an offer. Shows what the item does, how many of it the player has, and which of the player's relics work
// with it.
#pragma once

#include <vector>

#include "engine/model/entity/entity_dto.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/reactive/event.h"
#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
}

namespace client {

class EquipmentInstance;
class GameDataController;
class IBoardInformation;
class PickerFlyHandler;
class ShowEntityInformationController;
class ShowEntityInformationModelFactory;
class SpinContext;
class TutorialGlobalEvents;
class VarnholdResourceProvider;
class VxTextTemplate;

// The run's relics that work with a symbol, as many as there is room for. A tap on one opens its information.
class SymbolRecommendedController final : public platform::Component {
 public:
  struct Needs {
    const SpinContext& Spin;
    const GameDataController& GameData;
    platform::Ptr<IBoardInformation> BoardInformation;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(const platform::Guid& symbolId);

  static void Describe(platform::Description<SymbolRecommendedController>& type);

 private:
  void ShowRelic(platform::Button& item, const EquipmentInstance& relic);

  platform::Late<Needs> _needs;

  std::vector<platform::Weak<platform::Button>> _items;  // each contains the picture "icon"
  platform::Weak<platform::Node> _showPlusIcon;
  platform::DisposalList _taps;
};

class ItemPickerButton final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    ShowEntityInformationModelFactory& Information;
    const SpinContext& Spin;
    TutorialGlobalEvents& TutorialEvents;
    PickerFlyHandler& Flights;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Bind(const engine::EntityMetadataReferencesDTO& result, bool isNew);
  const engine::EntityMetadataReferencesDTO& Item() const { return _result; }
  engine::RarityType Rarity() const;
  // Passes the card's position to the tutorial and to the flight to the board.
  void NoteChosen() const;

  platform::Event<>& Clicked() const;

  static void Describe(platform::Description<ItemPickerButton>& type);

 private:
  void ShowAmountOwned() const;

  platform::Late<Needs> _needs;

  platform::Weak<platform::Button> _pickButton;
  platform::Weak<platform::Node> _image;
  platform::Weak<VxTextTemplate> _amountText;
  platform::Weak<ShowEntityInformationController> _showEntityInformationController;
  platform::Weak<SymbolRecommendedController> _recommendedController;
  engine::EntityMetadataReferencesDTO _result;
  platform::Subscription _symbolCount;
};

}  // namespace client
