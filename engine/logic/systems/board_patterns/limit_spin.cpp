/*
 * Caps what a spin pays and carries the excess over in the holder's counter. For each holder, the
 * signal handler first pays out what the counter kept and then, unless the toll is met, finds the
 * payers, computes a common share and multiplies their gains by it. The gains of the containers
 * are shared state, so a later holder works with what an earlier one has left. Sums over payers
 * are taken before the board's multiplier, while the limit and the counter are in coins after it,
 * hence the conversions.
 */
#include "engine/logic/systems/board_patterns/limit_spin.h"

#include <algorithm>
#include <cmath>

#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/board_patterns/board_pattern.h"
#include "engine/model/board/board.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

namespace {

// Cells come before relics. This order decides which payer is marked as the first in the events,
// and which of several equal ones counts as the greatest.
std::vector<IBoardContainer*> FindPayers(IGameSpinContext& context, const LimitSpinComponent& component) {
  std::vector<IBoardContainer*> payers;
  const auto add = [&](IBoardContainer& container) {
    if (container.Gains.CalculatedResult() <= 0) return;
    if (component.Whose->Get(GameSpinContext(context, nullptr, GetEntityOrEmpty(container, context))))
      payers.push_back(&container);
  };
  for (Cell* const cell : context.Board()->Cells()) add(*cell);
  for (BaseEntityContainer* const relic : context.Board()->Relics()) add(*relic);
  return payers;
}

// No multiplication that others could answer with one of their own.
void Reduce(IGameSpinContext& context, IBoardContainer& payer, float share) {
  // The gains change even if no events are written; just the history row and the event depend on
  // that.
  payer.Gains.Multipliers *= share;
  if (!context.Logic().WritesEvents()) return;
  context.Logic().RegisterHistoryRow(
      CellHistoryRow::CreateMultiply(context.Source(), share, GetEntityOrEmpty(payer, context)));
  context.Logic().RegisterEvent(
      context, platform::Make<CellMultipliedEvent>(CreateEventSourceContext(context), CellDTO::Map(payer), share));
}

std::int64_t PaidBy(const IBoardContainer& payer, float share) {
  // Works on a copy, so that a share can be tried out without touching the payer.
  auto gains = payer.Gains;
  gains.Multipliers *= share;
  return gains.CalculatedResult();
}

double PaidWith(const std::vector<IBoardContainer*>& payers, float share) {
  double sum = 0;
  for (const IBoardContainer* const payer : payers) sum += static_cast<double>(PaidBy(*payer, share));
  return sum;
}

// Each share is rounded up, and so all together would pay more.
float ShareThatPaysNoMoreThan(double most, const std::vector<IBoardContainer*>& payers) {
  // Bounds the loop, because rounding up can keep the sum above the limit however small the share
  // gets.
  constexpr int MostCorrections = 20;
  float share = 1;
  double paid = PaidWith(payers, share);
  for (int i = 0; i < MostCorrections && paid > most; ++i, paid = PaidWith(payers, share))
    share *= static_cast<float>(most / paid);
  return share;
}

// To the coin, whatever has multiplied its cell or the board.
void GiveBack(IGameSpinContext& context) {
  // The counter covers all invested spins, and the gain is for one: 7 with 2 invested gives 3. A
  // counter smaller than the investment gives 0, and nothing is paid.
  const std::int32_t ofEachSpin = context.Source()->WrappedEntity().Counter() / context.Board()->SpinAmountInvested();
  if (ofEachSpin <= 0) return;
  // The cell's multiplier is reset and the board's divided out, so that the coins arrive as they
  // were kept: 30 under a board multiplier of 3 is added as 10.
  context.Source()->Container->Gains.Multipliers = 1;
  context.Logic().AddValueGain(context, std::llround(ofEachSpin / double{context.Board()->EntireBoardMultiplier}),
                               /*logInHistory=*/true);
  context.Logic().AddToEntityCounter(context, -ofEachSpin, /*ignoreSpinInvestment=*/false);
}

bool PaysTheToll(IGameSpinContext& context) {
  const Board& board = *context.Board();
  // Reaching the cost exactly is enough: a balance of 50 and a gain of 20 with 2 spins invested
  // meet a cost of 90.
  return context.Game()->StageData.Balance + board.CalculateTotalGain() * board.SpinAmountInvested() >=
         GetStageMetadata(context)->GetModifiedCost(context);
}

void Limit(IGameSpinContext& context, const LimitSpinComponent& component) {
  if (PaysTheToll(context)) return;
  const std::vector<IBoardContainer*> payers = FindPayers(context, component);
  // Brings the limit to the scale of the payers' gains: 25 under a board multiplier of 2 becomes
  // 13.
  const double most = std::ceil(component.Most->Get(context) / double{context.Board()->EntireBoardMultiplier});
  const double earned = PaidWith(payers, 1);
  if (earned <= most) return;
  // Example: three payers have 5 each and the limit is 7. The share 7/15 gives 3 each after
  // rounding up, which is 9, so it is corrected by 7/9 and gives 2 each, which is 6.
  const float share = ShareThatPaysNoMoreThan(most, payers);
  // What is lacking then is paid by who pays most, where it changes least: two full spins have to make a whole toll.
  const IBoardContainer& greatest = **std::ranges::max_element(
      payers, {}, [](const IBoardContainer* payer) { return payer->Gains.CalculatedResult(); });
  // The missing coins go on top of the greatest payer's part: in the example 2 + 1 = 3. The max
  // keeps a sum that is still above the limit from lowering that part.
  const double whole = static_cast<double>(PaidBy(greatest, share)) + std::max(most - PaidWith(payers, share), 0.0);
  const double before = static_cast<double>(greatest.Gains.BaseValue) * double{greatest.Gains.Multipliers};
  constexpr double BeforeItIsRoundedUp = 0.5;
  // Aims half a coin below the whole number, so that rounding up lands on it despite small float
  // errors: (3 - 0.5) / 5 = 0.5, and 2.5 becomes 3. It has to be computed before the loop, which
  // changes the gains it is based on.
  const auto shareOfGreatest = static_cast<float>((whole - BeforeItIsRoundedUp) / before);
  for (IBoardContainer* const payer : payers) {
    RegisterComplexComponentEvent(context, component,
                                  BaseActionWrapperComponent::ComplexEventData{payer == payers.front(), {}},
                                  std::array{payer});
    Reduce(context, *payer, payer == &greatest ? shareOfGreatest : share);
  }
  // After the loop, a share of 1 yields the reduced pay. In the example 15 - 7 = 8 are kept, or 16
  // under a board multiplier of 2.
  const double kept = (earned - PaidWith(payers, 1)) * double{context.Board()->EntireBoardMultiplier};
  context.Logic().AddToEntityCounter(context, CutToWhole<std::int32_t>(kept), /*ignoreSpinInvestment=*/false);
}

}  // namespace

