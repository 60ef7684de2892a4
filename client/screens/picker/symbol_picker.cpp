/*
 * Adds to the base picker what an offer of symbols needs: skipping, rerolls for tokens, the luck
 * modifier, forced rarities and a count of the symbols on the board. DisplayInternal and ShowWords
 * fill in what the offer fixes, while the symbol count follows the inventory. RefreshRerollButton
 * shows either the reroll button or the advert area in its place. OnClickedReroll tests the same
 * conditions again and explains a refusal with a message.
 */
#include "client/screens/picker/symbol_picker.h"

#include <algorithm>
#include <ranges>

#include "client/contracts/notices.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/board/slot_machine.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/screens/picker/luck/luck_window.h"
#include "client/state/adverts/ads_manager.h"
#include "client/ui/information/symbol_count_warning.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/text.h"
#include "client/utils/extensions/text_extensions.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/advert_offers.h"
#include "engine/model/run/entity_pick.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// With so many cards, the heading is hidden to make room.
constexpr std::size_t FullHouse = 5;

constexpr Term CardsStay{"Picker/Cards Stay"};
constexpr Term CardsStayText{"Picker/Cards Stay Text"};
constexpr Term TooFewRerolls{"Picker/Too Few Rerolls"};
constexpr Term TooFewRerollsText{"Picker/Too Few Rerolls Text"};

// Goes through the rarities from the last declared to the first, not in the order of the list. If
// one rarity is forced twice and another once, there are two lines below the title, X2 and X1.
// Rarities that aren't forced get no line.
std::string ListForcedRarities(const std::vector<engine::RarityType>& forced) {
  std::string text = ScriptLocalization::Code_Picker::ActiveEffectTitle();
  for (const auto& rarity : NamedValues<engine::RarityType>() | std::views::reverse) {
    const auto count = std::ranges::count(forced, rarity.Value);
    if (count == 0) continue;
    text += Format("\n<style=verb>X{0}</style> {1}", count, InCapitals(EnumLocalization::GetText(rarity.Value)));
  }
  return text;
}

}  // namespace

void SymbolPicker::Describe(Description<SymbolPicker>& type) {
  type.Base<BasePicker>()
      .Members<&SymbolPicker::_title, &SymbolPicker::_skipButton, &SymbolPicker::_rerollTokenAmountText,
               &SymbolPicker::_rerollRVArea, &SymbolPicker::_symbolCountText,
               &SymbolPicker::_symbolCountWarningController, &SymbolPicker::_luckModifierText,
               &SymbolPicker::_luckModifierUI, &SymbolPicker::_activeEffectsText>()
      .Tagged(Operation::Of<&SymbolPicker::OnSkipClick>())
      .Tagged(Operation::Of<&SymbolPicker::OnClickedRerollForAdvert>())
      .Tagged(Operation::Of<&SymbolPicker::OnLuckModifierButtonClicked>())
      .Tagged(Operation::Of<&SymbolPicker::OnSymbolCountWarningButtonClicked>());
}

void SymbolPicker::DisplayInternal(DisposalList& display) {
  const engine::EntityPickEventMetadata& rules = _pickerData.Rules();
  // Four cards leave the heading visible, five hide it.
  _title->SetActive(_pickerData.Entities.size() < FullHouse);
  _skipButton->SetInteractable(rules.IsSkippable);
  _activeEffectsText->GetNode().SetActive(!rules.ForceRarities.empty());
  // Updates the number, because the player can remove symbols while the offer is open.
  _needs->GameData.Inventory().Subscribe([this] { ShowSymbolCount(); }).AddTo(display);
}

void SymbolPicker::ShowWords() {
  BasePicker::ShowWords();
  _activeEffectsText->SetText(ListForcedRarities(_pickerData.Rules().ForceRarities));
  // Always has two decimals, so a modifier of 1.5 reads x1.50.
  _luckModifierText->SetText(Format("<style=WhiteNumberBlueOutline>x{0:N2}</style>", _pickerData.LuckModifier));
}

