/*
 * Decides which options the player can be offered and carries out the chosen one. An option is
 * first asked whether it is eligible, which combines its condition with what the run contains, and
 * is then performed. Performing either acts at once, passes the work to nested options, or places
 * an input state in the game's queue, where the player's answer comes later. Options that run as a
 * group are also asked how many symbols they take and whether a choice would remain without those,
 * because the group is judged before anything has been changed.
 */
#include "engine/config/run/question_mark_options.h"

#include <algorithm>
#include <utility>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/model/run/conditionals.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Make;
using platform::Object;
using platform::Ptr;

// This method is final, so a derived option can add its needs only through CanBePerformed, and the
// condition from content cannot be bypassed. No Eligibility means no condition.
bool BaseQuestionMarkOptionMetadata::IsChoiceEligible(const IGameContext& context) const {
  return (!Eligibility || Eligibility->IsConditionalMet(context)) && CanBePerformed(context);
}

// An override has to call this as well, or the condition of its option goes unchecked.
void BaseQuestionMarkOptionMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  assert.AssertIntegrity(Eligibility, source, true);
}

// No type name is given here, because each concrete option names itself and takes over this member
// through Base.
void BaseQuestionMarkOptionMetadata::Describe(platform::Description<BaseQuestionMarkOptionMetadata>& type) {
  type.Member<&BaseQuestionMarkOptionMetadata::Eligibility>("Eligibility");
}

// ---- QuestionMarkOptionMetadata: runs an action

bool QuestionMarkOptionMetadata::CanBePerformed(const IGameContext& context) const {
  return ToPerform->IsActionEligible(context);
}

void QuestionMarkOptionMetadata::PerformChoice(const IGameContext& context) const { ToPerform->PerformAction(context); }

// Passes on the number from the action, so that a group can count it: an action that removes 2
// random symbols makes this option count as 2.
std::int32_t QuestionMarkOptionMetadata::SymbolsTaken() const { return ToPerform->SymbolsTaken(); }

void QuestionMarkOptionMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                     Ptr<const Object> source) const {
  BaseQuestionMarkOptionMetadata::AssertSetupValidity(assert, container, source);
  // Unlike Eligibility, the action is used without a null test when the option is checked and
  // performed, so it is required.
  assert.AssertIntegrity(ToPerform, source, false);
}

void QuestionMarkOptionMetadata::Describe(platform::Description<QuestionMarkOptionMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Options.QuestionMarkOptionMetadata",
             "Varnhold.Core.Data")
      .Base<BaseQuestionMarkOptionMetadata>()
      .Member<&QuestionMarkOptionMetadata::ToPerform>("ToPerform");
}

// ---- QuestionMarkAndOptionMetadata: several options together

bool QuestionMarkAndOptionMetadata::CanBePerformed(const IGameContext& context) const {
  // Holds the number of symbols taken by the options before the current one, so the list order
  // matters. It is assumed that all of them would be missing from the later choice. For a removal
  // of 2 followed by a duplication, 3 duplicable symbols are enough because 3 > 2, but with only 2
  // the group is not offered.
  std::int32_t taken = 0;
  return std::all_of(Options.begin(), Options.end(), [&](const auto& option) {
    // The exchange returns the old total while storing the new one, so an option is not charged
    // for the symbols that it takes itself.
    const std::int32_t before = std::exchange(taken, taken + option->SymbolsTaken());
    return option->IsChoiceEligible(context) && option->HasChoiceWithout(before, context);
  });
}

// Lets a group inside another group count as a single option. Options that PerformChoice may later
// skip are included, so the sum is an upper estimate: 2 and 1 give 3.
std::int32_t QuestionMarkAndOptionMetadata::SymbolsTaken() const {
  std::int32_t taken = 0;
  for (const auto& option : Options) taken += option->SymbolsTaken();
  return taken;
}

void QuestionMarkAndOptionMetadata::PerformChoice(const IGameContext& context) const {
  for (const auto& option : Options) {
    // Asked again right before each option, because the ones before it may have changed the
    // inventory. An option that only queues an input state has not changed any symbols at this
    // point, as the player has yet to answer.
    if (option->IsChoiceEligible(context)) option->PerformChoice(context);
  }
}

void QuestionMarkAndOptionMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                        Ptr<const Object> source) const {
  BaseQuestionMarkOptionMetadata::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(Options, source, false);
}

void QuestionMarkAndOptionMetadata::Describe(platform::Description<QuestionMarkAndOptionMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Options.QuestionMarkAndOptionMetadata",
             "Varnhold.Core.Data")
      .Base<BaseQuestionMarkOptionMetadata>()
      .Member<&QuestionMarkAndOptionMetadata::Options>("Options");
}

