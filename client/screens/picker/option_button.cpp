#include "client/screens/picker/option_button.h"

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/picker/company.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/information/entity_information.h"
#include "engine/api/forecast.h"
#include "engine/model/context/context_providers.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

void ItemPickerButton::Describe(Description<ItemPickerButton>& type) {
  type.Members<&ItemPickerButton::_pickButton, &ItemPickerButton::_image,
               &ItemPickerButton::_showEntityInformationController, &ItemPickerButton::_comparison>();
}

void ItemPickerButton::Inject(const VarnholdResourceProvider& resourceProvider,
                              const engine::GameContextProvider& gameContextProvider,
                              ShowEntityInformationModelFactory& modelFactory, TutorialGlobalEvents& tutorialEvents,
                              PickerFlyHandler& flyHandler, ScenesController& scenes) {
  _resourceProvider = resourceProvider;
  _gameContextProvider = gameContextProvider;
  _showEntityInformationModelFactory = modelFactory;
  _tutorialGlobalEvents = tutorialEvents;
  _pickerFlyHandler = flyHandler;
  _scenes = scenes;
}

void ItemPickerButton::Bind(const engine::EntityMetadataReferencesDTO& result, bool isNew) {
  _result = result;
  _isNew = isNew;
  CompareAnew();
}

void ItemPickerButton::CompareAnew() const {
  const IBaseEntityAsset& asset = *_resourceProvider->GetEntity(_result.EntityId);
  ShowEntityInformationModel model = _showEntityInformationModelFactory->Create(
      EntityUIOptionModel{OptionalEntityInstance(asset, _result.EntityBoosterId, AsItWillCome().IsUpgraded)});
  model.IsFirstTimeShown = _isNew;
  const auto symbol = As<const SymbolAsset>(asset);
  model.ComesOnce = symbol && engine::ComesOnceAlthoughOthersComeTwice(
                                  _gameContextProvider->GetGameContext(nullptr, nullptr), symbol->Data());
  model.AllowDisplayRelicUpgradeNumbers = false;
  model.CanUpgradeInShop = false;  // which has to wait for the run's end, and takes the room of what it goes with
  ShowEntityInformationController& card = *_showEntityInformationController;
  card.SetData(std::move(model), /*andActivate=*/!card.IsActive()).Forget();
  _comparison->Show(asset);
}

engine::EntityMetadataReferencesDTO ItemPickerButton::AsItWillCome() const {
  engine::EntityMetadataReferencesDTO picked = _result;
  const auto symbol = _resourceProvider->GetSymbol(_result.EntityId);
  picked.IsUpgraded |=
      symbol && engine::IsUpgradedWhenPicked(_gameContextProvider->GetGameContext(nullptr, nullptr), symbol->Data());
  return picked;
}

engine::RarityType ItemPickerButton::Rarity() const { return _resourceProvider->GetEntity(_result.EntityId)->Rarity(); }

void ItemPickerButton::NoteChosen() const {
  _tutorialGlobalEvents->OnPickerItemClicked(*_image);
  _pickerFlyHandler->SetLastPickedItemScreenPosition(_image->WorldRect().Center());
}

Event<>& ItemPickerButton::Clicked() const { return _pickButton->Clicked; }

Task<> ItemPickerButton::TellWhatItOffers() {
  co_await ShowEntityInfoPopup(*_scenes, co_await _showEntityInformationModelFactory->CreateFromAsset(
                                             AsItWillCome(), /*showAsUnlockedAlways=*/true));
}

}  // namespace client
