// What the next spin will bring, and how much more with one thing more. A relic's next level is told per spin of a
// whole stage instead, whose spins are played one after the other: some things act only in the last, some only once,
// and others do what pays later. The run is as it was when this was made, and any thread may ask, since an answer takes
// some thousandths of a second.
#pragma once

#include <tbb/task_arena.h>

#include <cstdint>
#include <functional>
#include <mutex>
#include <optional>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/model/entity/instance_id.h"
#include "platform/core/ref.h"

namespace engine {

class Game;
class IEntityMetadataReferences;
class LightWeightSpinContainerPool;
class Player;

// The next stage's first, once this one is paid.
platform::Ref<Game> RunInNextSpin(const IGameContext& context);

class NextSpin {
 public:
  explicit NextSpin(const IGameContext& context);

  // Of the whole board, as the run is.
  std::int64_t UsualGain() const;
  // All that the stage still lacks, with so many spins and what picks between them usually bring.
  double ChanceToPay(std::int32_t spins = 1) const;

  // What four in five spins at that stake bring, as the run is. Where they lie so far apart that nobody could plan with
  // the highest, it is left out.
  struct Range {
    std::int64_t Low = 0;
    std::optional<std::int64_t> High = 0;
  };
  Range UsualGains(std::int32_t stake = 1) const;
  Range UsualGainsInStage() const;  // by each of all its spins, on the average
  // To pay what the stage still lacks, by the card that the player takes of the pick that the run waits for.
  struct Chances {
    double Least = 1, Best = 1;
  };
  Chances ChancesOfPick() const;
  // By picking such a symbol or relic now. Less than nothing where it takes the place of something better. Simulated
  // players ask for it; people want to weigh cards themselves.
  std::int64_t GainBy(const IEntityMetadataReferences& newcomer) const;
  // By the next level of a relic that the run has.
  std::int64_t GainByLevelling(const platform::Guid& relic) const;

 private:
  using Change = std::function<InstanceId(const IGameContext&)>;
  struct Spins {
    platform::Ref<const Game> Run;  // before the first
    std::int32_t Count = 1;
    mutable std::vector<std::int64_t> Unchanged = {};  // what they gain, by the seed
  };

  static Change Taking(const IEntityMetadataReferences& card);
  static Range RangeOf(std::vector<std::int64_t> gains);
  double ShareThatPays(const std::vector<std::int64_t>& gains, double growth = 1) const;
  std::int64_t GainAfter(const Spins& spins, const Change& change) const;  // per spin
  // With those seeds, as the run is. They are played once for all questions.
  std::vector<std::int64_t> PlayUnchanged(const Spins& spins, std::size_t first, std::size_t count) const;
  template <class Trial>
  std::vector<std::int64_t> Play(std::size_t first, std::size_t count, Trial&& trial) const;

  LightWeightSpinContainerPool& _trials;
  mutable tbb::task_arena _cores;
  platform::Ref<const Player> _player;
  std::int64_t _lacking = 0;
  std::vector<platform::Ref<IEntityMetadataReferences>> _cardsOnOffer;
  Spins _next;   // one
  Spins _stage;  // all of its spins
  bool _isFull = false;
  mutable std::mutex _guard;
};

}  // namespace engine
