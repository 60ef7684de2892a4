/*
 * Puts the actions and rules that make up an offer or an item into short English phrases. The
 * public functions walk through all records of an object and ask a chain of helpers about each:
 * Deed tries OfferedGift, which falls back on Gift, then its own list, and at last ChangedRule. An
 * empty string means that a record has nothing to tell, and it is skipped. DescribeOption joins
 * the phrases into one sentence, while GiftsOf and Upgrades serve the narrator, which has no
 * events for these things.
 */
#include "client/terminal/effects.h"

#include <fmt/format.h>

#include "client/terminal/names.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/logic/modifiers/disable_feature.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/rules/every_signal.h"
#include "engine/logic/modifiers/rules/on_spin.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/modifiers/rules/stage_number.h"
#include "engine/logic/modifiers/set_variable.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/nodes/actions/change_entity.h"
#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/logic/nodes/actions/destroy.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/picks.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/nodes/actions/target_values.h"
#include "engine/logic/nodes/conditionals/entity_state.h"
#include "engine/logic/nodes/values/entities.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/nodes/values/resource_types.h"
#include "platform/core/description.h"
#include "platform/core/visit_records.h"

namespace client {

using namespace engine;
using platform::As;
using platform::ObjectView;
using platform::Ptr;
using Path = std::span<const ObjectView>;

namespace {

// Matches the exact type, by the identity of its type record, and this is what makes the
// static_cast valid. A node of a class derived from T doesn't match and gives null. As a node has
// one type, the order of such tests doesn't change the answer.
template <class T>
Ptr<const T> Node(const ObjectView& node) {
  return node.Record == &platform::TypeOf<T>() ? static_cast<const T*>(node.Address) : nullptr;
}

// Only constants: asking anything else might take a draw from the run.
std::string Amount(Ptr<const IValueProvider<std::int32_t>> amount, std::string_view thing) {
  const auto constant = As<const ConstantIntValueProvider>(amount);
  // A constant 3 of "coin" gives "3 coins", and any other provider gives "some coins". The amount
  // keeps its sign, which Deed reads later.
  return constant ? Counted(constant->Value, thing) : fmt::format("some {}s", thing);
}

// A price has a negative amount. Empty for a node that gives none of these things.
std::string Gift(const ObjectView& node) {
  // What belongs here has no event that the narrator could tell. A gift with such an event belongs
  // in OfferedGift, or the narrator would report it twice.
  if (const auto tokens = Node<AddRerollTokens>(node)) return Amount(tokens->Amount, "reroll token");
  if (const auto tokens = Node<AddRemoveTokensAction>(node)) return Amount(tokens->Amount, "removal token");
  if (const auto money = Node<AddCurrencyAction>(node)) {
    const auto currency = As<const ConstGameResourceValueProvider>(money->CurrencyType);
    // The currency can itself be calculated during the run, and then neither its name nor its
    // amount is given.
    if (!currency) return "some florins or gems";
    // Every resource type except HardCurrency is called a florin.
    return Amount(money->AmountToAdd, currency->ResourceType == MetaGameResourceType::HardCurrency ? "gem" : "florin");
  }
  if (const auto pick = Node<EntityPickMetadataEditorProxy>(node)) {
    // Only the first of the forced rarities is named.
    return fmt::format(
        "a pick among {}{}", Counted(pick->TotalPickAmount, "symbol"),
        pick->ForceRarities.empty() ? "" : fmt::format(" ({})", platform::NameOf(pick->ForceRarities[0])));
  }
  if (Node<AddForcedRaritySymbolPickAction>(node)) return "a rarer symbol for a coming pick";
  if (Node<AddForcedBoostedSymbolPickerAction>(node)) return "boosters for the coming pick";
  return "";
}

// What events tell in a spin, but an offer has to say beforehand.
std::string OfferedGift(const ObjectView& node, const GameMetadataController& content) {
  if (const auto coins = Node<AddStageBalanceAction>(node)) return Amount(coins->AmountToAdd, "coin");
  if (const auto marks = Node<AddInGameCurrencyAction>(node)) return Amount(marks->Amount, "mark");
  if (const auto create = Node<CreateEntityAction>(node)) {
    const auto symbol = As<const ConstantEntityProvider>(create->ToSpawnProvider);
    // Two copies of a fixed symbol called Frog give "2 Frogs". If the symbol is chosen during the
    // run, they are "2 new symbols".
    return Amount(create->AmountToSpawn, symbol ? content.GetAnyEntityById(symbol->Id)->Name : "new symbol");
  }
  if (Node<SpawnSymbolFromInventory>(node)) return "copies of random symbols of yours";
  if (Node<IncreaseLuckAction>(node)) return "luck";
  if (Node<AddRewardToPlayerAction>(node)) return "a reward that outlasts the run";
  return Gift(node);
}

std::string Replacement(const QuestionMarkReplaceSymbolsOptionMetadata& option) {
  const std::string symbols = Counted(option.NumberOfSymbolsToReplace, "symbol");
  switch (option.ReplacementStrategyType) {
    case ReplacementStrategyType::RemoveOnly:
      return "give away " + symbols;
    case ReplacementStrategyType::RandomSymbol:
      return fmt::format("trade {} at random", symbols);
    case ReplacementStrategyType::RandomWithBumpedRarity:
      return fmt::format("trade {} for something rarer", symbols);
    case ReplacementStrategyType::UpgradeSymbol:
      return "upgrade " + symbols;
  }
  // Reached by a strategy without a case above. The empty text makes DescribeOption pass over the
  // option's record.
  return "";
}

// Groups have no names, so a few members stand for one.
std::string Kinds(const IsOfTypeConditional& condition, const GameMetadataController& content) {
  const auto group = As<const ConstantEntityGroupProvider>(condition.Identifier);
  if (!group) return "certain symbols";
  std::vector<std::string_view> names;
  for (const platform::Guid& id : content.GetEntityGroupById(group->GroupId)->GetAllEntityIds()) {
    // Takes the first three names in the order of the group, as in "Frog, Reed, Lily and their
    // like".
    if (names.size() < 3) names.push_back(content.GetAnyEntityById(id)->Name);
  }
  return fmt::format("{} and their like", fmt::join(names, ", "));
}

// What ends in a colon says when or for whom the next deed is done.
std::string ChangedRule(const ObjectView& node, const GameMetadataController& content) {
  // The last helper that Deed asks, so its empty string becomes the answer for the whole record. A
  // phrase without a colon is complete, while one with a colon waits for the phrase of a later
  // record.
  if (const auto vow = Node<DisableFeatureModifier>(node)) {
    return fmt::format("do without {} from now on", platform::NameOf(vow->FeatureType));
  }
  if (const auto charm = Node<SetVariableModifier>(node)) {
    const auto symbol = content.GetAnyEntityById(charm->VariableModiferId);
    // The id may belong to no entity, so the symbol is checked before its name is used.
    return fmt::format("make every {} stronger", symbol ? symbol->Name : "symbol of a kind");
  }
  if (const auto number = Node<NumericValueGameModifier>(node)) {
    // The format always writes the sign: 2 gives "+2 spins", and a cost of 0.25 gives "+25% cost".
    // Other types of numbers fall through to the empty string.
    if (number->Type == NumericParameterType::StageSpinAmount) return fmt::format("{:+g} spins", number->ToAdd);
    if (number->Type == NumericParameterType::StageCurrencyCost) return fmt::format("{:+g}% cost", number->ToAdd * 100);
  }
  if (const auto loan = Node<TemporalSymbolsGameModifier>(node)) {
    std::vector<std::string_view> names;
    for (const platform::Guid& id : loan->SymbolsToAdd) names.push_back(content.GetAnyEntityById(id)->Name);
    // Two Frogs become "2 Frogs", but a Frog and a Reed become "Frog and Reed". Testing for an
    // empty list first keeps names[0] valid.
    const bool areAlike = !names.empty() && std::ranges::count(names, names[0]) == std::ssize(names);
    if (areAlike) return fmt::format("borrow {} for the next stage", Counted(std::ssize(names), names[0]));
    return fmt::format("borrow {} for the next stage", fmt::join(names, " and "));
  }
  if (const auto rule = Node<EverySpinAmountModifier>(node)) return "every " + Amount(rule->Amount, "spin") + ":";
  if (const auto rule = Node<EveryStageAmountModifier>(node)) return "every " + Amount(rule->Amount, "stage") + ":";
  if (const auto rule = Node<OnStageNumberStartedModifier>(node)) return fmt::format("in stage {}:", rule->StageNumber);
  // Begins a sentence that the action ends: followed by UpgradeSymbolAction, it reads "let Frog,
  // Reed, Lily and their like be upgraded".
  if (const auto kinds = Node<IsOfTypeConditional>(node)) return "let " + Kinds(*kinds, content) + ":";
  if (Node<TemporalStageGameModifier>(node)) return "in the next stage:";
  if (Node<PostStagePaymentModifier>(node)) return "when it is paid:";
  if (Node<OnEntityPickModifier>(node)) return "after every pick:";
  if (Node<OnSpinModifier>(node)) return "in every spin:";
  return "";
}

std::string Deed(const ObjectView& node, const GameMetadataController& content) {
  if (const std::string gift = OfferedGift(node, content); !gift.empty()) {
    // A price arrives as a negative gift: "-20 coins" loses its sign and becomes "pay 20 coins",
    // while "20 coins" becomes "get 20 coins".
    return gift.starts_with('-') ? "pay " + gift.substr(1) : "get " + gift;
  }
  if (const auto replace = Node<QuestionMarkReplaceSymbolsOptionMetadata>(node)) return Replacement(*replace);
  if (const auto boost = Node<QuestionMarkSelectableBoostSymbolsOptionsMetadata>(node)) {
    return "boost " + Counted(boost->SymbolPicksToBoost, boost->BoostRandomSymbols ? "random symbol" : "symbol");
  }
  if (const auto loss = Node<RemoveRandomSymbolsQuestionMarkAction>(node)) {
    return "lose " + Counted(loss->Amount, "random symbol");
  }
  if (const auto bet = Node<MultiplyBalanceAction>(node)) {
    return fmt::format("multiply your coins by {:g}", bet->NewBalanceRatio);
  }
  // The word "more" is part of the thing counted, so 5 gives "pay 5 more coins".
  if (const auto more = Node<AddManaAction>(node)) return "pay " + Amount(more->Value, "more coin");
  // Has no "get" or "let" of its own, because it follows the phrase for IsOfTypeConditional.
  if (Node<UpgradeSymbolAction>(node)) return "be upgraded";
  if (Node<DestroyAllSymbolsFromInventory>(node)) return "lose all your symbols";
  if (Node<QuestionMarkDuplicateOptionMetadata>(node)) return "copy a symbol";
  if (Node<QuestionMarkSkipOptionMetadata>(node)) return "walk on";
  return ChangedRule(node, content);
}

}  // namespace

// Relies on the visitor reaching a rule before the actions that the rule governs, because the
// phrases are joined in the order of the visit.
std::string DescribeOption(const IQuestionMarkOptionMetadata& option, const GameMetadataController& content) {
  const bool isChance = platform::Is<QuestionMarkOrOptionMetadata>(option);
  std::string text;
  platform::VisitRecords(option, [&](Path path) {
    const std::string deed = Deed(path.back(), content);
    // Leaves before any separator is written, so containers and unknown records leave no stray
    // commas.
    if (deed.empty()) return;
    if (text.ends_with(':')) {
      // The colon only marks an unfinished phrase. "every 3 spins:" followed by "get 2 coins"
      // becomes "every 3 spins get 2 coins", and several rules can follow each other in this way.
      text.back() = ' ';
    } else if (!text.empty()) {
      text += isChance ? ", or " : ", ";
    }
    text += deed;
  });
  // The phrases stay in lower case here, because they continue the opening words.
  if (isChance) return "As chance has it, " + text;
  // An option without any phrase gives an empty text, which has no first letter to change.
  if (!text.empty()) text[0] = static_cast<char>(std::toupper(text[0]));
  return text;
}

std::vector<std::string> GiftsOf(Ptr<const platform::Object> component) {
  std::vector<std::string> gifts;
  platform::VisitRecords(component, [&](Path path) {
    // Asks Gift and not OfferedGift, because the narrator learns of coins, marks and new symbols
    // from their events.
    if (std::string gift = Gift(path.back()); !gift.empty()) gifts.push_back(std::move(gift));
  });
  return gifts;
}

bool Upgrades(Ptr<const platform::Object> component) {
  bool upgrades = false;
  // The visit goes on after a match, so the earlier result is kept with "or". A plain assignment
  // would let the next record overwrite it.
  platform::VisitRecords(component, [&](Path path) { upgrades = upgrades || Node<UpgradeSymbolAction>(path.back()); });
  return upgrades;
}

}  // namespace client
