#include "client/screens/picker/modifiers.h"

#include <algorithm>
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

PickerModifiersItemModel GuaranteeOf(RarityType rarity, std::string sentence) {
  return {VxTagManager::ReplaceTags(std::move(sentence)), "rarity." + ColourOf(rarity)};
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
  if (rules.SourceType == engine::SourceType::ConsecutiveLogins) modifiers.push_back({PickOfTheStreak(), "medal"});

  // A choice of relics is always as mixed as it can be.
  const bool isOfSymbols = rules.EntityType() == engine::EntityType::Symbol;
  const auto promise = [&](const Term& sentence, RarityType rarity, std::int64_t promised, std::int64_t offered) {
    const auto count = isOfSymbols ? std::min(promised, offered) : 0;
    if (count > 0 && count < std::ssize(cards))  // of all, the cards themselves say it
      modifiers.push_back(GuaranteeOf(rarity, sentence(EnumLocalization::GetTextWithStyle(rarity), count)));
  };
  for (const RarityType rarity : {RarityType::Legendary, RarityType::Epic, RarityType::Rare}) {
    promise(Guaranteed, rarity, std::ranges::count(rules.ForceRarities, rarity), std::ranges::count(cards, rarity));
    if (rules.MinimumPickRarity != rarity) continue;
    promise(rarity == RarityType::Legendary ? Guaranteed : AtLeast, rarity,
            rules.TotalPickAmount - std::ssize(rules.ForceRarities),
            std::ranges::count_if(cards, [&](RarityType card) { return card >= rarity; }));
  }

  if (const auto symbols = As<const engine::SymbolPickEventMetadata>(rules)) {
    if (const std::int32_t count = symbols->ForceUpgraded; count > 0 && std::cmp_less(count, cards.size())) {
      modifiers.push_back(
          {.Description = UpgradedPicksGuaranteed(count), .Icon = "green_arrow_small_upgrade", .IsOnEachCard = true});
    }
    if (const std::size_t count = symbols->ForcedBoosterIds.size())
      modifiers.push_back({.Description = BoostedPicksGuaranteed(count), .Icon = "sparkle", .IsOnEachCard = true});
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
  std::vector<PickerModifiersItemModel> news;
  const auto tell = [&](const SpinNews& one) {
    const Ref<const SymbolInstance>& newcomer = one.Newcomer;
    std::string details = newcomer ? _parser->GetItemDescription(newcomer->Asset.Id(), newcomer->IsUpgraded,
                                                                 /*showRelicUpgradeNumbers=*/false)
                                   : one.Details;
    news.push_back({.Description = one.Text, .Icon = one.Picture, .Details = std::move(details)});
  };
  const bool areNewsFresh = !_gameData->IsBeforeAStagesFirstSpin();  // or else the map has told them
  if (areNewsFresh) {
    std::vector<SpinNews> ofSpin = NewsOfSpin(*_run);
    if (std::optional<SpinNews> theft = NewsOfRobbers(*_run, *_resourceProvider))
      ofSpin.insert(std::ranges::find_if_not(ofSpin, &SpinNews::IsOfALegend), std::move(*theft));
    std::ranges::for_each(ofSpin, tell);
  }

  std::optional<PickerModifiersItemModel> pay;
  if (rules.EntityType() == engine::EntityType::Symbol) {
    const engine::GameContext context = _contexts->GetGameContext(nullptr, nullptr);
    if (auto promise = PromiseForLaterPicks(context, *_resourceProvider)) news.push_back(std::move(*promise));
    // The scripted runs skip a pick of their own accord, and the other picks are as good for who has skipped nothing.
    const bool isAfterASpin = rules.MinimumPickRarity && rules.SourceType != engine::SourceType::StageEndEvent;
    if (isAfterASpin && !_gameData->IsInTutorial().Value()) pay = PayForSkipping(rules, cards);
    if (pay) news.push_back(*pay);
  }

  if (areNewsFresh) {
    if (const auto absent = NewsOfAbsent(*_run, *_gameData, *_resourceProvider)) tell(*absent);
    if (const auto idle = NewsOfIdle(*_run)) tell(*idle);
  }

  // Late in a run nearly every pick is of such cards, and there is more to think of.
  if (std::ranges::any_of(cards, [](RarityType card) { return card < RarityType::Epic; })) {
    for (PickerModifiersItemModel& modifier : GetPickerModifiers(rules, cards)) {
      if (!pay || modifier.Icon != pay->Icon) news.push_back(std::move(modifier));  // or else it is of the same cards
    }
  }
  if (news.empty() && MayLearn(rules)) news.push_back({HoldACard(), "book"});
  return news;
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
