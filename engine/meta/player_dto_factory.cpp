/*
 * Create chooses the context, and Describe then fills one PlayerDTO from the player, section by
 * section. What other features know is collected through signals: enrichments for each stored run,
 * and the details of XP bonuses. Those collections suspend the task while it holds the context
 * only by reference. The remaining sections are built directly, without suspending.
 */
#include "engine/meta/player_dto_factory.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/player_dto.h"
#include "engine/foundations/game_container.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/model/context/game_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/events/collect_requests.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ref;
using platform::Task;

Task<Ref<const PlayerDTO>> PlayerDtoFactory::Create(const IGameContext& context) const {
  const std::optional<platform::Guid>& lastRunId = context.Player()->LastActiveGameId;
  // The store is asked only if the context has no run and the player has a last one. A null result
  // leads to the context as it was given.
  const Ref<Game> lastRun = !context.Game() && lastRunId ? _dataAccess.GetGame(*lastRunId) : nullptr;
  if (!lastRun) co_return co_await Describe(context);
  const GameContext inLastRun(context.Container(), lastRun, context.Player(), nullptr);
  // The new context lives in this coroutine's frame and Describe holds a reference to it.
  // Returning the task without awaiting it would leave that reference dangling.
  co_return co_await Describe(inLastRun);
}

Task<Ref<const PlayerDTO>> PlayerDtoFactory::Describe(const IGameContext& context) const {
  Player& player = *context.Player();
  const auto dto = platform::Make<PlayerDTO>();
  dto->PlayerId = context.Container().GetInstance<RemoteAuthenticationService>().GetRemotePlayerId();
  // Every named hero type gets an entry, also a hero that the player has never used.
  // GetOrCreateHeroDataByType may add data for such a hero, so describing the player can change
  // the player.
  for (const auto& hero : platform::NamedValues<HeroType>()) {
    dto->HeroesData.Set(hero.Value,
                        PlayerHeroDataDTO::Create(player.Progress.HeroCatalog.GetOrCreateHeroDataByType(hero.Value),
                                                  player.Progress.ClaimedStageMilestones, _content, context));
  }
  dto->GameRunsOverviewDto = co_await MapGamesToRunsOverview(context);
  dto->XpDetailsDto = co_await CollectXpDetails(context);

  // The order matters, because describing rewards may take random draws.
  dto->DailyQuests = QuestsDTO::Create(player.QuestsData, _content, context);
  dto->Resources = GameResourcesDTO::Map(player.Resources);
  dto->Progress = GameProgressDTO::Create(player.Progress, _content, context);
  dto->PremiumShopDTO = PremiumShopDTO::Create(player.PremiumShopData, _content, context);
  dto->DailyRewardDto = DailyRewardDto::Create(player.DailyRewardData, _content, _timeUtils);
  dto->MetaEquipmentDto = MetaEquipmentDTO::Create(player.RelicData, _content, context);
  dto->SeasonPass = SeasonPassDTO::Create(player.SeasonPass, _content, _debug, context);
  dto->Achievements = AchievementsDTO::Create(player.Achievements, _content);
  dto->RetentionMilestonesDto =
      PlayerRetentionMilestonesDTO::Create(player.RetentionMilestonesData, _content.GameConfig(), context);
  dto->ConsecutiveLogins = PlayerConsecutiveLoginsDTO::Create(player.ConsecutiveLogins);
  // CreationTime counts whole seconds since the Unix epoch, so 86400 becomes midnight on 2 January
  // 1970.
  dto->CreationDateTime =
      platform::DateTime::UnixEpoch() + platform::TimeSpan::FromSeconds(static_cast<double>(player.CreationTime));
  dto->SelectedHero = player.SelectedHero();
  dto->HasInGameRewardBoostUntil = player.BoostersData.HasInGameRewardBoosterUntil;
  dto->ServedGrants = player.ServedGrants;
  // This is the id of the local save. PlayerId above comes from remote authentication, so the two
  // must not be swapped.
  dto->SaveId = player.Id;
  dto->IsSyncedWithFacebook = player.IsSyncedWithFacebook;
  co_return dto;
}

Task<GameRunsOverviewDTO> PlayerDtoFactory::MapGamesToRunsOverview(const IGameContext& context) const {
  // There is one entry for each pair of hero and mode, so stored runs with the same pair share an
  // entry.
  platform::OrderedMap<HeroAndGameMode, GameRunOverviewDTO> overviews;
  std::optional<HeroAndGameMode> active;
  for (const Ref<Game>& run : _dataAccess.GetAllGames()) {
    const WorldMetadata& world = *_content.GetWorldById(run->WorldId);
    const HeroAndGameMode place{run->InGameHeroType, world.GameModeType()};
    // If the player has no last run, the empty optional equals no id and no place is marked as
    // active.
    if (run->RunId == context.Player()->LastActiveGameId) active = place;
    // Handlers read the run from the context, as the tournament enrichment does. With the caller's
    // context, each overview would get the enrichments of the same run.
    const GameContext inRun(context.Container(), run, context.Player(), nullptr);
    GameDtoEnrichments enrichments = co_await _signals.Collect(CollectEnrichmentDtosRequest(inRun));
    overviews.Set(place, {.AmountOfStagesCompleted = run->GameSessionData.StagesCompleted,
                          .MaxStage = world.TargetStagesToComplete,
                          .SelectedHeroType = place.Hero,
                          .GameModeType = place.Mode,
                          .GameStartingDate = run->StartingTimeUtc,
                          .Enrichments = std::move(enrichments)});
  }
  co_return GameRunsOverviewDTO(std::move(overviews), active);
}

Task<XpDetailsDTO> PlayerDtoFactory::CollectXpDetails(const IGameContext& context) const {
  XpDetailsDTO details;
  // The run may be null here. Handlers must allow for that, as PlayerXpService does by returning
  // an empty list.
  details.MultiplicativeDetails =
      co_await _signals.Collect(CollectXpMultiplierDetailsDtoRequest(*context.Player(), context.Game()));
  details.AdditiveDetails =
      co_await _signals.Collect(CollectAdditiveXpDetailsDtoRequest(*context.Player(), context.Game()));
  // Inserted last but at the front, so the starting XP is the first entry whatever the handlers
  // returned, even if that was nothing.
  details.AdditiveDetails.insert(details.AdditiveDetails.begin(), platform::Make<StartingXpDetailsDto>());
  co_return details;
}

}  // namespace engine
