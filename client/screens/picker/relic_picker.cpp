/*
 * Adds to the base picker what an offer of relics needs: the panel with the run's relics, the luck
 * bar and the conditions of a reroll. DisplayInternal fills these and subscribes to the player's
 * relics and gems for as long as the offer is displayed. A change of either rebuilds _pickerData
 * from the same engine state, and RefreshRerollButton derives the buttons, badge and tooltip text
 * from it. A click on the reroll button then reads the same data to choose between a tooltip, a
 * reroll and an offer of gems.
 */
#include "client/screens/picker/relic_picker.h"

#include "client/contracts/client_reward_data.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/relics/relic_panel.h"
#include "client/screens/picker/luck/relic_luck_bar.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/tooltips/tooltip.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/model/run/input_states.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term ChooseARelic{"Picker/Choose A Relic"};
constexpr Term ChooseAHeroRelic{"Picker/Choose A Hero Relic"};

}  // namespace

void RelicPicker::Describe(Description<RelicPicker>& type) {
  type.Base<BasePicker>()
      .Members<&RelicPicker::_title, &RelicPicker::_relicHeroImage, &RelicPicker::_relicPanelController,
               &RelicPicker::_pickerRelicLuckController, &RelicPicker::_relicLuckRerollTextTemplate,
               &RelicPicker::_rvRelicRerollButton, &RelicPicker::_relicsAmountTemplate,
               &RelicPicker::_notEnoughRelicsTooltip, &RelicPicker::_notEnoughRelicsTooltipText>()
      .Tagged(Operation::Of<&RelicPicker::OnClickedRerollWithRv>());
}

void RelicPicker::DisplayInternal(DisposalList& display) {
  const bool isHeroRelic = _pickerData.PickerStateType == PickerStateType::HeroRelics;
  // The focus belongs to this display and ends with it, like the subscriptions below.
  _relicPanelController->FocusFirstEmptySlot(isHeroRelic).AddTo(display);
  _relicHeroImage->GetNode().SetActive(isHeroRelic);
  _relicHeroImage->SetPicture(_needs->Resources.GetHero(_needs->GameData.CurrentHero()).Sprite());

  const auto& luck = _needs->Resources.GetGameConfig().Data().RelicPickerConfig->RelicPickerLuckConfig;
  _relicLuckRerollTextTemplate->SetParams(luck.PointsFromReroll, luck.PointsFromPick);
  _pickerRelicLuckController->SetData(_pickerData.RelicLuckLevelIndex, _pickerData.RelicLuckStepIndex);

  // Updates the cards, because the player can upgrade relics, buy gems or open chests in the shop while the offer is
  // open.
  _needs->Equipment.Owned().ObserveReplace().Subscribe([this] { InitializePickerOptions(); }).AddTo(display);
  // Skips the first value, since only later changes call for a refresh. A changed number of relics
  // matters as well, because the reroll depends on it.
  MergeWithoutReturnValue(_needs->PlayerData.HardCurrency().Data().Skip(1),
                          _needs->Equipment.Owned().ObserveCountChanged())
      .Subscribe([this] { RefreshRelicRerollOption(); })
      .AddTo(display);
}

void RelicPicker::ShowWords() {
  BasePicker::ShowWords();
  _title->SetText(_pickerData.PickerStateType == PickerStateType::HeroRelics ? ChooseAHeroRelic() : ChooseARelic());
}

// Changes can still arrive after the player has chosen, and the data must then stay as it was.
// Otherwise the price, the gems and the relic counts are worked out anew, while the cards are left
// alone.
void RelicPicker::RefreshRelicRerollOption() {
  if (!_isUndecided) return;
  _pickerData = _needs->Offers.Create(_pickerData.EntityPickInputState);
  RefreshRerollButton();
  _pickerRelicLuckController->SetData(_pickerData.RelicLuckLevelIndex, _pickerData.RelicLuckStepIndex);
}

void RelicPicker::RefreshRerollButton() {
  BasePicker::RefreshRerollButton();
  const std::optional<PickerRelicsRerollData>& relics = _pickerData.RelicsRerollData;
  _rerollButton->SetInteractable(IsRerollFeatureOn());
  _rerollButton->SetRefusing(LacksRelics());
  _rvRelicRerollButton->SetActive(relics && relics->HasRvReroll && _pickerData.CanAffordReroll() &&
                                  CanRerollWithAdvert(AdsManager::RelicPickerRerollPlacement));
  // With 5 relics of 8 required the badge is visible, and the tooltip's number is 3. With 9 of 8
  // the badge is hidden.
  _relicsAmountTemplate->GetNode().Parent()->SetActive(relics &&
                                                       relics->RequiredRelicsAmount >= relics->OwnedRelicsAmount);
  // Without relic data the badge and the advert button are already hidden, so their old numbers
  // don't show.
  if (!relics) return;
  _relicsAmountTemplate->SetParams(relics->OwnedRelicsAmount, relics->RequiredRelicsAmount);
  _notEnoughRelicsTooltipText->SetParams(relics->RequiredRelicsAmount - relics->OwnedRelicsAmount);
}

// A lack of relics is checked before the price, because gems can't make up for it. Gems are
// offered only if a price is known.
void RelicPicker::OnClickedReroll() {
  if (!_isUndecided || IsCoolingDown()) return;
  if (LacksRelics()) {
    _notEnoughRelicsTooltip->Show();
  } else if (_pickerData.IsRerollable || _pickerData.CanAffordReroll()) {
    RerollRequested(/*watchRerollAd=*/false).Forget();
  } else if (_pickerData.RerollCost) {
    OfferMissingGems(_needs->Store);
  }
}

void RelicPicker::OnClickedRerollWithRv() { OnClickedWatchAd(AdsManager::RelicPickerRerollPlacement).Forget(); }

// Returns the luck bar's task, so that the base picker can wait for it. The hook for a pick does
// the same with the points for a pick.
Task<> RelicPicker::OnClickedRerollInternal() { return _pickerRelicLuckController->AddRerollAmountToLuckPicker(); }

Task<> RelicPicker::HandlePickInternal() { return _pickerRelicLuckController->AddRelicChosenAmountToLuckPicker(); }

}  // namespace client
