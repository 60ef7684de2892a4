#include "client/screens/picker/modifiers.h"

#include <algorithm>
#include <functional>
#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/stage/spin_news.h"
#include "client/screens/picker/giver.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/api/forecast.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/player/player.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using engine::RarityType;

namespace {

constexpr Term Guaranteed{"Picker/Modifiers/Guaranteed"};
constexpr Term AtLeast{"Picker/Modifiers/At Least"};
constexpr Term BoostedPicksGuaranteed{"Picker/Modifiers/Boosted"};
constexpr Term UpgradedPicksGuaranteed{"Picker/Modifiers/Upgraded"};
constexpr Term MoreToCome{"Picker/Modifiers/More To Come"};
constexpr Term GivenBy{"Picker/Modifiers/Given By"};
constexpr Term CardsOfSkipping{"Picker/Modifiers/Cards Of Skipping"};
constexpr Term OwedForASkip{"Picker/Modifiers/Owed For A Skip"};
constexpr Term PickOfTheStreak{"Picker/Modifiers/Consecutive Login"};
constexpr Term HoldACard{"Picker/Modifiers/Hold A Card"};

// Whoever has played more has found it, or doesn't care.
constexpr std::uint32_t RunsToLearnHolding = 6;

// Rarities weigh as much as their numbers, between these.
constexpr int WeightOfTheStreak = 10;
constexpr int WeightOfUpgrades = 0;
constexpr int WeightOfBoosters = -1;

PickerModifiersItemModel GuaranteeOf(RarityType rarity, std::string sentence) {
  return {VxTagManager::ReplaceTags(std::move(sentence)), "rarity." + ColourOf(rarity), static_cast<int>(rarity)};
}

// In the words of the button that has promised it. What luck a skip brings besides isn't worth a name. Where an item
// has turned the pick into one of the run's own symbols, the promise is void.
std::optional<PickerModifiersItemModel> PayForSkipping(const engine::EntityPickEventMetadata& rules,
                                                       std::span<const RarityType> cards) {
  const bool isPromised = std::ranges::count(rules.ForceRarities, RarityType::Rare) == engine::SymbolsAfterASpin;
  const bool areAllRare = std::ranges::count(cards, RarityType::Rare) == std::ssize(cards);
  if (!isPromised || !areAllRare) return std::nullopt;
  return GuaranteeOf(RarityType::Rare, CardsOfSkipping(EnumLocalization::GetTextWithStyle(RarityType::Rare)));
}

// Of a whole pick that waits for the next spin, since there was no room for it between the stages.
std::optional<RarityType> RarityOfNextQueuedPick(const engine::SymbolPickData& promised) {
  if (promised.QueuedPickers.empty()) return std::nullopt;
  const std::vector<RarityType>& cards =
      promised.QueuedPickers.begin()[engine::NextQueuedPicker(promised)]->ForceRarities;
  const bool isWhole =
      std::ranges::count(cards, cards.empty() ? RarityType::Common : cards.front()) >= engine::SymbolsAfterASpin;
  return isWhole ? std::optional(cards.front()) : std::nullopt;
}

// Cards of one rarity may be due in several picks, which come one by one.
std::optional<PickerModifiersItemModel> PromiseForLaterPicks(const engine::GameContext& context,
                                                             const VarnholdResourceProvider& resources) {
  const engine::SymbolPickData& promised = context.Game()->SymbolPickData;
  if (engine::IsWorldsLastSpin(context)) return std::nullopt;
  const std::vector<RarityType>& due = promised.ForcedRarities;
  const auto picksOf = [&due](RarityType rarity) {
    return std::ranges::count(due, rarity) / engine::SymbolsAfterASpin;
  };
  // Single cards may have been promised before.
  const auto first = std::ranges::find_if(due, [&](RarityType rarity) { return picksOf(rarity) > 0; });
  if (first == due.end()) {
    const auto queued = RarityOfNextQueuedPick(promised);
    return queued ? std::optional(GuaranteeOf(*queued, MoreToCome(1, EnumLocalization::GetTextWithStyle(*queued))))
                  : std::nullopt;
  }
  const RarityType rarity = *first;
  const std::string cards = EnumLocalization::GetTextWithStyle(rarity);
  // Rare ones come in threes only for a pick that was skipped, in a spin that then paid the stage.
  if (rarity == RarityType::Rare) return GuaranteeOf(rarity, OwedForASkip(picksOf(rarity), cards));
  const std::string promise = MoreToCome(picksOf(rarity), cards);
  const auto givers = promised.RarityGivers | std::views::drop(first - due.begin());
  const auto giver = givers.empty() ? std::nullopt : NameGiver(givers.front(), resources);
  return GuaranteeOf(rarity, giver ? GivenBy(promise, *giver) : promise);
}

}  // namespace

