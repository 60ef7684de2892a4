/*
 * Looks for relics among newly added rewards and has the missing pickers added to the stored runs
 * that they concern. A generic relic concerns all runs and ends the handling, while the heroes of
 * other relics are collected first, and then the runs of those heroes are visited. A run that was
 * passed to the picks service is written back to the store.
 */
#include "engine/meta/equipment/relic_picker_catch_up.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/contracts/relic_picks.h"
#include "engine/model/context/game_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ref;

void RelicPickerInGamePickerCatchUpDispatcher::OnSignalReceived(const NewRewardWasAddedSignal& signal) {
  // This is a set, so that two relics of the same hero lead to one pass over that hero's runs.
  platform::OrderedSet<HeroType> heroes;
  for (const auto& reward : signal.Rewards) {
    const auto gained = platform::As<const ExtendedRewardDTO<RelicInstanceRewardData>>(reward);
    const auto relic = gained ? _content.GetRelicById(gained->ExtendedData.TypeId) : nullptr;
    if (!relic) continue;
    if (!relic->HeroType) {
      // If the same reward contains relics of a hero, their slots wait until the player gets another relic of that
      // hero.
      for (const auto& game : _store.GetAllGames()) {
        AddPermaItemPickerToGame(signal.Context, game, /*isHeroSpecific=*/false);
      }
      return;
    }
    heroes.Add(*relic->HeroType);
  }
  for (const HeroType hero : heroes) {
    for (const auto& game : _store.GetAllHeroGames(hero)) {
      AddPermaItemPickerToGame(signal.Context, game, /*isHeroSpecific=*/true);
    }
  }
}

void RelicPickerInGamePickerCatchUpDispatcher::AddPermaItemPickerToGame(const IGameContext& context,
                                                                        const Ref<Game>& game, bool isHeroSpecific) {
  const RelicPickerConfig& config = *_content.GameConfig().RelicPickerConfig;
  const std::int32_t slots =
      config.GetAmountOfRelicSlotsUnlockedAtStageIndex(game->GameSessionData.StagesCompleted - 1);
  // With three slots unlocked and three relics held, nothing is missing. With two relics held, the
  // run goes on to the picks service.
  if (slots == std::ssize(game->Inventory.Relics())) return;

  // The signal brings one context for all runs, so a new one is built around each run, with the
  // same container and player.
  _relicPicks.TryAddMissingRelicPickerInputState(GameContext(context.Container(), game, context.Player(), nullptr),
                                                 isHeroSpecific);
  _store.SetGameState(game);
}

}  // namespace engine