// ---- QuestionMarkOrOptionMetadata: one of several options

bool QuestionMarkOrOptionMetadata::CanBePerformed(const IGameContext& context) const {
  // One eligible result is enough, since the others are left out of the draw. The condition of
  // each inner option counts too.
  return std::any_of(Options.begin(), Options.end(),
                     [&](const auto& option) { return option->Result->IsChoiceEligible(context); });
}

// At least one result must be eligible, or the draw has nothing to choose from.
void QuestionMarkOrOptionMetadata::PerformChoice(const IGameContext& context) const {
  WeightedChanceGenerator<platform::Ref<const QuestionMarkOptionMetadata>> generator(
      context.Container().GetInstance<IRandomProvider>(), Options);
  // Ineligible results are switched off in the generator, as the options from content are const.
  // If the weights are 5, 3 and 2 and the first is switched off, the others are drawn with chances
  // of 3/5 and 2/5.
  for (WeightedOption& option : generator.Chances()) option.SetEnabled(option.Result->IsChoiceEligible(context));
  generator.GenerateWeightedResult()->PerformChoice(context);
}

void QuestionMarkOrOptionMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                       Ptr<const Object> source) const {
  BaseQuestionMarkOptionMetadata::AssertSetupValidity(assert, container, source);
  // An entry can itself be null, so it is tested before its result is read. The missing result is
  // then handed to the assert tool instead of being dereferenced.
  for (const auto& option : Options) assert.AssertIntegrity(option ? option->Result : nullptr, source, false);
}

void QuestionMarkOrOptionMetadata::Describe(platform::Description<QuestionMarkOrOptionMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Options.QuestionMarkOrOptionMetadata",
             "Varnhold.Core.Data")
      .Base<BaseQuestionMarkOptionMetadata>()
      .Member<&QuestionMarkOrOptionMetadata::Options>("Options");
}

// ---- Duplicating

bool QuestionMarkDuplicateOptionMetadata::CanBePerformed(const IGameContext& context) const {
  // The same test as within a group, with no symbols missing, so the two cannot drift apart.
  return HasChoiceWithout(0, context);
}

bool QuestionMarkDuplicateOptionMetadata::HasChoiceWithout(std::int32_t symbols, const IGameContext& context) const {
  // At least one symbol must remain to be copied: with 3 duplicable symbols, 2 may be missing but
  // not 3.
  return std::ssize(GetDuplicableSymbols(context)) > symbols;
}

// Returns before anything has been copied. The list is built now, so within a group it already
// reflects removals by earlier options.
void QuestionMarkDuplicateOptionMetadata::PerformChoice(const IGameContext& context) const {
  const auto choice = Make<DuplicateSymbolInstanceInputState>();
  choice->EntityIds = GetDuplicableSymbols(context);
  context.Game()->InputQueue.AddNewInputState(choice, /*isFirst=*/false);
}

void QuestionMarkDuplicateOptionMetadata::Describe(platform::Description<QuestionMarkDuplicateOptionMetadata>& type) {
  type.Named(
          "Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Options.QuestionMarkDuplicateOptionMetadata",
          "Varnhold.Core.Data")
      .Base<BaseQuestionMarkOptionMetadata>();
}

// ---- Replacing

bool QuestionMarkReplaceSymbolsOptionMetadata::CanBePerformed(const IGameContext& context) const {
  return HasChoiceWithout(0, context);
}

bool QuestionMarkReplaceSymbolsOptionMetadata::HasChoiceWithout(std::int32_t symbols,
                                                                const IGameContext& context) const {
  // The full number must still be available, but no more than that. If 3 symbols are missing and 2
  // are to be replaced, 5 eligible ones are enough. Which symbols count depends on the strategy.
  return std::ssize(GetEligibleSymbols(context, ReplacementStrategyType)) >= symbols + NumberOfSymbolsToReplace;
}

void QuestionMarkReplaceSymbolsOptionMetadata::PerformChoice(const IGameContext& context) const {
  // The list comes from the same lookup and strategy as the eligibility test, so the player sees
  // the symbols that were counted there.
  const auto choice = Make<ReplaceSymbolsInputState>(GetEligibleSymbols(context, ReplacementStrategyType),
                                                     NumberOfSymbolsToReplace, ReplacementStrategyType);
  context.Game()->InputQueue.AddNewInputState(choice, /*isFirst=*/false);
}

