// What the run will find further on, so that whoever chooses is told the truth. The next spin is the next stage's first
// once this one is paid.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

class IEntityMetadata;
class IGameModifier;
class SymbolEntityMetadata;
class SymbolMetadataReferences;
class SymbolPickEventMetadata;

struct Toll {
  std::int64_t Coins = 0;
  std::int32_t Spins = 0;

  auto operator<=>(const Toll&) const = default;
};
// Of the stage with that index, with what the run has agreed to, also if that begins only later, and with what it is
// only about to agree to. Its world's last stage repeats.
Toll GetToll(const IGameContext& context, std::int32_t stageIndex, platform::Ptr<const IGameModifier> bargain = {});

// False without a run, too. A race goes on past its last stage.
bool IsRunUnderWay(const IGameContext& context);
// The index of the stage that it belongs to.
std::int32_t StageOfNextSpin(const IGameContext& context);
SimpleVector2Int BoardSizeInNextSpin(const IGameContext& context);

struct Worth {
  std::int32_t Coins = 0;
  std::vector<platform::Guid> Relics = {};  // of the run that have a share in it
};
// What a symbol will pay in the next spin by itself: its worth, what it has won for good, and what a booster and the
// run's relics add in any case. Without a count it is a new one. Throws where a spin has to tell.
Worth WorthInNextSpin(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded,
                      std::optional<std::int32_t> count = {}, std::optional<platform::Guid> boosterId = {});

// What it pays more from then on once it has counted so many, whatever it counts. Without a run, as one begins.
struct GainForGood {
  std::int32_t Coins = 0;
  bool IsRaisedByRelics = false;
};
GainForGood GainByCounting(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded,
                           std::int32_t count);
// How many more each of its meals or thefts counts, thanks to the run's relics.
std::int32_t MoreOfEachMeal(const IGameContext& context, const SymbolEntityMetadata& symbol);

// How many times its own pay it earns in the next stage and, where others lie between, in its world's last.
struct GrowthOfPay {
  double InNextStage = 1;
  std::optional<double> InLastStage = {};
};
GrowthOfPay GrowthWithStages(const IGameContext& context, const SymbolEntityMetadata& symbol, bool isUpgraded);

// How many more symbols the next spin's board has room for, beside those that are sure to join it by themselves, as a
// relic's gift does. Where none is left, a further one only takes another's place; less than none, some already do.
std::int32_t FreeCellsInNextSpin(const IGameContext& context);

// The one that decides whether the world is cleared: nothing of this run is sure to follow it.
bool IsWorldsLastStage(const IGameContext& context);
bool IsWorldsLastSpin(const IGameContext& context);

// Whether better luck can better the next pick: a spin has to come first, and then the usual pick, with a card whose
// rarity isn't settled yet. Any other question in between could take back what a skip has earned.
bool DoesASkipPay(const IGameContext& context);

// How likely a card of that pick is so rare or rarer, where luck decides. The run must still be as when it was dealt.
double ChanceOfRarity(const IGameContext& context, const SymbolPickEventMetadata& pick, RarityType rarity);

// Whether it leaves the run again after a stage.
bool IsLent(const IGameContext& context, InstanceId symbol);
// Whether a rule of the run upgrades each such symbol as soon as it is picked.
bool IsUpgradedWhenPicked(const IGameContext& context, const SymbolEntityMetadata& symbol);
// Whether such a one comes alone although a rule of the run brings each pick twice.
bool ComesOnceAlthoughOthersComeTwice(const IGameContext& context, const SymbolEntityMetadata& symbol);

}  // namespace engine
