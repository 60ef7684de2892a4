// One card of an offer. Beside what the item does, it says what the player has that goes with it.
#pragma once

#include "client/ui/descriptions/linked_pictures.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"

namespace engine {
class GameContextProvider;
}

namespace platform {
class Button;
}

namespace client {

class PickerFlyHandler;
class SatchelComparison;
class ScenesController;
class ShowEntityInformationController;
class ShowEntityInformationModelFactory;
class TutorialGlobalEvents;
class VarnholdResourceProvider;

class ItemPickerButton final : public platform::Component, public ITellsWhenHeld {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const engine::GameContextProvider& gameContextProvider,
              ShowEntityInformationModelFactory& modelFactory, TutorialGlobalEvents& tutorialEvents,
              PickerFlyHandler& flyHandler, ScenesController& scenes);

  void Bind(const engine::EntityMetadataReferencesDTO& result, bool isNew);
  // Once the player's satchel has changed.
  void CompareAnew() const;
  const engine::EntityMetadataReferencesDTO& Item() const { return _result; }
  engine::RarityType Rarity() const;
  // Tells the tutorial and the flight to the board where the chosen card is.
  void NoteChosen() const;

  platform::Event<>& Clicked() const;
  platform::Task<> TellWhatItOffers() override;

  static void Describe(platform::Description<ItemPickerButton>& type);

 private:
  // The run may have a rule for what is picked.
  engine::EntityMetadataReferencesDTO AsItWillCome() const;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const engine::GameContextProvider> _gameContextProvider;
  platform::Ptr<ShowEntityInformationModelFactory> _showEntityInformationModelFactory;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Ptr<PickerFlyHandler> _pickerFlyHandler;
  platform::Ptr<ScenesController> _scenes;

  platform::Weak<platform::Button> _pickButton;
  platform::Weak<platform::Node> _image;
  platform::Weak<ShowEntityInformationController> _showEntityInformationController;
  platform::Weak<SatchelComparison> _comparison;
  engine::EntityMetadataReferencesDTO _result;
  bool _isNew = false;
};

}  // namespace client