void LimitSpinSystem::OnSignalReceived(const PreSpinEndedSignal& signal) {
  IGameSpinContext& spin = signal.Context;
  const auto limiting = GameComponentTypeCache::FilterBitOf(GameComponentTypeCache::HashCodeOf<Component>());
  for (IEntityDecorator& entity : spin.Board()->CurrentEntities(limiting)) {
    const auto component = entity.Components().Get<Component>(false);
    // The filter narrows the walk, but an entity may still turn out to lack the component.
    if (!component || entity.State == SymbolStateType::Destroyed) continue;
    IGameSpinContext& activation = spin.CreateNewContext(entity, entity);
    activation.SetActiveComponent(*component);
    // Must come before Limit, which fills the counter: the other way round, what was just kept
    // would be paid out in the same spin.
    GiveBack(activation);
    Limit(activation, *component);
  }
}

// Both are used without a null check in the course of a spin, so neither may be absent.
void LimitSpinComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                             platform::Ptr<const platform::Object> source) const {
  assert.AssertIntegrity(Most, source, false);
  assert.AssertIntegrity(Whose, source, false);
}

// Derives from IGameComponent directly and borrows just the event data of the pattern components,
// so it has no phase, condition or action to set.
void LimitSpinComponent::Describe(platform::Description<LimitSpinComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.LimitSpinComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&LimitSpinComponent::Most>("Most")
      .Member<&LimitSpinComponent::Whose>("Whose");
}

}  // namespace engine
