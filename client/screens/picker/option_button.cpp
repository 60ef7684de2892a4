#include "client/screens/picker/option_button.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/information/entity_information.h"
#include "client/ui/text/text.h"
#include "engine/api/worth.h"
#include "engine/model/context/context_providers.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

namespace {

bool SpeaksOf(const IBaseEntityAsset& item, const IBaseEntityAsset& other) {
  if (const auto relic = As<const EquipmentAsset>(item)) return relic->SynergiesWith().Contains(other.Id());
  const auto symbol = As<const SymbolAsset>(item);
  return symbol && symbol->Id() != other.Id() && symbol->Names(other);
}

}  // namespace

void RecommendingItem::Describe(Description<RecommendingItem>& type) { type.Members<&RecommendingItem::_icon>(); }

void RecommendingItem::Show(const IBaseEntityAsset& item, Link link) {
  GetNode().SetActive(true);
  _icon->SetPicture(item.Sprite());
  _link = std::move(link);
}

void SymbolRecommendedController::Describe(Description<SymbolRecommendedController>& type) {
  type.Members<&SymbolRecommendedController::_goesWith, &SymbolRecommendedController::_eats,
               &SymbolRecommendedController::_eatenBy, &SymbolRecommendedController::_likedBy,
               &SymbolRecommendedController::_beats, &SymbolRecommendedController::_items>()
      .Members<&SymbolRecommendedController::_showPlusIcon, &SymbolRecommendedController::_friendly,
               &SymbolRecommendedController::_hungry>();
}

void SymbolRecommendedController::Inject(const SpinContext& spinContext, const GameDataController& gameData,
                                         const SpecialStageContext& specialStages, Ptr<IBoardInformation> information) {
  _spinContext = spinContext;
  _gameData = gameData;
  _specialStages = specialStages;
  _information = information;
}

void SymbolRecommendedController::Show(const IBaseEntityAsset& offered) {
  _count = 0;
  for (const Weak<RecommendingItem>& item : _items) item->GetNode().SetActive(false);
  AddSymbols([&](const SymbolAsset& owned) { return owned.IsCurse() && owned.Names(offered); });
  if (_count == 0) AddBossAhead(offered);
  const bool isRemedy = _count > 0;
  if (!isRemedy) AddSymbols([&](const SymbolAsset& owned) { return owned.Eats() && SpeaksOf(owned, offered); });
  if (_count > 0) {
    Say(isRemedy ? _beats : _eatenBy);
  } else {
    for (const auto& [id, relic] : _spinContext->Equipments()) {
      if (SpeaksOf(relic->Asset, offered))
        Add(relic->Asset, [this, relicId = id] { return _information->ShowRelic(relicId); });
    }
    const std::size_t relics = _count;
    AddSymbols([&](const SymbolAsset& owned) { return !owned.IsCurse() && SpeaksOf(offered, owned); });
    const auto symbol = As<const SymbolAsset>(offered);
    Say(_count == relics ? _likedBy : relics == 0 && symbol && symbol->Eats() ? _eats : _goesWith);
    if (_count == relics)
      AddSymbols([&](const SymbolAsset& owned) { return !owned.IsCurse() && SpeaksOf(owned, offered); });
  }
  _showPlusIcon->SetActive(_count > _items.size());
  GetNode().SetActive(_count > 0);
}

void SymbolRecommendedController::Say(const Weak<Node>& verb) const {
  for (const auto& each : {_goesWith, _eats, _eatenBy, _likedBy, _beats}) each->SetActive(&*each == &*verb);
  const bool isHungry = _eats->IsActiveSelf() || _eatenBy->IsActiveSelf();
  GetNode().Get<Image>()->SetColor(isHungry ? _hungry : _friendly);
}

template <class Predicate>
void SymbolRecommendedController::AddSymbols(Predicate&& isMeant) {
  OrderedSet<Guid> kinds;
  for (const auto& [id, symbol] : _spinContext->Symbols()) {
    if (isMeant(symbol->Asset) && kinds.Add(symbol->Asset.Id()))
      Add(symbol->Asset, [this, symbolId = id] { return _information->ShowSymbol(symbolId, std::nullopt); });
  }
}

