// One card of an offer. Beside what the item does, it says how many of it the player has, and what else of theirs works
// with it.
#pragma once

#include <vector>

#include "client/ui/descriptions/linked_pictures.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/reactive/event.h"
#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"

namespace engine {
class GameContextProvider;
}

namespace platform {
class Button;
class Image;
}  // namespace platform

namespace client {

class GameDataController;
class IBaseEntityAsset;
class IBoardInformation;
class PickerFlyHandler;
class ScenesController;
class ShowEntityInformationController;
class ShowEntityInformationModelFactory;
class SpecialStageContext;
class SpinContext;
class TutorialGlobalEvents;
class VarnholdResourceProvider;
class VxTextTemplate;

class RecommendingItem final : public LinkedPictures {
 public:
  // Without a link it tells nothing.
  void Show(const IBaseEntityAsset& item, Link link);

  static void Describe(platform::Description<RecommendingItem>& type);

 private:
  Link LinkAt(platform::Vector2) override { return _link; }

  platform::Weak<platform::Image> _icon;
  Link _link;
};

// The run's relics and symbols that work with what is on offer, as far as there is room. Those that its own text speaks
// of come before those that only speak of it, which it says. What matters more are curses that it is good against, and
// a boss who waits.
class SymbolRecommendedController final : public platform::Component {
 public:
  void Inject(const SpinContext& spinContext, const GameDataController& gameData,
              const SpecialStageContext& specialStages, platform::Ptr<IBoardInformation> information);

  void Show(const IBaseEntityAsset& offered);

  static void Describe(platform::Description<SymbolRecommendedController>& type);

 private:
  template <class Predicate>
  void AddSymbols(Predicate&& isMeant);
  void AddBossAhead(const IBaseEntityAsset& offered);
  void Add(const IBaseEntityAsset& item, LinkedPictures::Link link);
  void Say(const platform::Weak<platform::Node>& verb) const;

  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStages;
  platform::Ptr<IBoardInformation> _information;

  platform::Weak<platform::Node> _goesWith;
  platform::Weak<platform::Node> _eats;
  platform::Weak<platform::Node> _eatenBy;
  platform::Weak<platform::Node> _likedBy;
  platform::Weak<platform::Node> _beats;
  std::vector<platform::Weak<RecommendingItem>> _items;
  platform::Weak<platform::Node> _showPlusIcon;
  platform::Color _friendly;
  platform::Color _hungry;  // where one of the two would eat the other
  std::size_t _count = 0;
};

class ItemPickerButton final : public platform::Component, public ITellsWhenHeld {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const engine::GameContextProvider& gameContextProvider,
              ShowEntityInformationModelFactory& modelFactory, const SpinContext& spinContext,
              TutorialGlobalEvents& tutorialEvents, PickerFlyHandler& flyHandler, ScenesController& scenes);

  void Bind(const engine::EntityMetadataReferencesDTO& result, bool isNew);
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
  void CompareWithSatchel() const;
  void FitTheLine() const;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const engine::GameContextProvider> _gameContextProvider;
  platform::Ptr<ShowEntityInformationModelFactory> _showEntityInformationModelFactory;
  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Ptr<PickerFlyHandler> _pickerFlyHandler;
  platform::Ptr<ScenesController> _scenes;

  platform::Weak<platform::Button> _pickButton;
  platform::Weak<platform::Node> _image;
  platform::Weak<VxTextTemplate> _amountText;
  platform::Weak<ShowEntityInformationController> _showEntityInformationController;
  platform::Weak<SymbolRecommendedController> _recommendedController;
  std::vector<platform::Weak<platform::Node>> _spare;  // of its last line, what says least first
  engine::EntityMetadataReferencesDTO _result;
  platform::Subscription _symbolCount;
};

}  // namespace client
