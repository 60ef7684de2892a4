#include "client/screens/picker/symbol_picker.h"

#include <algorithm>
#include <cstdlib>
#include <ranges>

#include "client/contracts/screens/inventory.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/board/room_on_board.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/screens/picker/luck/luck_window.h"
#include "client/state/adverts/ads_manager.h"
#include "client/ui/information/symbol_count_warning.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/worth.h"
#include "engine/api/forecast.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/advert_offers.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// From then on it may be wiser to take no symbol.
constexpr float CrowdedShare = 0.8f;
constexpr float LeastLuckToNotice = 1.1f;
// So many cards need the heading's room.
constexpr std::size_t FullHouse = 5;
constexpr Term SymbolCount{"Picker/Symbol Count"};
constexpr Term FullCount{"Picker/Full Count"};
constexpr Term SurplusCount{"Picker/Surplus Count"};
constexpr Term OfEachCard{"Picker/Luck/Of Each Card"};
constexpr Term NextSpin{"Picker/Next Spin"};
constexpr Term LastSpin{"Picker/Last Spin"};
constexpr Term Toll{"Picker/Toll"};

std::string ListForcedRarities(const std::vector<engine::RarityType>& forced) {
  std::string text = ScriptLocalization::Code_Picker::ActiveEffectTitle();
  for (const auto& rarity : NamedValues<engine::RarityType>() | std::views::reverse) {
    const auto count = std::ranges::count(forced, rarity.Value);
    if (count == 0) continue;
    text += Format("\n<style=verb>×{0}</style> {1}", count,
                   EnumLocalization::GetTextWithStyle(rarity.Value, /*lightBg=*/true));
  }
  return VxTagManager::ReplaceTags(text);
}

}  // namespace

void SymbolPicker::Describe(Description<SymbolPicker>& type) {
  type.Base<BasePicker>()
      .Members<&SymbolPicker::_title, &SymbolPicker::_skipButton, &SymbolPicker::_canRemove, &SymbolPicker::_tokens,
               &SymbolPicker::_rerollTokenAmountText, &SymbolPicker::_rerollAdvert, &SymbolPicker::_whyNoReroll,
               &SymbolPicker::_symbolCount, &SymbolPicker::_symbolCountText,
               &SymbolPicker::_symbolCountWarningController, &SymbolPicker::_pickLuck, &SymbolPicker::_luckModifierText,
               &SymbolPicker::_luckHelped, &SymbolPicker::_luckModifierUI, &SymbolPicker::_activeEffectsText,
               &SymbolPicker::_nextSpinText>()
      .Tagged(Operation::Of<&SymbolPicker::OnSkipClick>())
      .Tagged(Operation::Of<&SymbolPicker::OnClickedRerollForAdvert>())
      .Tagged(Operation::Of<&SymbolPicker::OnLuckModifierButtonClicked>())
      .Tagged(Operation::Of<&SymbolPicker::OnSymbolCountWarningButtonClicked>());
}

void SymbolPicker::Inject(const VarnholdResourceProvider& resourceProvider, const RoomOnBoard& room,
                          const engine::GameContextProvider& contexts, PickerFlyHandler& flyHandler,
                          Appraiser& appraiser) {
  _resourceProvider = resourceProvider;
  _room = room;
  _contexts = contexts;
  _flyHandler = flyHandler;
  _appraiser = appraiser;
}

void SymbolPicker::DisplayInternal(DisposalList& display) {
  const engine::EntityPickEventMetadata& rules = _pickerData.Rules();
  _title->SetActive(_pickerData.Entities.size() < FullHouse);
  _skipButton->SetInteractable(rules.IsSkippable);
  _activeEffectsText->GetNode().SetActive(!rules.ForceRarities.empty());
  _activeEffectsText->SetText(ListForcedRarities(rules.ForceRarities));
  ShowLuck();
  // The player may remove symbols before they choose.
  const auto showWhatFollows = [this] {
    ShowSymbolCount();
    ShowNextSpin().Forget();
  };
  _gameData->Inventory().Subscribe(showWhatFollows).AddTo(display);
}

bool SymbolPicker::AreAllPrecious() const {
  return std::ranges::all_of(RaritiesOnOffer(), [](auto rarity) { return rarity >= engine::RarityType::Epic; });
}

void SymbolPicker::ShowLuck() const {
  const auto isUncommon = [](engine::RarityType rarity) { return rarity > engine::RarityType::Common; };
  constexpr int LeastPercent = 10;  // or it looks like bad luck
  const std::vector<std::string> odds = Odds(LeastPercent);
  // The scripted runs say nothing of it, and nobody asks for more.
  _pickLuck->SetActive(!_gameData->IsInTutorial().Value() && _pickerData.LuckModifier >= LeastLuckToNotice &&
                       !odds.empty() && !AreAllPrecious());
  if (!odds.empty()) _luckModifierText->SetText(OfEachCard(odds.front()));
  _luckHelped->SetActive(false);
  _luckHelped->SetActive(_pickerData.LuckModifier > 1 && std::ranges::any_of(RaritiesOnOffer(), isUncommon));
}