std::vector<PickerModifiersItemModel> GetPickerModifiers(const engine::EntityPickEventMetadata& rules,
                                                         std::span<const RarityType> cards) {
  std::vector<PickerModifiersItemModel> modifiers;
  const auto add = [&modifiers](PickerModifiersItemModel modifier) {
    const auto weight = &PickerModifiersItemModel::WeightOrder;
    const auto place = std::ranges::upper_bound(modifiers, modifier.WeightOrder, std::greater(), weight);
    modifiers.insert(place, std::move(modifier));
  };

  // A choice of relics is always as mixed as it can be.
  const bool isOfSymbols = rules.EntityType() == engine::EntityType::Symbol;
  const auto promise = [&](const Term& sentence, RarityType rarity, std::int64_t promised, std::int64_t offered) {
    const auto count = isOfSymbols ? std::min(promised, offered) : 0;
    if (count > 0 && count < std::ssize(cards))  // of all, the cards themselves say it
      add(GuaranteeOf(rarity, sentence(EnumLocalization::GetTextWithStyle(rarity), count)));
  };
  for (const RarityType rarity : {RarityType::Rare, RarityType::Epic, RarityType::Legendary}) {
    promise(Guaranteed, rarity, std::ranges::count(rules.ForceRarities, rarity), std::ranges::count(cards, rarity));
  }
  if (rules.MinimumPickRarity > RarityType::Common) {
    const auto isGoodEnough = [&](RarityType card) { return card >= rules.MinimumPickRarity; };
    const bool isHighest = rules.MinimumPickRarity == RarityType::Legendary;
    promise(isHighest ? Guaranteed : AtLeast, *rules.MinimumPickRarity,
            rules.TotalPickAmount - std::ssize(rules.ForceRarities), std::ranges::count_if(cards, isGoodEnough));
  }
  if (rules.SourceType == engine::SourceType::ConsecutiveLogins) add({PickOfTheStreak(), "medal", WeightOfTheStreak});

  if (const auto symbols = As<const engine::SymbolPickEventMetadata>(rules)) {
    if (const std::int32_t count = symbols->ForceUpgraded; count > 0 && std::cmp_less(count, cards.size())) {
      add({.Description = UpgradedPicksGuaranteed(count),
           .Icon = "green_arrow_small_upgrade",
           .WeightOrder = WeightOfUpgrades,
           .IsOnEachCard = true});
    }
    if (const std::size_t count = symbols->ForcedBoosterIds.size()) {
      add({.Description = BoostedPicksGuaranteed(count),
           .Icon = "sparkle",
           .WeightOrder = WeightOfBoosters,
           .IsOnEachCard = true});
    }
  }
  return modifiers;
}

void PickerModifierController::Describe(Description<PickerModifierController>& type) {
  type.Members<&PickerModifierController::_icon, &PickerModifierController::_weightiest,
               &PickerModifierController::_moreModifiers, &PickerModifierController::_showButton,
               &PickerModifierController::_list, &PickerModifierController::_row>();
}

