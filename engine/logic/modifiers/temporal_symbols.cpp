#include "engine/logic/modifiers/temporal_symbols.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Make;
using platform::Object;
using platform::Ptr;

namespace {

void AssertAreSymbols(const std::vector<Guid>& ids, IAssertTool& assert, IGameContainer& container,
                      Ptr<const Object> source) {
  const auto& content = container.GetInstance<GameMetadataController>();
  for (const Guid& id : ids) {
    assert.IsNotNull(content.GetSymbolById(id), fmt::format("Symbol with id {0} not found", id.ToString()), source);
  }
}

// Of the next ordinary pick, the plainest first. Empty where some are left to chance.
std::vector<RarityType> PromisedToAllCards(const SymbolPickData& picks) {
  if (picks.ForcedRarities.size() < SymbolsAfterASpin) return {};
  std::vector<RarityType> rarities(picks.ForcedRarities.begin(), picks.ForcedRarities.begin() + SymbolsAfterASpin);
  std::ranges::sort(rarities);
  return rarities;
}

}  // namespace

TemporalSymbolsGameModifier::TemporalSymbolsGameModifier(const Guid& id, SourceType sourceType,
                                                         std::vector<Guid> symbolsToAdd)
    : ITemporalGameModifier(id, sourceType), SymbolsToAdd(std::move(symbolsToAdd)) {}

void TemporalSymbolsGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                      Ptr<const Object> source) const {
  assert.IsNotNullOrEmpty(SymbolsToAdd, " SymbolsToAdd is null or empty", source);
}

void TemporalSymbolsGameModifier::Describe(Description<TemporalSymbolsGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.TemporalSymbolsGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&TemporalSymbolsGameModifier::SymbolsToAdd>("SymbolsToAdd")
      .Member<&TemporalSymbolsGameModifier::AddedSymbolsInstanceIds>("AddedSymbolsInstanceIds")
      .Tagged(LogicStateAttribute{GameLogicStateType::OutOfSpin});
}

void StageSymbolsGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                   Ptr<const Object> source) const {
  assert.IsTrue(StageNumber > 0, "StageNumber > 0", source);
  assert.IsNotNullOrEmpty(SymbolsToAdd, "SymbolsToAdd is null or empty", source);
  AssertAreSymbols(SymbolsToAdd, assert, container, source);
}

void StageSymbolsGameModifier::Describe(Description<StageSymbolsGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.StageSymbolsGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&StageSymbolsGameModifier::StageNumber>("StageNumber")
      .Member<&StageSymbolsGameModifier::SymbolsToAdd>("SymbolsToAdd");
}

void StageSymbolsGameModifierHandler::OnSignalReceived(const NewStageStartedSignal& signal) {
  Game& game = *signal.Context.Game();
  const std::int64_t stage = game.StageData.StageMetaDataIndex + 1;
  for (const auto& modifier : GetAllRelevantModifiers(game)) {
    if (modifier.StageNumber == stage + 1) {
      const std::set<Guid> troubles(modifier.SymbolsToAdd.begin(), modifier.SymbolsToAdd.end());
      for (const Guid& trouble : troubles) OfferAnswer(signal.Context, trouble);
    }
    if (modifier.StageNumber != stage) continue;
    game.ActiveModifiers.RegisterModifier(
        signal.Context, Make<TemporalSymbolsGameModifier>(modifier.Id, modifier.Source, modifier.SymbolsToAdd));
  }
}

void StageSymbolsGameModifierHandler::OfferAnswer(const IGameContext& context, const Guid& trouble) const {
  const auto fears = _content.GetSymbolById(trouble)->GetComponents(false).Get<FearsComponent>(true);
  if (!fears) return;
  const auto group = fears->Group->Get(context);
  std::vector<Guid> pool = _pools.GetFilteredEntityPool(context, EntityType::Symbol);
  // By the time the pick comes, the run may own one of those already.
  std::erase_if(pool, [&](const Guid& id) {
    return _content.GetSymbolById(id)->GetComponents(false).Has<OnePerGameComponent>(true);
  });
  // Takes the place of an ordinary pick, and so keeps to what the run has been promised of those.
  SymbolPickData& promised = context.Game()->SymbolPickData;
  std::vector<RarityType> rarities = PromisedToAllCards(promised);
  const RarityType plainest = rarities.empty() ? promised.MinimalRarity : std::max(promised.MinimalRarity, rarities[0]);
  // A Legendary one would be taken for its own sake.
  const RarityType rarest = std::max(plainest, RarityType::Epic);
  std::vector<Guid> answers = pool;
  std::erase_if(answers, [&](const Guid& id) {
    const RarityType rarity = _content.GetSymbolById(id)->Rarity;
    return !group->Contains(id) || rarity < plainest || rarity > rarest;
  });
  if (answers.empty()) return;
  const Guid answer = _random.PickOne(answers);
  std::erase(pool, answer);  // the other cards come from there
  promised.ForcedRarities.erase(promised.ForcedRarities.begin(),
                                promised.ForcedRarities.begin() + std::ssize(rarities));
  _pickers.Enqueue(context, EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(SymbolsAfterASpin)
                                .WithPredeterminedEntityIds({answer})
                                .WithMinimumPickRarity(plainest)
                                .WithForceRarities(std::move(rarities))
                                .WithLuckOfItsSpin()
                                .WithEntityPool(std::move(pool)));
}

void FearsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(Group, "Group is null", source);
}

void FearsComponent::Describe(Description<FearsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.FearsComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&FearsComponent::Group>("Group");
}

platform::Ref<const IGameModifier> TemporalSymbolsGameModifierMetadata::CreateModifier(SourceType sourceType) const {
  return Make<TemporalSymbolsGameModifier>(Id, sourceType, SymbolsToAdd);
}

void TemporalSymbolsGameModifierMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                              Ptr<const Object> source) const {
  BaseGameModifierMetadata::AssertSetupValidity(assert, container, source);
  AssertAreSymbols(SymbolsToAdd, assert, container, source);
}

void TemporalSymbolsGameModifierMetadata::Describe(Description<TemporalSymbolsGameModifierMetadata>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.TemporalSymbolsGameModifierMetadata", "Varnhold.GameLogic")
      .Base<BaseGameModifierMetadata>()
      .Member<&TemporalSymbolsGameModifierMetadata::SymbolsToAdd>("SymbolsToAdd");
}

void TemporalSymbolsGameModifierHandler::ActivateModifierInternal(const IGameContext& context,
                                                                  const TemporalSymbolsGameModifier& modifier) {
  // The modifier may be content, which other runs share.
  const auto activated = Make<TemporalSymbolsGameModifier>(modifier);
  context.Game()->ActiveModifiers.Replace(modifier, activated);

  for (const Guid& id : activated->SymbolsToAdd) {
    const Ptr<IEntityDecorator> symbol = _entityFactory.Create(context, SymbolMetadataReferences(id));
    if (!symbol) continue;
    activated->AddedSymbolsInstanceIds.push_back(symbol->InstanceId());
    if (const auto events = context.EventsContainer()) {
      events->Events.Add(Make<EntityCreatedEvent>(ModifierEventSourceContext{activated->Id, activated->Source},
                                                  symbol->WrappedEntity(), std::nullopt));
    }
  }
}

void TemporalSymbolsGameModifierHandler::DeactivateModifierInternal(const IGameContext& context,
                                                                    const TemporalSymbolsGameModifier& modifier) {
  for (const InstanceId id : modifier.AddedSymbolsInstanceIds) _boardController.RemoveSymbol(context, id);
}

}  // namespace engine