void SymbolRecommendedController::AddBossAhead(const IBaseEntityAsset& offered) {
  const auto boss = As<const SymbolAsset>(_specialStages->GetBossAhead());
  if (boss && boss->Names(offered)) Add(*boss, [this, id = boss->Id()] { return _information->ShowKindOfSymbol(id); });
}

void SymbolRecommendedController::Add(const IBaseEntityAsset& item, LinkedPictures::Link link) {
  const bool isTold = _information && !_gameData->IsInTutorial().Value();
  if (_count < _items.size()) _items[_count]->Show(item, isTold ? std::move(link) : nullptr);
  ++_count;
}

void ItemPickerButton::Describe(Description<ItemPickerButton>& type) {
  type.Members<&ItemPickerButton::_pickButton, &ItemPickerButton::_image, &ItemPickerButton::_amountText,
               &ItemPickerButton::_showEntityInformationController, &ItemPickerButton::_recommendedController,
               &ItemPickerButton::_spare>();
}

void ItemPickerButton::Inject(const VarnholdResourceProvider& resourceProvider,
                              const engine::GameContextProvider& gameContextProvider,
                              ShowEntityInformationModelFactory& modelFactory, const SpinContext& spinContext,
                              TutorialGlobalEvents& tutorialEvents, PickerFlyHandler& flyHandler,
                              ScenesController& scenes) {
  _resourceProvider = resourceProvider;
  _gameContextProvider = gameContextProvider;
  _showEntityInformationModelFactory = modelFactory;
  _spinContext = spinContext;
  _tutorialGlobalEvents = tutorialEvents;
  _pickerFlyHandler = flyHandler;
  _scenes = scenes;
}

void ItemPickerButton::Bind(const engine::EntityMetadataReferencesDTO& result, bool isNew) {
  _result = result;
  const IBaseEntityAsset& asset = *_resourceProvider->GetEntity(result.EntityId);
  ShowEntityInformationModel model = _showEntityInformationModelFactory->Create(
      EntityUIOptionModel{OptionalEntityInstance(asset, result.EntityBoosterId, AsItWillCome().IsUpgraded)});
  model.IsFirstTimeShown = isNew;
  model.AllowDisplayRelicUpgradeNumbers = false;
  model.CanUpgradeInShop = false;  // which has to wait for the run's end, and takes the room of what it goes with
  _showEntityInformationController->SetData(std::move(model), /*andActivate=*/true).Forget();

  CompareWithSatchel();
  // Symbols can be removed while the offer waits.
  _symbolCount = _spinContext->Symbols().ObserveCountChanged().Subscribe([this] { CompareWithSatchel(); });
}

engine::EntityMetadataReferencesDTO ItemPickerButton::AsItWillCome() const {
  engine::EntityMetadataReferencesDTO picked = _result;
  const auto symbol = _resourceProvider->GetSymbol(_result.EntityId);
  picked.IsUpgraded |=
      symbol && engine::IsUpgradedWhenPicked(_gameContextProvider->GetGameContext(nullptr, nullptr), symbol->Data());
  return picked;
}

engine::RarityType ItemPickerButton::Rarity() const { return _resourceProvider->GetEntity(_result.EntityId)->Rarity(); }

void ItemPickerButton::CompareWithSatchel() const {
  _recommendedController->Show(*_resourceProvider->GetEntity(_result.EntityId));
  if (_result.EntityBoosterId) _recommendedController->GetNode().SetActive(false);  // whose words need the line
  int owned = 0;
  for (const auto& [id, symbol] : _spinContext->Symbols()) owned += symbol->Asset.Id() == _result.EntityId;
  _amountText->GetNode().SetActive(owned > 0);
  _amountText->SetParams(owned);
  FitTheLine();
}

void ItemPickerButton::FitTheLine() const {
  for (const Weak<Node>& part : _spare) part->SetActive(true);
  for (const Weak<Node>& part : _spare) {
    const Node& line = *part->Parent();
    if (MeasureContent(line, 0).Preferred <= line.Size().X) break;
    part->SetActive(false);
  }
}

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
