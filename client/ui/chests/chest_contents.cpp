/*
 * Turns the reward config of a chest at one level into texts and chances, and puts them on a card.
 * Create does the reading and calculating; Show only lays out the model, with the name, icon and
 * hero flag from the chest's asset. An empty text in the model means that there is nothing to
 * tell, and its label is hidden.
 */
#include "client/ui/chests/chest_contents.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/contracts/visual_resource_type.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/relics.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/logic/nodes/values/random_numbers.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/type_name.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// Equal bounds give a single number: 4 and 4 become "4", while 3 and 5 become "3 - 5".
std::string FromTo(std::int32_t least, std::int32_t most) {
  return least == most ? TellCoins(least) : fmt::format("{} - {}", TellCoins(least), TellCoins(most));
}

// Uses the first entry with this currency.
std::string AmountOf(engine::MetaGameResourceType currency, const engine::ChestRewardConfig& config) {
  for (const engine::RelicChestResourcesDataOptionEntry& entry : config.ResourcesRewards) {
    // An entry can offer several currencies. One match is enough, and the entry's total is then
    // used as it is.
    if (std::ranges::count(entry.RewardData.RewardOptions, currency) == 0) continue;
    const auto& total = entry.RewardData.TotalAmount;
    if (const auto range = total.As<const engine::RandomValueIntProvider>()) return FromTo(range->Min, range->Max);
    if (const auto constant = total.As<const engine::ConstantIntValueProvider>()) return TellCoins(constant->Value);
    // Dereferenced first, so that typeid names the actual class of the provider. After logging,
    // the loop goes on, so a later entry can still supply the amount; if none does, the text stays
    // empty.
    const auto& unknown = *total;
    CrashlyticsBridge::LogException(ShortTypeName(typeid(unknown)) + ": is not supported");
  }
  return "";
}

std::string NameOnVellum(engine::RarityType rarity) {
  return VxTagManager::ReplaceTags(EnumLocalization::GetTextWithStyle(rarity, /*lightBg=*/true));
}

// Counts how often each rarity is listed, so one that is listed twice gets a 2. The order is that
// of the enum's named values, not of the list, and an empty list gives an empty text.
std::string Guarantees(const std::vector<engine::RarityType>& rarities) {
  std::string text;
  for (const auto& rarity : NamedValues<engine::RarityType>()) {
    if (const auto count = std::ranges::count(rarities, rarity.Value)) {
      text += fmt::format("{} {} ", count, NameOnVellum(rarity.Value));
    }
  }
  return text;
}

// The value decides whether the label is visible, and the text is what it says. They are separate
// because a phrase built around an empty value is itself not empty.
void ShowUnlessEmpty(Label& label, const std::string& value, std::string text) {
  label.GetNode().SetActive(!value.empty());
  label.SetText(std::move(text));
}

}  // namespace

GachaLevelInfoModel GachaLevelInfoModel::Create(std::int32_t levelIndex, const RelicChestAsset& chest) {
  const engine::ChestRewardConfig& config = chest.Data().GetRewardConfig(levelIndex);
  GachaLevelInfoModel model;
  model.ChestAsset = chest;
  float total = 0;
  // Sums all options, even those skipped below, so the shares stay true and may add up to less
  // than 1. Chances of 70, 25 and 5 with the last one skipped give 0.70 and 0.25.
  for (const auto& option : config.RandomRelicRewards) total += option->Chance();
  for (const auto& option : config.RandomRelicRewards) {
    // Skips options without a relic, and those whose chance doesn't exceed their own lowest
    // chance.
    if (!option->Result || option->Chance() <= option->LowestChance) continue;
    // Options of the same rarity share one entry, which starts at 0, so shares of 0.2 and 0.1 add
    // up to 0.3.
    Distribution& rarity = model.GachaInfoPerRarity[option->Result->Rarity];
    rarity.Percentage += option->Chance() / total;
    rarity.Replications = FromTo(option->Result->MinReplicaAmount, option->Result->MaxReplicaAmount);
  }
  model.TokensAmount = AmountOf(engine::MetaGameResourceType::SoftCurrency, config);
  model.GemsAmount = AmountOf(engine::MetaGameResourceType::HardCurrency, config);
  // Takes the first result as the least and the last as the most, so the config has to list them
  // in ascending order: 1, 2, 3 becomes "1 - 3".
  if (const auto& amounts = config.RelicAmountGenerator; !amounts.empty()) {
    model.RelicsAmountText = FromTo(amounts.front()->Result, amounts.back()->Result);
  }
  model.RarityGuaranteedToAmount = Guarantees(chest.Data().GuaranteedRarities);
  return model;
}

void GachaLevelInfoView::Describe(Description<GachaLevelInfoView>& type) {
  type.Members<&GachaLevelInfoView::_chestIcon, &GachaLevelInfoView::_chestName, &GachaLevelInfoView::_currencies,
               &GachaLevelInfoView::_relicsAmount, &GachaLevelInfoView::_guaranteedRarityTypes,
               &GachaLevelInfoView::_rarities>();
}

void GachaLevelInfoView::Show(const GachaLevelInfoModel& model) const {
  namespace Code = ScriptLocalization::Code;
  const bool isHeroChest = model.ChestAsset->IsHeroChest();
  _chestIcon->SetPicture(model.ChestAsset->Icon());
  _chestName->SetText(model.ChestAsset->Name());
  ShowUnlessEmpty(*_relicsAmount, model.RelicsAmountText,
                  (isHeroChest ? Code::Hero_Relic_Amount : Code::Relic_Amount)(model.RelicsAmountText));
  ShowUnlessEmpty(*_guaranteedRarityTypes, model.RarityGuaranteedToAmount,
                  (isHeroChest ? Code::Hero_Relic_Type_Guaranteed_Amount
                               : Code::Relic_Type_Guaranteed_Amount)(model.RarityGuaranteedToAmount));
  std::string currencies;
  if (!model.TokensAmount.empty()) currencies += model.TokensAmount + GetCurrencyIcon(VisualResourceType::SoftCurrency);
  if (!model.GemsAmount.empty())
    currencies += " " + model.GemsAmount + GetCurrencyIcon(VisualResourceType::HardCurrency);
  // Here the text is its own test, so a chest with neither currency hides the label.
  ShowUnlessEmpty(*_currencies, currencies, currencies);

  // Hides all rows first, because the map holds only the rarities that occur and a row from an
  // earlier chest would otherwise stay visible.
  for (const Weak<Node>& row : _rarities) row->SetActive(false);
  for (const auto& [rarity, distribution] : model.GachaInfoPerRarity) {
    // The enum's value is the index, so the rows have to follow the enum's order. A rarity without
    // a row makes at() throw.
    Node& row = *_rarities.at(static_cast<std::size_t>(rarity));
    row.SetActive(true);
    row.Find("rarity")->Get<Label>()->SetText(NameOnVellum(rarity));
    // The model holds a fraction, so 0.125 is shown as "12.50%".
    row.Find("chance")->Get<Label>()->SetText(Format("{0:0.00}%", distribution.Percentage * 100));
    row.Find("copies")->Get<Label>()->SetText("×" + distribution.Replications);
  }
}

}  // namespace client
