/*
 * Works out what is special about a pick and shows it on the bar. GetPickerModifiers compares the
 * rules of the pick with the rarities of the cards on offer and returns sentences with icons, the
 * most important first. ShowPickerModifiers calls it anew each time and chooses between the single
 * text and the row of pictures. The list behind the button is filled just when there are several
 * modifiers.
 */
#include "client/screens/picker/modifiers.h"

#include <algorithm>
#include <functional>

#include "client/state/bars/nav_bar_context.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/model/run/entity_pick.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using engine::RarityType;

namespace {

constexpr Term PicksGuaranteed{"Picker/Modifiers/Guaranteed"};
constexpr Term PicksGuaranteedAtLeast{"Picker/Modifiers/At Least"};
constexpr Term BoostedPicksGuaranteed{"Picker/Modifiers/Boosted"};
constexpr Term UpgradedPicksGuaranteed{"Picker/Modifiers/Upgraded"};
constexpr Term PickOfTheStreak{"Picker/Modifiers/Consecutive Login"};

// The weight of a rarity is its number, which lies between these.
constexpr int WeightOfTheStreak = 10;
constexpr int WeightOfUpgrades = 0;
constexpr int WeightOfBoosters = -1;

}  // namespace

std::vector<PickerModifiersItemModel> GetPickerModifiers(const engine::EntityPickEventMetadata& rules,
                                                         std::span<const RarityType> cards) {
  std::vector<PickerModifiersItemModel> modifiers;
  // Keeps the list sorted from the highest weight to the lowest at each insertion. upper_bound
  // places a modifier after those of equal weight, so for the same rarity the "Guaranteed"
  // sentence stays ahead of the "At Least" one.
  const auto add = [&modifiers](PickerModifiersItemModel modifier) {
    const auto weight = &PickerModifiersItemModel::WeightOrder;
    const auto place = std::ranges::upper_bound(modifiers, modifier.WeightOrder, std::greater(), weight);
    modifiers.insert(place, std::move(modifier));
  };
  // Never promises more than the cards hold: if two Epic items are forced but one Epic card is on
  // offer, the sentence says 1. At 0 nothing is added.
  const auto promise = [&](const Term& sentence, RarityType rarity, std::int64_t promised, std::int64_t offered) {
    const std::int64_t count = std::min(promised, offered);
    if (count == 0) return;
    // The number of the rarity serves as the weight, so Legendary comes before Epic and Epic
    // before Rare.
    add({VxTagManager::ReplaceTags(sentence(EnumLocalization::GetTextWithStyle(rarity), count)),
         "rarity." + ColourOf(rarity), static_cast<int>(rarity)});
  };
  // Common is left out, because a guaranteed Common is nothing special.
  for (const RarityType rarity : {RarityType::Rare, RarityType::Epic, RarityType::Legendary}) {
    promise(PicksGuaranteed, rarity, std::ranges::count(rules.ForceRarities, rarity),
            std::ranges::count(cards, rarity));
  }
  // No minimum is treated like a minimum of Common and adds nothing. Otherwise the rule covers the
  // whole pick: with a minimum of Rare, a total of 3 and the cards Common, Rare and Epic, the
  // sentence says 2. The comparison needs the enum to rise with rarity.
  if (const RarityType least = rules.MinimumPickRarity.value_or(RarityType::Common); least > RarityType::Common) {
    promise(PicksGuaranteedAtLeast, least, rules.TotalPickAmount,
            std::ranges::count_if(cards, [least](RarityType card) { return card >= least; }));
  }
  if (rules.SourceType == engine::SourceType::ConsecutiveLogins) add({PickOfTheStreak(), "medal", WeightOfTheStreak});

  // Upgrades and boosters are known just for symbol picks. For other picks the cast gives nothing
  // and the list is done.
  if (const auto symbols = As<const engine::SymbolPickEventMetadata>(rules)) {
    if (const std::int32_t count = symbols->ForceUpgraded; count > 0)
      add({UpgradedPicksGuaranteed(count), "green_arrow_small_upgrade", WeightOfUpgrades});
    if (const std::size_t count = symbols->ForcedBoosterIds.size())
      add({BoostedPicksGuaranteed(count), "sparkle", WeightOfBoosters});
  }
  return modifiers;
}

void PickerModifierController::Describe(Description<PickerModifierController>& type) {
  type.Members<&PickerModifierController::_modifiersIcon, &PickerModifierController::_singleModifier,
               &PickerModifierController::_plusIcon, &PickerModifierController::_moreModifiers,
               &PickerModifierController::_showButton, &PickerModifierController::_list,
               &PickerModifierController::_row>();
}

void PickerModifierController::ShowPickerModifiers(const engine::EntityPickEventMetadata& rules,
                                                   std::span<const RarityType> cards) {
  const std::vector<PickerModifiersItemModel> modifiers = GetPickerModifiers(rules, cards);
  GetNode().SetActive(!modifiers.empty());
  // Must come before the code below, which reads the first modifier.
  if (modifiers.empty()) return;
  // Pictures beyond the number of modifiers are switched off, since an earlier pick may have used
  // them. With three pictures and two modifiers, the third goes dark.
  for (std::size_t i = 0; i < _modifiersIcon.size(); ++i) {
    _modifiersIcon[i]->GetNode().SetActive(i < modifiers.size());
    if (i < modifiers.size()) _modifiersIcon[i]->SetPicture(modifiers[i].Icon);
  }
  const bool areSeveral = modifiers.size() > 1;
  _singleModifier->GetNode().SetActive(!areSeveral);
  _singleModifier->SetText(modifiers.front().Description);
  _plusIcon->SetActive(areSeveral);
  // With three pictures, a fourth modifier switches this on. It can still be found in the list.
  _moreModifiers->SetActive(modifiers.size() > _modifiersIcon.size());
  // A single modifier is already spelled out on the bar, so there is no list to open.
  _showButton->SetInteractable(areSeveral);
  if (areSeveral) FillList(modifiers);
}

void PickerModifierController::FillList(const std::vector<PickerModifiersItemModel>& modifiers) const {
  // Removes the rows of the previous pick, which would otherwise stay above the new ones.
  DestroyAllChildrenNow(*_list);
  for (const PickerModifiersItemModel& modifier : modifiers) {
    const Node& row = _row.Instantiate(*_list);
    // The search includes inactive children, so a row is filled even if its picture or label is
    // switched off in the template.
    row.GetInChildren<Image>(Inactive::Include)->SetPicture(modifier.Icon);
    row.GetInChildren<Label>(Inactive::Include)->SetText(modifier.Description);
  }
}

}  // namespace client
