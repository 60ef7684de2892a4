#include "simulation/judgement.h"

#include <algorithm>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"

namespace engine {

using platform::As;

double Judgement::Looks(const IEntityMetadataReferences& thing) {
  const IEntityMetadata& entity = *_engine.Content().GetAnyEntityById(thing.EntityId());
  const double rarity = 10 * static_cast<int>(entity.Rarity);
  const auto symbol = As<const SymbolMetadataReferences>(thing);
  if (!symbol) return rarity;

  const auto [known, isNew] = _looks.try_emplace({thing.EntityId(), symbol->IsUpgraded()});
  if (isNew) {
    constexpr int draws = 20;
    const auto& value = _engine.Content().GetSymbolById(thing.EntityId())->GetBaseValue(symbol->IsUpgraded());
    for (int i = 0; i < draws; ++i)
      known->second += value.Get(ContextOnEntity(_engine.Context(), entity)) / double{draws};
  }
  return rarity + known->second + (symbol->IsUpgraded() ? 5 : 0) + (symbol->BoosterId() ? 2 : 0);
}

std::vector<InstanceId> Judgement::Select(std::vector<InstanceId> ids, bool isForGood, std::int32_t amount) {
  std::ranges::shuffle(ids, _dice);
  if (_habits.Kind != PlayerKind::Random) {
    std::ranges::sort(ids, {}, [&](InstanceId id) {
      const double looks = Looks(_engine.Game().Inventory.GetSymbolByInstanceId(id)->MetadataReferences());
      return isForGood ? -looks : looks;
    });
  }
  if (std::ssize(ids) > amount) ids.resize(static_cast<std::size_t>(amount));
  return ids;
}

std::size_t Judgement::Choose(const std::vector<Choice>& choices) {
  if (_habits.Kind == PlayerKind::Random) return Draw(choices.size());
  constexpr int spinsToJudgeBy = 40;  // enough to distinguish good choices from bad ones
  const std::int32_t seed = DrawSeed();
  const int spins = SpinsAhead();
  const auto worthOf = [&](const Choice& choice) {
    if (_habits.Kind == PlayerKind::Greedy) return choice.Looks;
    // The looks count a little too, because rare things grow, and others that come later may need them.
    return (1 + 0.001 * choice.Looks) * _engine.GainAfter(choice.Change, spins, spinsToJudgeBy / spins, seed);
  };
  std::vector<double> values;
  std::ranges::transform(choices, std::back_inserter(values), worthOf);
  return static_cast<std::size_t>(std::ranges::max_element(values) - values.begin());
}

int Judgement::SpinsOfStage() const {
  const Game& game = _engine.Game();
  const bool isPaid = game.GameSessionData.StagesCompleted > game.StageData.StageMetaDataIndex;
  return isPaid ? 0 : game.StageData.RemainingStageSpins;
}

// How many spins the player looks ahead. It ends at the world's last stage, because near the end only what pays at once
// is useful.
int Judgement::SpinsAhead() const {
  const Game& game = _engine.Game();
  const WorldMetadata& world = *_engine.Content().GetWorldById(game.WorldId);
  const int end = world.TargetStagesToComplete;
  const int stage = game.StageData.StageMetaDataIndex;
  constexpr int most = 8;  // enough for choices that pay off later
  int spins = SpinsOfStage();
  for (int next = stage + 1; next < std::min<int>(end, world.Stages().size()) && spins < most; ++next) {
    spins += world.Stages()[static_cast<std::size_t>(next)]->GetModifiedSpinAmount(_engine.Context());
  }
  return std::clamp(spins, 1, most);
}

}  // namespace engine