std::vector<PickerModifiersItemModel> PickerModifierController::NewsOf(const engine::EntityPickEventMetadata& rules,
                                                                       std::span<const RarityType> cards) const {
  // Late in a run nearly every pick is of such cards, and there is more to think of.
  const bool areAllPrecious = std::ranges::all_of(cards, [](RarityType card) { return card >= RarityType::Epic; });
  auto modifiers = areAllPrecious ? std::vector<PickerModifiersItemModel>() : GetPickerModifiers(rules, cards);
  const auto putFirst = [&modifiers](PickerModifiersItemModel modifier) {
    modifiers.insert(modifiers.begin(), std::move(modifier));
  };
  const bool areNewsFresh = !_gameData->IsBeforeAStagesFirstSpin();  // or else the map has told them
  if (const auto idle = NewsOfIdle(*_run); idle && areNewsFresh)
    putFirst({.Description = idle->Text, .Icon = idle->Picture});
  if (const auto absent = NewsOfAbsent(*_run, *_gameData, *_resourceProvider); absent && areNewsFresh)
    putFirst({.Description = absent->Text, .Icon = absent->Picture});
  if (rules.EntityType() == engine::EntityType::Symbol) {
    const engine::GameContext context = _contexts->GetGameContext(nullptr, nullptr);
    // The scripted runs skip a pick of their own accord, and the other picks are as good for who has skipped nothing.
    const bool isAfterASpin = rules.MinimumPickRarity && rules.SourceType != engine::SourceType::StageEndEvent;
    if (const auto pay =
            isAfterASpin && !_gameData->IsInTutorial().Value() ? PayForSkipping(rules, cards) : std::nullopt) {
      std::erase_if(modifiers,
                    [&](const auto& guarantee) { return guarantee.Icon == pay->Icon; });  // of the same cards
      putFirst(*pay);
    }
    if (const auto promise = PromiseForLaterPicks(context, *_resourceProvider)) putFirst(*promise);
  }
  if (areNewsFresh) {
    std::vector<SpinNews> allNews = NewsOfSpin(*_run);
    if (std::optional<SpinNews> theft = NewsOfRobbers(*_run, *_resourceProvider))
      allNews.insert(std::ranges::find_if(allNews, &SpinNews::IsOfALegend), std::move(*theft));
    for (const SpinNews& news : allNews) {
      const Ref<const SymbolInstance>& newcomer = news.Newcomer;
      std::string details = newcomer ? _parser->GetItemDescription(newcomer->Asset.Id(), newcomer->IsUpgraded,
                                                                   /*showRelicUpgradeNumbers=*/false)
                                     : news.Details;
      putFirst({.Description = news.Text, .Icon = news.Picture, .Details = std::move(details)});
    }
  }
  if (modifiers.empty() && MayLearn(rules)) putFirst({HoldACard(), "book"});
  return modifiers;
}

void PickerModifierController::ShowPickerModifiers(const engine::EntityPickEventMetadata& rules,
                                                   std::span<const RarityType> cards) {
  const std::vector<PickerModifiersItemModel> modifiers = NewsOf(rules, cards);
  _yielding = {};
  GetNode().SetActive(!modifiers.empty());
  if (modifiers.empty()) return;
  // Tabs that the player has unfolded lie over all but its end.
  _yielding = _tabs->IsLeftOpen.Subscribe([this](bool areOpen) { GetNode().SetActive(!areOpen); });
  _icon->SetPicture(modifiers.front().Icon);
  _weightiest->SetText(modifiers.front().Description);
  const bool isThereMore =
      !modifiers.front().Details.empty() ||
      std::ranges::any_of(modifiers | std::views::drop(1), [](const auto& modifier) { return !modifier.IsOnEachCard; });
  _moreModifiers->SetActive(isThereMore);
  _showButton->SetInteractable(isThereMore);
  if (isThereMore) FillList(modifiers);
}

// A held card also tells what its words mean. The scripted runs have enough to say.
bool PickerModifierController::MayLearn(const engine::EntityPickEventMetadata& rules) const {
  const auto& statistics = _contexts->GetGameContext(nullptr, nullptr).Player()->Progress.StatisticsTracker;
  return rules.EntityType() == engine::EntityType::Symbol && !_gameData->IsInTutorial().Value() &&
         statistics.GamesPlayed < RunsToLearnHolding;
}

void PickerModifierController::FillList(const std::vector<PickerModifiersItemModel>& modifiers) const {
  DestroyAllChildrenNow(*_list);
  for (const PickerModifiersItemModel& modifier : modifiers) {
    const Node& row = _row.Instantiate(*_list);
    row.GetInChildren<Image>(Inactive::Include)->SetPicture(modifier.Icon);
    row.GetInChildren<Label>(Inactive::Include)->SetText(modifier.Description);
    Node& details = *row.Find("details");
    details.SetActive(!modifier.Details.empty());
    details.GetInChildren<Label>(Inactive::Include)->SetText(modifier.Details);
  }
}

}  // namespace client
