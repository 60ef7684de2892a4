#include "engine/logic/systems/board_patterns/limit_spin.h"

#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/board_patterns/board_pattern.h"
#include "engine/model/board/board.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/context/spin_context.h"
#include "platform/core/description.h"

namespace engine {

namespace {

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
  payer.Gains.Multipliers *= share;
  if (!context.Logic().WritesEvents()) return;
  context.Logic().RegisterHistoryRow(
      CellHistoryRow::CreateMultiply(context.Source(), share, GetEntityOrEmpty(payer, context)));
  context.Logic().RegisterEvent(
      context, platform::Make<CellMultipliedEvent>(CreateEventSourceContext(context), CellDTO::Map(payer), share));
}

double PaidWith(const std::vector<IBoardContainer*>& payers, double share) {
  double sum = 0;
  for (const IBoardContainer* const payer : payers) {
    auto gains = payer->Gains;
    gains.Multipliers *= static_cast<float>(share);
    sum += static_cast<double>(gains.CalculatedResult());
  }
  return sum;
}

void Limit(IGameSpinContext& context, const LimitSpinComponent& component) {
  constexpr int MostCorrections = 5;
  const std::vector<IBoardContainer*> payers = FindPayers(context, component);
  const double most = component.Most->Get(context) / double{context.Board()->EntireBoardMultiplier};
  double paid = PaidWith(payers, 1);
  if (paid <= most) return;
  double exact = most / paid;
  // Each payer's share is rounded up, and together they would pay more than they may.
  for (int i = 0; i < MostCorrections && (paid = PaidWith(payers, exact)) > most; ++i) exact *= most / paid;
  const auto share = static_cast<float>(exact);
  for (IBoardContainer* const payer : payers) {
    RegisterComplexComponentEvent(context, component,
                                  BaseActionWrapperComponent::ComplexEventData{payer == payers.front(), {}},
                                  std::array{payer});
    Reduce(context, *payer, share);
  }
}

}  // namespace

void LimitSpinSystem::OnSignalReceived(const PreSpinEndedSignal& signal) {
  IGameSpinContext& spin = signal.Context;
  const auto limiting = GameComponentTypeCache::FilterBitOf(GameComponentTypeCache::HashCodeOf<Component>());
  for (IEntityDecorator& entity : spin.Board()->CurrentEntities(limiting)) {
    const auto component = entity.Components().Get<Component>(false);
    if (!component || entity.State == SymbolStateType::Destroyed) continue;
    IGameSpinContext& activation = spin.CreateNewContext(entity, entity);
    activation.SetActiveComponent(*component);
    Limit(activation, *component);
  }
}

void LimitSpinComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                             platform::Ptr<const platform::Object> source) const {
  assert.AssertIntegrity(Most, source, false);
  assert.AssertIntegrity(Whose, source, false);
}

void LimitSpinComponent::Describe(platform::Description<LimitSpinComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.LimitSpinComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&LimitSpinComponent::Most>("Most")
      .Member<&LimitSpinComponent::Whose>("Whose");
}

}  // namespace engine
