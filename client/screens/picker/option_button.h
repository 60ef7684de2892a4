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
class Label;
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

enum class RelationType : std::int32_t {
  Taking,   // one would eat the other
  Beating,  // it is good against a curse, or a boss who waits
  Liking    // its own text speaks of them, or else theirs of it
};
constexpr auto ValuesOf(RelationType) {
  using enum RelationType;
  return platform::Enumeration<Taking, Beating, Liking>;
}

// The run's relics and symbols that stand in such a relation to what is on offer, with as many pictures as there is
// room for.
class SymbolRecommendedController final : public platform::Component {
 public:
  void Inject(const SpinContext& spinContext, const GameDataController& gameData,
              const SpecialStageContext& specialStages, platform::Ptr<IBoardInformation> information);

  // It hides itself where it has nothing to say.
  void Show(const IBaseEntityAsset& offered);
  // By a picture. False at the last one.
  bool Shorten();

  static void Describe(platform::Description<SymbolRecommendedController>& type);

 private:
  struct Other {
    platform::Ptr<const IBaseEntityAsset> Item;
    LinkedPictures::Link Link;
  };

  void FindTakers(const IBaseEntityAsset& offered);
  void FindBeaten(const IBaseEntityAsset& offered);
  void FindFriends(const IBaseEntityAsset& offered);
  template <class Predicate>
  void AddSymbols(Predicate&& isMeant);
  void Say(const std::string& verb) const;
  void ShowPictures(std::size_t most);

  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStages;
  platform::Ptr<IBoardInformation> _information;

  RelationType _relation = RelationType::Liking;
  platform::Weak<platform::Label> _verb;
  std::vector<platform::Weak<RecommendingItem>> _items;
  platform::Weak<platform::Node> _showPlusIcon;
  std::vector<Other> _others;
  std::size_t _shown = 0;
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
  platform::Weak<platform::Node> _groups;
  platform::Weak<ShowEntityInformationController> _showEntityInformationController;
  std::vector<platform::Weak<SymbolRecommendedController>> _relations;  // first those that may be shortened first
  engine::EntityMetadataReferencesDTO _result;
  platform::Subscription _symbolCount;
};

}  // namespace client
