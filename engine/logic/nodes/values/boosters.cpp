/*
 * Supplies booster ids, either a fixed one or one drawn at random, and checks them against the
 * game's metadata. The draw has two stages: a weighted choice of the rarity, and then a pick among
 * the options that OptionsOf leaves for it. The setup check goes through the same OptionsOf, so it
 * finds a rarity without options before a draw can run into it.
 */
#include "engine/logic/nodes/values/boosters.h"

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/entity.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Object;
using platform::Ptr;

namespace {

void AssertIsValidBooster(const Guid& id, IAssertTool& assert, IGameContainer& container, Ptr<const Object> source) {
  // An id by itself says nothing about its validity, so it is resolved first, and the booster
  // behind it is then checked in its turn.
  const auto booster = container.GetInstance<GameMetadataController>().GetEntityBoosterById(id);
  assert.IsNotNull(booster, "booster", source);
  assert.AssertIntegrity(booster, source, true);
}

}  // namespace

void ConstantBoosterProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                  Ptr<const Object> source) const {
  AssertIsValidBooster(BoosterId, assert, container, source);
}

void ConstantBoosterProvider::Describe(Description<ConstantBoosterProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Boosters.ConstantBoosterProvider", "Varnhold.GameLogic")
      .Member<&ConstantBoosterProvider::BoosterId>("BoosterId");
}

Guid WeightedRandomByRarityBoosterProvider::Get(const IGameContext& context) const {
  IGameContainer& services = context.Container();
  auto& random = services.GetInstance<IRandomProvider>();
  // The rarity is drawn before the options are looked at. The number of options in a rarity
  // therefore doesn't change how likely that rarity is, only how many ids compete within it.
  const RarityType rarity = WeightedChanceGenerator<RarityType>(random, RarityWeights).GenerateWeightedResult();
  // PickRandom returns a list even for a single pick. An empty one means that there was nothing to
  // choose from.
  const std::vector<Guid> drawn = random.PickRandom(OptionsOf(rarity, services), 1);
  if (!drawn.empty()) return drawn.front();

  services.GetInstance<IDebug>().Log(
      "[WeightedRandomByRarityBoosterProvider] there is no entity in random entity options that is unlocked when this "
      "entity is unlocked",
      DebugMessageType::Error);
  return {};
}

std::vector<Guid> WeightedRandomByRarityBoosterProvider::OptionsOf(RarityType rarity, IGameContainer& container) const {
  const auto& boosters = container.GetInstance<GameMetadataController>().GetEntityBoostersForRarity(rarity);
  // Filters a copy, because the full list is needed again for the next draw, which may have
  // another rarity. An id that is listed twice stays in the copy twice.
  std::vector<Guid> options = Options;
  std::erase_if(options, [&](const Guid& id) { return !boosters.Contains(id); });
  return options;
}

void WeightedRandomByRarityBoosterProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                Ptr<const Object> source) const {
  assert.IsFalse(Options.empty(), "Options", source);
  assert.IsFalse(RarityWeights.empty(), "RarityWeights", source);
  for (const Guid& id : Options) AssertIsValidBooster(id, assert, container, source);
  for (const auto& weight : RarityWeights) {
    assert.IsNotNull(weight, "rarityWeight", source);
    // Each rarity with an entry in RarityWeights needs at least one option, or else Get could draw
    // it and return the empty id.
    assert.IsFalse(OptionsOf(weight->Result, container).empty(), "Result", source);
  }
}

void WeightedRandomByRarityBoosterProvider::Describe(Description<WeightedRandomByRarityBoosterProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.WeightedRandomByRarityBoosterProvider",
             "Varnhold.GameLogic")
      .Member<&WeightedRandomByRarityBoosterProvider::Options>("Options")
      .Member<&WeightedRandomByRarityBoosterProvider::RarityWeights>("RarityWeights");
}

}  // namespace engine