void SymbolPicker::ShowSymbolCount() const {
  const SymbolCountWarningModel model{_needs->GameData.SymbolCount(), _needs->Machine.Size(),
                                      _needs->Machine.ExtraEmptyItems()};
  // SetData has to come first, because the next line reads the warning colour from the same
  // controller.
  _symbolCountWarningController->SetData(model);
  _symbolCountText->SetParams(_symbolCountWarningController->WarningColor(), model.SymbolCount, model.Places());
}

void SymbolPicker::RefreshRerollButton() {
  BasePicker::RefreshRerollButton();
  const PickerData& offer = _pickerData;
  _rerollTokenAmountText->SetText(FormatNumber(offer.RerollCurrencyOwned, "N0"));
  // The advert is offered only to a player without a single token. With 1 token and a price of 3,
  // the reroll button stays and refuses. AllowsRerolls must come before DoesAnAdvertPayForAReroll,
  // which relies on a known price.
  const bool costsAnAdvert = AllowsRerolls() && offer.RerollCurrencyOwned < 1 && DoesAnAdvertPayForAReroll() &&
                             CanRerollWithAdvert(AdsManager::PickerRerollPlacement) &&
                             _needs->GameData.LastGameDto().Value()->InGameRvData.IsRerollTokensRvAvailable;
  _rerollRVArea->SetActive(costsAnAdvert);
  _rerollButton->GetNode().SetActive(!costsAnAdvert);
  // OnClickedReroll answers both of these cases with a message.
  _rerollButton->SetRefusing(!AllowsRerolls() || !offer.CanAffordReroll());
}

// RerollCost is tested for its presence, not its value, so a free reroll is allowed too.
bool SymbolPicker::AllowsRerolls() const {
  return IsRerollFeatureOn() && _isRerollActive && _pickerData.IsRerollable && _pickerData.RerollCost;
}

// An advert gives a few tokens, but each reroll of the same offer costs more.
bool SymbolPicker::DoesAnAdvertPayForAReroll() const {
  const auto& adverts = *_needs->Resources.GetGameConfig().Data().InGameRvConfig;
  // With 0 tokens and a reward of 2, a price of 2 passes and a price of 3 doesn't. An empty price
  // would compare as lower than any number and pass, so callers check for it first.
  return _pickerData.RerollCurrencyOwned + adverts.RerollTokenRvConfig.TokensRewardAmount >= _pickerData.RerollCost;
}

void SymbolPicker::OnClickedRerollForAdvert() { OnClickedWatchAd(AdsManager::PickerRerollPlacement).Forget(); }

void SymbolPicker::OnClickedReroll() {
  if (!_isUndecided || IsCoolingDown()) return;
  // The tokens are checked first, so a player who lacks them reads about that even if the offer
  // can't be rerolled at all.
  if (!_pickerData.CanAffordReroll()) {
    _needs->Toasts.RequestToShowGeneralError(TooFewRerolls(), TooFewRerollsText());
  } else if (!AllowsRerolls()) {
    _needs->Toasts.RequestToShowGeneralError(CardsStay(), CardsStayText());
  } else {
    RerollRequested(/*watchRerollAd=*/false).Forget();
  }
}

void SymbolPicker::OnSkipClick() {
  if (IsCoolingDown() || !_isUndecided) return;
  // Reads the button's position before the pick is handled, while the picker is still on the
  // screen.
  _needs->Flights.ShowLuckGained(_skipButton->GetNode().WorldRect().Center());
  // The null stands for no item, so the offer ends without a picked symbol.
  HandlePick(nullptr).Forget();
}

void SymbolPicker::OnLuckModifierButtonClicked() {
  if (_pickerData.LuckModifier == 0) return;
  _luckModifierUI->SetFromDataProvider(_pickerData.LuckModifier);
  _luckModifierUI->Show().Forget();
}

// Opens with the model that ShowSymbolCount set last.
void SymbolPicker::OnSymbolCountWarningButtonClicked() { _symbolCountWarningController->Show().Forget(); }

}  // namespace client
