/*
 * Chooses the configured cards that may rescue a run which is about to miss the stage's cost.
 * Cards already offered are left out, and nothing is returned once the chances are used up, while
 * more than two spins remain, or if the run doesn't fall short. Before the last spin, that spin is
 * simulated on clones to see whether it can pay at all; otherwise a random chance decides.
 * LastHopesOffered is only read here, so the limits depend on its being updated when a card is
 * offered.
 */
#include "engine/logic/pickers/last_hope.h"

#include <algorithm>
#include <atomic>
#include <numeric>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;

namespace {

// The stage's last spin, tried out.
class LastSpinTrial {
 public:
  // Works on clones, so that trials leave the real player and run alone. The lacking amount is
  // fixed here: with a cost of 100 and a balance of 70, a spin has to bring in 30.
  explicit LastSpinTrial(const IGameContext& context)
      : _trials(context.Container().GetInstance<LightWeightSpinContainerPool>()),
        _player(CloneForTrials(*context.Player())),
        _run(context.Game()->CloneWithItsPast()),
        _lacking(GetStageMetadata(context)->GetModifiedCost(context) - context.Game()->StageData.Balance) {
    // Only the clone moves on to the next spin number; the real run keeps its own.
    ++_run->StageData.CurrentStageSpinNumber;
  }

  // In any of so many deals, with such a symbol more. The player's spin waits for the answer, so the first that does is
  // the last.
  bool CanPay(std::size_t deals, const std::optional<Guid>& symbol = {}) const {
    // Deals are numbered from 0, so the 16 deals tried with a card carry numbers that were also
    // among the 32 tried without one.
    std::vector<std::int32_t> tries(deals);
    std::iota(tries.begin(), tries.end(), 0);
    const auto take = [&](const IGameContext& context) {
      if (!symbol) return InstanceId();
      auto& factory = context.Container().GetInstance<EntityFactory>();
      return factory.CreateUnasked(context, SymbolMetadataReferences(*symbol)).InstanceId();
    };
    constexpr std::int32_t LastSpin[] = {1};
    // Atomic, so that trials running at the same time can share it. Once it is set, the remaining
    // trials skip their simulation. The value they return is not used.
    std::atomic<bool> hasPaid = false;
    _trials.Try(tries, [&](LightWeightSpinContainer& trial, std::int32_t deal) {
      if (!hasPaid && trial.PlaySpinsAfter(take, LastSpin, deal, *_player, *_run).Total >= _lacking) hasPaid = true;
      return std::int64_t{0};
    });
    return hasPaid;
  }

 private:
  LightWeightSpinContainerPool& _trials;
  platform::Ref<const Player> _player;
  platform::Ref<Game> _run;
  std::int64_t _lacking;
};

}  // namespace

std::vector<Guid> LastHopesOf(const IGameContext& context) {
  constexpr std::int32_t SpinsToPlanFor = 2;
  const EntityPickConfig& config = *context.Container().GetInstance<GameMetadataController>().GameConfig().EntityPick;
  const std::int32_t spins = context.Game()->StageData.RemainingStageSpins;
  const auto& offered = context.Game()->PickerGameData.LastHopesOffered;
  std::vector<Guid> hopes = config.LastHopes;
  std::erase_if(hopes, [&](const Guid& id) { return offered.Contains(id); });
  // Also keeps the index into LastHopeChances in range: with two chances, the offered counts 0 and
  // 1 read entries 0 and 1, and a count of 2 returns early.
  const bool isEnough = offered.Count() >= config.LastHopeChances.size();
  if (hopes.empty() || isEnough || spins > SpinsToPlanFor || !FallsShort(context)) return {};

  if (spins == 1) {
    constexpr std::size_t Hopeless = 32, Hopeful = 16;  // deals
    const LastSpinTrial trial(context);
    if (!trial.CanPay(Hopeless)) {
      // The first card that pays wins, so the order of config.LastHopes decides which one counts
      // as the least. If none pays, the result is empty and no chance is drawn.
      const auto least = std::ranges::find_if(hopes, [&](const Guid& id) { return trial.CanPay(Hopeful, id); });
      return least == hopes.end() ? std::vector<Guid>() : std::vector{*least};
    }
  }
  // The pace is tested first, so a run that keeps up draws no random number. A last spin that can
  // pay also ends up here.
  const bool isLucky =
      FallsShort(context, config.LastHopePace) &&
      context.Container().GetInstance<IRandomProvider>().Chance01(config.LastHopeChances[offered.Count()]);
  // Luck returns all remaining cards and leaves the choice to the caller, whereas the search above
  // returns a single one.
  return isLucky ? hopes : std::vector<Guid>();
}

}  // namespace engine