void QuestionMarkReplaceSymbolsOptionMetadata::Describe(
    platform::Description<QuestionMarkReplaceSymbolsOptionMetadata>& type) {
  type.Named(
          "Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Options."
          "QuestionMarkReplaceSymbolsOptionMetadata",
          "Varnhold.Core.Data")
      .Base<BaseQuestionMarkOptionMetadata>()
      .Member<&QuestionMarkReplaceSymbolsOptionMetadata::NumberOfSymbolsToReplace>("NumberOfSymbolsToReplace")
      .Member<&QuestionMarkReplaceSymbolsOptionMetadata::ReplacementStrategyType>("ReplacementStrategyType");
}

// ---- Boosting

bool QuestionMarkSelectableBoostSymbolsOptionsMetadata::CanBePerformed(const IGameContext& context) const {
  // The player must have a choice, so there must be more symbols than picks.
  return std::ssize(GetBoostableSymbols(context)) > SymbolPicksToBoost;
}

// Copes with fewer symbols than CanBePerformed asks for. The order matters: the empty case leaves
// before the extra action runs, so the run is not changed for a boost that cannot happen.
void QuestionMarkSelectableBoostSymbolsOptionsMetadata::PerformChoice(const IGameContext& context) const {
  const auto boostable = static_cast<std::int32_t>(GetBoostableSymbols(context).size());
  if (boostable == 0) {
    context.Container().GetInstance<IDebug>().Log("No symbols to boost", DebugMessageType::Error);
    return;
  }
  if (ExtraActionsToPreform) ExtraActionsToPreform->PerformAction(context);

  const auto choice = Make<BoostSymbolInstancesInputState>();
  // With 2 boostable symbols and 3 picks, the amount is 2. The loop below then adds exactly one
  // booster id for each symbol to be boosted.
  choice->AmountToBoost = std::min(boostable, SymbolPicksToBoost);
  for (std::int32_t i = 0; i < choice->AmountToBoost; ++i) choice->BoosterIds.push_back(BoostersToApply->Get(context));
  // In the option this name is a flag, while in the input state it holds the picked symbols. They
  // are left unset if the player is to pick.
  if (BoostRandomSymbols) {
    // Looked up again, because the extra action may have changed the inventory.
    choice->BoostRandomSymbols =
        context.Container().GetInstance<IRandomProvider>().PickRandom(GetBoostableSymbols(context), SymbolPicksToBoost);
  }
  // The options for duplicating and replacing add a new input state to the queue, whereas this one
  // extends the current state.
  context.Game()->InputQueue.ExtendCurrentInputState(choice);
}

void QuestionMarkSelectableBoostSymbolsOptionsMetadata::AssertSetupValidity(IAssertTool& assert,
                                                                            IGameContainer& container,
                                                                            Ptr<const Object> source) const {
  BaseQuestionMarkOptionMetadata::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(BoostersToApply, source, false);
  // With 0 picks the option would still be offered as soon as one symbol is boostable, and would
  // then boost nothing.
  assert.IsTrue(SymbolPicksToBoost > 0, "SymbolPicksToBoost must be greater than 0", nullptr);
}

void QuestionMarkSelectableBoostSymbolsOptionsMetadata::Describe(
    platform::Description<QuestionMarkSelectableBoostSymbolsOptionsMetadata>& type) {
  type.Named(
          "Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Options."
          "QuestionMarkSelectableBoostSymbolsOptionsMetadata",
          "Varnhold.Core.Data")
      .Base<BaseQuestionMarkOptionMetadata>()
      .Member<&QuestionMarkSelectableBoostSymbolsOptionsMetadata::BoostersToApply>("BoostersToApply")
      .Member<&QuestionMarkSelectableBoostSymbolsOptionsMetadata::SymbolPicksToBoost>("SymbolPicksToBoost")
      .Member<&QuestionMarkSelectableBoostSymbolsOptionsMetadata::BoostRandomSymbols>("BoostRandomSymbols")
      .Member<&QuestionMarkSelectableBoostSymbolsOptionsMetadata::ExtraActionsToPreform>("ExtraActionsToPreform");
}

// ---- Leaving without doing anything

void QuestionMarkSkipOptionMetadata::Describe(platform::Description<QuestionMarkSkipOptionMetadata>& type) {
  // Only the shared Eligibility can be set in content. Since CanBePerformed returns true here,
  // that condition alone decides whether the player can leave this way.
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Options.QuestionMarkSkipOptionMetadata",
             "Varnhold.Core.Data")
      .Base<BaseQuestionMarkOptionMetadata>();
}

}  // namespace engine