std::vector<std::string> SymbolPicker::Odds(int leastPercent) const {
  return TellOdds(_contexts->GetGameContext(nullptr, nullptr), _pickerData.Rules(), leastPercent);
}

void SymbolPicker::ShowSymbolCount() const {
  const SymbolCountWarningModel room = _room->BesideOthers();
  const std::int32_t count = room.SymbolCount, surplus = room.Surplus();
  _symbolCountWarningController->SetData(room);
  _symbolCount->SetActive(static_cast<float>(count) >= CrowdedShare * static_cast<float>(room.Places()));
  _symbolCountText->ReplaceTemplate((surplus > 0 ? SurplusCount : surplus < 0 ? SymbolCount : FullCount)());
  _symbolCountText->SetParams(_symbolCountWarningController->WarningColor(), count, std::abs(surplus));
  // Also where only foes take the room: the page that follows says for how long that helps.
  _canRemove->SetActive(surplus > 0 && _gameData->Inventory().Value().RemoveTokens > 0);
}

Task<> SymbolPicker::ShowNextSpin() {
  _nextSpinText->SetText("");
  if (!_appraiser->KnowsNextSpin()) co_return;
  const std::string gains = TellRange(co_await _appraiser->UsualGains(*this));
  const std::int64_t lacking = _gameData->StageCost().Data().Value() - _gameData->StageCurrency().Data().Value();
  const std::int64_t spins = _gameData->RemainingSpins().Value();
  if (_gameData->IsBetweenStages() || lacking <= 0) {
    _nextSpinText->SetText(NextSpin(gains));
  } else if (spins == 1) {
    const std::string hope = TellChanceOfPick(co_await _appraiser->ChancesOfPick(*this));
    _nextSpinText->SetText(LastSpin(gains, lacking, hope));
  } else {
    const std::string hope = TellChanceBeforePick(co_await _appraiser->ChanceToPay(*this));
    _nextSpinText->SetText(NextSpin(gains) + (hope.empty() ? "" : "\n" + Toll(hope)));
  }
}

void SymbolPicker::RefreshRerollButton() {
  BasePicker::RefreshRerollButton();
  const PickerData& offer = _pickerData;
  _rerollTokenAmountText->SetText(FormatNumber(offer.RerollCurrencyOwned, "N0"));
  const bool isFeatureOn = IsRerollFeatureOn() && _isRerollActive;
  const bool isAllowed = isFeatureOn && offer.IsRerollable && offer.RerollCost;
  const bool costsAnAdvert = isAllowed && offer.RerollCurrencyOwned < 1 && DoesAnAdvertPayForAReroll() &&
                             CanRerollWithAdvert(AdsManager::PickerRerollPlacement) &&
                             _gameData->LastGameDto().Value()->InGameRvData.IsRerollTokensRvAvailable;
  _rerollAdvert->SetActive(costsAnAdvert);
  const bool hasTokens = isFeatureOn && offer.RerollCurrencyOwned > 0;
  _tokens->SetActive(hasTokens && isAllowed);
  _rerollButton->GetNode().SetActive(hasTokens && isAllowed);
  _rerollButton->SetInteractable(offer.CanAffordReroll());
  _whyNoReroll->SetActive(hasTokens && !isAllowed && !_playerData->IsNewcomer());
}

// An advert brings a few tokens, while each reroll of the same offer costs more.
bool SymbolPicker::DoesAnAdvertPayForAReroll() const {
  const auto& adverts = *_resourceProvider->GetGameConfig().Data().InGameRvConfig;
  return _pickerData.RerollCurrencyOwned + adverts.RerollTokenRvConfig.TokensRewardAmount >= _pickerData.RerollCost;
}

void SymbolPicker::OnClickedRerollForAdvert() { OnClickedWatchAd(AdsManager::PickerRerollPlacement).Forget(); }

void SymbolPicker::OnClickedReroll() {
  if (!IsCoolingDown()) RerollRequested(/*watchRerollAd=*/false).Forget();
}

void SymbolPicker::OnSkipClick() {
  if (IsCoolingDown() || !_isUndecided) return;
  _flyHandler->ShowLuckGained(_skipButton->GetNode().WorldRect().Center());
  HandlePick(nullptr).Forget();
}

void SymbolPicker::OnLuckModifierButtonClicked() {
  if (_pickerData.LuckModifier == 0) return;
  _luckModifierUI->SetFromDataProvider(_pickerData.LuckModifier, Odds());
  _luckModifierUI->Show().Forget();
}

// Whoever can do something about it is led there.
void SymbolPicker::OnSymbolCountWarningButtonClicked() {
  if (_canRemove->IsActiveSelf()) return ShowSymbolsToRemove();
  _symbolCountWarningController->Show().Forget();
}

}  // namespace client
