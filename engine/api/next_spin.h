// What the next spin will bring, and how much more with one thing more. A relic's next level is told per spin of a
// whole stage instead, whose spins are played one after the other: some things act only in the last, some only once,
// and others do what pays later. The run is as it was when this was made, and any thread may ask, since an answer takes
// some thousandths of a second.
#pragma once

#include <tbb/task_arena.h>

#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/model/entity/instance_id.h"
#include "platform/core/ref.h"

namespace engine {

class Game;
class IEntityMetadataReferences;
class LightWeightSpinContainerPool;
class Player;
struct Toll;

// The next stage's first, once this one is paid.
platform::Ref<Game> RunInNextSpin(const IGameContext& context);

class NextSpin {
 public:
  explicit NextSpin(const IGameContext& context);

  // Of the whole board, as the run is.
  std::int64_t UsualGain() const;
  // All that the stage still lacks, with the spins that it has left and what picks between them usually bring. Only the
  // first of them has that stake.
  double ChanceToPay(std::int32_t stake = 1) const;
  // The same of the next stage, if it asks for that.
  double ChanceToPay(const Toll& toll) const;

  // What four in five spins at that stake bring, as the run is. Where they lie so far apart that nobody could plan with
  // the highest, it is left out.
  struct Range {
    std::int64_t Low = 0;
    std::optional<std::int64_t> High = 0;
  };
  Range UsualGains(std::int32_t stake = 1) const;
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
    std::vector<std::int32_t> Stakes = {1};
  };

  static Change Taking(const IEntityMetadataReferences& card);
  static Range RangeOf(std::vector<std::int64_t> gains);
  double ChanceToGather(std::int64_t coins, const std::vector<std::int32_t>& stakes) const;
  std::int64_t GainAfter(const Spins& spins, const Change& change) const;  // per spin
  // In those deals, as the run is. They are played once for all questions.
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
  bool _isPickAhead = false;  // or whatever else comes before a spin
  mutable std::mutex _guard;
  mutable std::map<std::pair<const Game*, std::vector<std::int32_t>>, std::vector<std::int64_t>> _unchanged;
};

}  // namespace engine
