/*
 * Checks the question at the head of the run's queue against the current inventory and content.
 * BringQuestionsInLine lets the overload of HasAnswer for the question's kind trim the question in
 * place and tell whether anything is left to choose. A question without an answer is logged and
 * removed, and the next one is checked, until one can be answered or the queue is empty. A stage's
 * question about replacing symbols may get a picker in its place, which is then checked like the
 * others.
 */
#include "engine/logic/run/open_questions.h"

#include <algorithm>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/entity_picks.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/run/stage_end_events.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::As;
using platform::Ref;

namespace {

const GameMetadataController& ContentOf(const IGameContext& context) {
  return context.Container().GetInstance<GameMetadataController>();
}

bool IsAmong(const std::vector<InstanceId>& ids, InstanceId id) { return std::ranges::count(ids, id) > 0; }

platform::OrderedSet<InstanceId> SetOf(const std::vector<InstanceId>& ids) {
  platform::OrderedSet<InstanceId> set;
  for (const InstanceId id : ids) set.Add(id);
  return set;
}

// False for an entity that a run gets only once and has received since it was offered.
bool CanBeHad(const IGameContext& context, const IEntityMetadataReferences& offered) {
  // An entity that content no longer knows gives null here and counts as impossible, just like one
  // that has been used up.
  const auto entity = ContentOf(context).GetAnyEntityById(offered.EntityId());
  return entity && !(entity->GetComponents(/*isUpgraded=*/false).Has<OnePerGameComponent>(true) &&
                     OnePerGameComponent::WasConsumed(context, entity->Id));
}

// Returns nothing if no options can be drawn, because the run must go on anyway.
Ref<EntityPickInputState> TryDrawPicker(const IGameContext& context, Ref<const EntityPickEventMetadata> picker) {
  try {
    return context.Container().GetInstance<IEntityPickInputStateFactory>().Create(context, std::move(picker));
  } catch (const std::exception& exception) {
    context.Container().GetInstance<IDebug>().Log(exception);
    return nullptr;
  }
}

// ---- One overload for each kind of question: removes what is no longer possible, and returns whether an answer is
// left

bool HasAnswer(const IGameContext& context, const PreSpinInputState&) {
  return context.Game()->StageData.RemainingStageSpins > 0;
}

bool HasAnswer(const IGameContext& context, EntityPickInputState& question) {
  if (!question.PickMetadata) return false;
  auto& options = question.EntityMetadataReferencesList;
  // The null test must come first, because CanBeHad gets the option by reference.
  std::erase_if(options, [&](const auto& option) { return !option || !CanBeHad(context, *option); });
  if (!options.empty()) return true;
  // The new draw is copied into the existing question, so the queue keeps the same object. Since
  // options refers to a member of question, the last line looks at the new list. If the draw
  // fails, the list is still empty and the question has no answer.
  if (const auto redrawn = TryDrawPicker(context, question.PickMetadata)) question = *redrawn;
  return !options.empty();
}

bool HasAnswer(const IGameContext& context, const PostPickerUpgradeRvOfferInputState& question) {
  return IsAmong(GetUpgradableSymbols(context), question.TargetSymbolInstanceId);
}

bool HasAnswer(const IGameContext& context, const PostPickerBoostRvOfferInputState& question) {
  return IsAmong(GetBoostableSymbols(context), question.TargetSymbolInstanceId) &&
         ContentOf(context).GetEntityBoosterById(question.PickedBoosterId);
}

bool HasAnswer(const IGameContext& context, BoostSymbolInstancesInputState& question) {
  std::erase_if(question.BoosterIds,
                [&](const platform::Guid& id) { return !ContentOf(context).GetEntityBoosterById(id); });
  const std::vector<InstanceId> boostable = GetBoostableSymbols(context);
  // The smallest of three limits: with 4 boostable symbols, 2 known boosters and 3 boosts
  // promised, the amount becomes 2. It can only shrink, so a question does not grow again when new
  // symbols arrive.
  question.AmountToBoost = static_cast<std::int32_t>(
      std::min({std::ssize(boostable), std::ssize(question.BoosterIds), std::ptrdiff_t{question.AmountToBoost}}));

  auto& drawn = question.BoostRandomSymbols;
  // Symbols drawn earlier are kept while all of them can still be boosted and there are not too
  // many. With an amount of 2, a draw of 3 symbols is replaced as a whole, and so is a draw of 2
  // in which one can no longer be boosted.
  const bool isOvertaken = std::ssize(drawn) > question.AmountToBoost ||
                           std::ranges::any_of(drawn, [&](InstanceId id) { return !IsAmong(boostable, id); });
  if (isOvertaken) {
    drawn = context.Container().GetInstance<IRandomProvider>().PickRandom(boostable, question.AmountToBoost);
  }
  return question.AmountToBoost > 0;
}

bool HasAnswer(const IGameContext& context, DuplicateSymbolInstanceInputState& question) {
  // The list is rebuilt rather than filtered, so symbols that have become duplicable since the
  // question was asked are also offered.
  question.EntityIds = GetDuplicableSymbols(context);
  return !question.EntityIds.empty();
}

bool HasAnswer(const IGameContext& context, ReplaceSymbolsInputState& question) {
  question.SupportedEntityIds = SetOf(GetEligibleSymbols(context, question.ReplacementStrategyType));
  // Fewer symbols than planned are enough here: if 3 should be replaced and 2 are eligible, the
  // amount becomes 2, and only at 0 is the question lost. TryEnqueueReplaceSymbolsInputState is
  // stricter and turns to the fallback as soon as one symbol is missing.
  question.AmountToReplace =
      std::min(question.AmountToReplace, static_cast<std::int32_t>(question.SupportedEntityIds.Count()));
  return question.AmountToReplace > 0;
}

// If all options of a question mark have become impossible, any answer is accepted.
bool HasAnswer(const IGameContext& context, const QuestionMarkInputState& question) {
  return bool(ContentOf(context).GetQuestionMarkEventById(question.QuestionMarkMetadataId));
}

bool HasAnswer(const IGameContext& context, const LootGoblinEscapingInputState& question) {
  return bool(context.Game()->Inventory.GetSymbolByInstanceId(question.LootGoblinInstanceId));
}

bool HasAnswer(const IGameContext& context, const BoosterPackIAPOfferInputState& question) {
  const auto pack = ContentOf(context).GetBoosterPackById(question.PackId);
  return pack && pack->IsApplicable(context.Game()->Inventory, ContentOf(context));
}

bool CanBeHad(const IGameContext& context, const Ref<IInGameShopOfferMetaData>& offer) {
  if (const auto entity = As<const InGameEntityShopOffer>(offer)) {
    return entity->MetadataReferences && CanBeHad(context, *entity->MetadataReferences);
  }
  const auto pack = As<const InGameBoosterPackShopOffer>(offer);
  // Offers of other types refer to nothing that is checked here, so they stay unless they are
  // null.
  return pack ? bool(ContentOf(context).GetBoosterPackById(pack->BoosterPackId)) : bool(offer);
}

// Always true, because the player can always leave the shop.
bool HasAnswer(const IGameContext& context, InGameShopInputState& shop) {
  for (auto* const offers : {&shop.Symbols, &shop.Items, &shop.BoosterPacks}) {
    std::erase_if(*offers, [&](const auto& offer) { return !CanBeHad(context, offer); });
  }
  // Without a boostable symbol, the packs stay in the list and are only marked as unavailable.
  // Nothing here sets the flag back to true.
  if (GetBoostableSymbols(context).empty()) {
    for (const auto& offer : shop.BoosterPacks) {
      if (const auto pack = As<InGameBoosterPackShopOffer>(offer)) pack->IsAvailable = false;
    }
  }
  if (shop.UpgradeSymbolData.Price) shop.UpgradeSymbolData.SupportedEntities = SetOf(GetUpgradableSymbols(context));
  return true;
}

// ---- All kinds

template <class... Kinds>
bool HasAnswerAsOneOf(const IGameContext& context, IGameInputState& question) {
  // For each kind, the term is true at once if the question is of another kind; otherwise the cast
  // selects that kind's overload. A question that matches no kind therefore has an answer. A new
  // kind needs an overload above this template and an entry in the list below, or it is never
  // checked.
  return ((!platform::Is<Kinds>(question) || HasAnswer(context, static_cast<Kinds&>(question))) && ...);
}

// The other kinds refer to nothing that can disappear.
bool HasAnswer(const IGameContext& context, IGameInputState& question) {
  return HasAnswerAsOneOf<PreSpinInputState, EntityPickInputState, PostPickerUpgradeRvOfferInputState,
                          PostPickerBoostRvOfferInputState, BoostSymbolInstancesInputState,
                          DuplicateSymbolInstanceInputState, ReplaceSymbolsInputState, QuestionMarkInputState,
                          LootGoblinEscapingInputState, BoosterPackIAPOfferInputState, InGameShopInputState>(context,
                                                                                                             question);
}

// Some stages end with replacing symbols. If there are none to replace, their fallback picker is used instead.
Ref<IGameInputState> InsteadOf(const IGameContext& context, const IGameInputState& question) {
  if (!platform::Is<ReplaceSymbolsInputState>(question) || !context.Game()->StageData.WasAwarded) return nullptr;
  // The event is looked up again from the stage, because the question itself does not hold the
  // fallback picker. The result is null if the stage ends in another way.
  const auto event = As<const ReplaceSymbolsStageEndEventMetadata>(GetStageMetadata(context)->EndEvent);
  return event ? TryDrawPicker(context, BuildFallbackPicker(context, *event)) : nullptr;
}

}  // namespace

void BringQuestionsInLine(const IGameContext& context) {
  PlayerInputState& queue = context.Game()->InputQueue;
  // The question is held in a local Ref because InsteadOf still reads it after it has left the
  // queue. Each round removes one question, and a fallback is a picker, for which InsteadOf gives
  // nothing, so the loop comes to an end.
  while (const Ref<IGameInputState> question = queue.CurrentState()) {
    if (HasAnswer(context, *question)) return;
    context.Container().GetInstance<IDebug>().Log(question->ToString() + " is passed over: no answer is left",
                                                  DebugMessageType::Log);
    queue.Remove(*question);
    // The replacement goes to the front, so that it is asked in the place of the lost question and
    // the next round checks it first.
    if (auto instead = InsteadOf(context, *question)) queue.AddNewInputState(std::move(instead), /*isFirst=*/true);
  }
}

}  // namespace engine
