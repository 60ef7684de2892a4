/*
 * Moves currencies, tokens and rewards in and out of what the player and the run own. Where a
 * price is tested for eligibility, execution evaluates the amount again, and the two steps share
 * no state. Lasting currencies go through the player's resources, the shop currency and the tokens
 * are changed directly in the run's inventory, and rewards are handed to the reward controller.
 * Only the shop currency action adds an event here, and IsWatched decides whether it does.
 */
#include "engine/logic/nodes/actions/payments.h"

#include "engine/foundations/game_container.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/spin/non_deal_game_logic.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// A price is a negative change. The balance may reach exactly zero: with 5 owned, a change of -5
// passes and -6 fails.
bool CanBear(const IGameContext& context, MetaGameResourceType currency, std::int64_t change) {
  return context.Player()->Resources.GetValueByType(currency) + change >= 0;
}

// Between spins the effects write no events of their own, but the answer to the request still carries some.
bool IsWatched(const IGameContext& context) {
  if (!context.EventsContainer()) return false;
  const Ptr<IGameSpinContext> spin = context.AsSpinContext();
  // Outside a spin, having an events container is enough. Inside one, the logic must either write
  // events or be the shared NonDealGameLogicController, which is recognised by its address and not
  // by its type.
  return !spin || spin->Logic().WritesEvents() || &spin->Logic() == &NonDealGameLogicController::Instance();
}

}  // namespace

bool AddCurrencyAction::IsActionEligible(const IGameContext& context) const {
  const std::int32_t amount = AmountToAdd->Get(context);
  const MetaGameResourceType type = CurrencyType->Get(context);
  // A gain skips the balance test, so it stays possible whatever the player owns.
  return amount > 0 || CanBear(context, type, amount);
}

bool AddCurrencyAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // Widened to 64 bits before the sign is flipped below, since negating the lowest 32-bit value
  // would overflow.
  const std::int64_t amount = AmountToAdd->Get(context);
  const MetaGameResourceType type = CurrencyType->Get(context);
  // Zero moves nothing, so it is reported as not done and leaves the totals alone.
  if (amount == 0) return false;
  GameResources& resources = context.Player()->Resources;
  // A random price is drawn again here, so it may be higher than the one that was checked.
  if (!(amount > 0 ? resources.TryToAdd(type, amount) : resources.TryToConsume(type, -amount))) return false;
  // Reached only when the resources accepted the change. Prices count as negative, so a gain of 10
  // followed by a charge of 4 raises the total by 6.
  context.Game()->MetaResourcesAwarded[type] += amount;
  return true;
}

void AddCurrencyAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(AmountToAdd, source, false);
  assert.AssertIntegrity(CurrencyType, source, false);
}

void AddCurrencyAction::Describe(Description<AddCurrencyAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddCurrencyAction", "Varnhold.GameLogic")
      .Member<&AddCurrencyAction::AmountToAdd>("AmountToAdd")
      .Member<&AddCurrencyAction::CurrencyType>("CurrencyType");
}

bool AddInGameCurrencyAction::IsActionEligible(const IGameContext& context) const {
  // Held in 64 bits so that the sum below is not computed in 32.
  const std::int64_t amount = Amount->Get(context);
  return amount > 0 || context.Game()->Inventory.InGameCurrencyAmount + amount >= 0;
}

bool AddInGameCurrencyAction::TryExecute(const IGameContext& context, SourceType sourceType) const {
  // Read once, so the balance and the event carry the same number even when the provider is
  // random.
  const std::int32_t amount = Amount->Get(context);
  context.Game()->Inventory.InGameCurrencyAmount += amount;
  if (IsWatched(context)) {
    // IsWatched also passes outside a spin, so this can be null, and the event then gets the
    // unknown source.
    const Ptr<IGameSpinContext> spin = context.AsSpinContext();
    const EventSourceContext source = spin ? CreateEventSourceContext(*spin) : UnknownEventSourceContext();
    context.EventsContainer()->Events.Add(platform::Make<InGameCurrencyAddedEvent>(source, amount, sourceType));
  }
  return true;
}

void AddInGameCurrencyAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.AssertIntegrity(Amount, source, false);
}

void AddInGameCurrencyAction::Describe(Description<AddInGameCurrencyAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddInGameCurrencyAction", "Varnhold.GameLogic")
      .Member<&AddInGameCurrencyAction::Amount>("Amount");
}

// Depends on the run's toggle alone; the amount is not evaluated until the action executes.
bool AddRemoveTokensAction::IsActionEligible(const IGameContext& context) const {
  return context.Container().GetInstance<RemoveEntityController>().IsToggledOn(*context.Game());
}

bool AddRemoveTokensAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  context.Game()->Inventory.RemoveTokens += Amount->Get(context);
  return true;
}

void AddRemoveTokensAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Amount, source, false);
}

void AddRemoveTokensAction::Describe(Description<AddRemoveTokensAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddRemoveTokensAction", "Varnhold.GameLogic")
      .Member<&AddRemoveTokensAction::Amount>("Amount");
}

// As with the remove tokens, only the toggle counts, but here it is the reroll controller that
// answers.
bool AddRerollTokens::IsActionEligible(const IGameContext& context) const {
  return context.Container().GetInstance<RerollPickerController>().IsToggledOn(*context.Game());
}

bool AddRerollTokens::TryExecuteInternal(const IGameContext& context, SourceType) const {
  context.Game()->Inventory.RerollTokens += Amount->Get(context);
  return true;
}

void AddRerollTokens::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // Reports a missing Amount with a message of its own, ahead of the general integrity check.
  assert.IsNotNull(Amount, "Amount is empty", source);
  assert.AssertIntegrity(Amount, source, false);
}

void AddRerollTokens::Describe(Description<AddRerollTokens>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddRerollTokens", "Varnhold.GameLogic")
      .Member<&AddRerollTokens::Amount>("Amount");
}

// The concrete rewards are made just for this test and then dropped. An empty list is eligible,
// since all_of holds when there are no elements.
bool AddRewardToPlayerAction::IsActionEligible(const IGameContext& context) const {
  return std::ranges::all_of(Rewards->CreateConcreteRewards(context), [&](const auto& reward) {
    if (reward->Amount() >= 0) return true;
    switch (reward->Type()) {
      case RewardType::HardCurrency:
        return CanBear(context, MetaGameResourceType::HardCurrency, reward->Amount());
      case RewardType::SoftCurrency:
        return CanBear(context, MetaGameResourceType::SoftCurrency, reward->Amount());
      // Only hard and soft currency are compared with a balance here; other types do not affect
      // the answer.
      default:
        return true;
    }
  });
}

bool AddRewardToPlayerAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // Prices travel in the same list as the gains and keep their negative amounts.
  context.Container().GetInstance<IRewardLogicController>().GiveRewardsToPlayer(
      context, Rewards->CreateConcreteRewards(context), /*shouldMultiply=*/true);
  return true;
}

void AddRewardToPlayerAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.AssertIntegrity(Rewards, source, false);
}

void AddRewardToPlayerAction::Describe(Description<AddRewardToPlayerAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddRewardToPlayerAction", "Varnhold.GameLogic")
      .Member<&AddRewardToPlayerAction::Rewards>("Rewards");
}

}  // namespace engine
