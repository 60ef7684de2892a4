/*
 * Draws the offer for a relic's next level and carries out the purchase. Offer stores the relic
 * and refreshes the button, price and refill text. A tap then runs through OnClickedUpgrade and
 * TryUpgradeEquipment to LevelUp, which applies the engine's answer to the player's data.
 * Purchases may overlap, so they share one hold on the shown florins and a count of those still
 * running.
 */
#include "client/screens/item_info/relic_upgrade.h"

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/progression.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/animation/effects_controller.h"
#include "client/ui/flights/asks_for.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/logic/systems/counter/starting_counter.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using engine::MetaGameResourceType;
using platform::Operation;
using platform::Task;
namespace Words = ScriptLocalization::Code;

void RelicUpgrade::Describe(platform::Description<RelicUpgrade>& type) {
  using Self = RelicUpgrade;
  type.Members<&Self::_upgradeButton, &Self::_upgradeCostText, &Self::_upgradeCounterDropText, &Self::_upgradeAnimator,
               &Self::_upgradeEffectSeconds>()
      .Tagged(Operation::Of<&Self::OnClickedUpgrade>());
}

void RelicUpgrade::Offer(const EquipmentAsset& asset, const Relic& relic) {
  _asset = asset;
  _relic = relic;
  _upgradeButton->GetNode().SetActive(static_cast<bool>(relic));
  if (relic) ShowPrice();
  // Runs without a relic too, because it also hides the refill text left from an earlier offer.
  ShowRefill().Forget();
}

// Needs a relic that has a next level, since the cost is read without a check. Offer calls it only
// when there is a relic.
void RelicUpgrade::ShowPrice() const {
  const auto [replicas, coins] = *_relic->LevelUpCost();
  // Missing florins are shown only if the player has enough copies.
  const bool hasEnough = !IsUpgradable(*_relic) || _needs->PlayerData.CanPay(MetaGameResourceType::SoftCurrency, coins);
  // Only a cost of nothing at all reads as free. With 5 copies and 0 florins, the label shows the
  // amount 0.
  _upgradeCostText->SetText(replicas == 0 && coins == 0
                                ? Words::Free()
                                : GetCurrencyFormatted(coins, VisualResourceType::SoftCurrency, hasEnough));
  // A free upgrade doesn't show the florins' counter, because the player may not know florins yet.
  _upgradeButton->GetNode().Get<AsksFor>()->SetCurrencies(coins > 0 ? std::vector{ClientRewardType::SoftCurrency}
                                                                    : std::vector<ClientRewardType>());
  // Depends on the copies alone. With too few florins the button can still be tapped, so that
  // OnClickedUpgrade can tell the player and raise LacksFlorins.
  _upgradeButton->SetInteractable(IsUpgradable(*_relic));
  _upgradeButton->SetRefusing(!hasEnough);
}

Task<> RelicUpgrade::ShowRefill() {
  const engine::RelicEntityMetadata& metadata = _asset->Data();
  const auto refill = _relic ? GetComponents<engine::SetCounterOnRelicLevelUpComponent>(metadata, false) : nullptr;
  _upgradeCounterDropText->GetNode().SetActive(static_cast<bool>(refill));
  if (!refill) co_return;
  const std::int32_t counter = co_await _needs->MetaBridge.GetEntityIntValueProvider(metadata, *refill->CounterValue);
  // The label is held weakly and may have gone while the value was awaited, so it is checked
  // again.
  if (_upgradeCounterDropText) _upgradeCounterDropText->SetParams(counter);
}

// Asks for the florins at the moment of the tap, because they may have changed since the price was
// drawn. The copies aren't checked here: ShowPrice disables the button without them.
void RelicUpgrade::OnClickedUpgrade() {
  if (!_relic) return;
  if (_needs->PlayerData.CanPay(MetaGameResourceType::SoftCurrency, _relic->LevelUpCost()->SoftCurrencyCost))
    return TryUpgradeEquipment(_relic).Forget();
  _needs->Toasts.RequestToShowGeneralError(Words::Not_Enough_Tokens(),
                                           Words::You_Dont_Have_Enough_Tokens_To_Upgrade_This_Item());
  LacksFlorins.Invoke();
}

Task<> RelicUpgrade::TryUpgradeEquipment(Relic relic) {
  // Must come before LevelUp, which changes the florins as soon as the answer is applied. An
  // upgrade that starts while another runs finds the hold in place and takes none.
  if (!_shownFlorins) _shownFlorins = HoldShownValues(_needs->PlayerData.SoftCurrency());
  ++_playingUpgrades;
  if (co_await LevelUp(*relic)) co_await ShowUpgradeEffectSequence();
  // A failed upgrade gets here as well, so the count stays balanced. With two running, the first
  // to end leaves 1 and returns, and the second brings it to 0 and lets the florins' counter go
  // on.
  if (--_playingUpgrades > 0) co_return;
  _shownFlorins.Dispose();
  // An opened chest also holds the counter until its florins fly there. But they may have paid.
  _needs->PlayerData.SoftCurrency().EndHoldsOfShownValue();
}

// Fills in the report before the request, so that it has the level and currencies from before the
// purchase. Level index 2 is reported as level 3.
Task<bool> RelicUpgrade::LevelUp(const EquipmentInstance& relic) {
  UpgradeEquipmentAnalyticsEvent report{
      .Id = relic.Asset.Id(),
      .Level = relic.EquipmentLevelIndex() + 1,
      .RarityName = relic.RarityType(),
      .HardCurrencyBefore = static_cast<std::int32_t>(_needs->PlayerData.HardCurrency().Data().Value()),
      .SoftCurrencyBefore = static_cast<std::int32_t>(_needs->PlayerData.SoftCurrency().Data().Value())};
  const auto response = co_await _needs->MetaBridge.LevelUpEquipment(report.Id);
  // Without an answer, or if it can't be applied, no event is sent and the caller plays no effect.
  if (!response || !ApplyPlayer(*response, _needs->PlayerData)) co_return false;
  // Looks the relic up anew among the owned ones. This has to follow ApplyPlayer, because the
  // question is whether the level after the new one is within reach.
  report.HasEnoughReplicasForNextLevel = IsUpgradable(*_needs->Equipment.Owned().At(report.Id));
  _needs->Analytics.Send(report);
  co_return true;
}

Task<> RelicUpgrade::ShowUpgradeEffectSequence() {
  // Returning at once also lets the caller end its hold without the delay below.
  if (!_upgradeAnimator || !_upgradeAnimator->IsActiveAndEnabled()) co_return;
  _upgradeAnimator->SetTrigger("PlayUpgradeAnimation");
  if (const auto effects = EffectsController::unsafeInstance()) {
    effects->PlayFx(EffectType::SmallCoinBlast, _upgradeButton->GetNode().Position(), /*ignoreTimescale=*/true, 0.5f)
        .Forget();
  }
  // The caller keeps the shown florins held during this wait. It runs on unscaled time, so a
  // paused or slowed game doesn't stretch it.
  co_await DelaySeconds(_upgradeEffectSeconds, /*ignoreTimeScale=*/true);
}

}  // namespace client
