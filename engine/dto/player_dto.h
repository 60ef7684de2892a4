// The player, as part of every answer.
//
// The client never sees the save or the run itself. It keeps the records from the last answer, and all screens read
// those. Nothing here is saved. The client must not change records that are shared with the engine.
#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "engine/dto/enrichment_dto.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/dto/progress_dto.h"
#include "engine/dto/quests_dto.h"
#include "engine/dto/resources_dto.h"
#include "engine/dto/season_pass_dto.h"
#include "engine/dto/xp_details_dto.h"
#include "engine/model/player/daily.h"
#include "engine/model/player/served_grants.h"
#include "engine/model/run/hero_and_game_mode.h"

namespace engine {

class ITimeUtils;

struct DailyRewardDto {
  platform::TimeSpan DailyRewardCooldown;  // zero if today's reward can be claimed
  std::int32_t RewardIndex = 0;

  // Returns nothing if the player has not unlocked daily rewards.
  static std::optional<DailyRewardDto> Create(const std::optional<PlayerDailyRewardData>& data,
                                              const GameMetadataController& gameMetadataController,
                                              const ITimeUtils& timeUtils);
};

struct PlayerConsecutiveLoginsDTO {
  std::int32_t ConsecutiveLogins = 0;
  platform::DateTime LastLoginUtcDate;

  // Returns nothing if the player's logins are not counted yet.
  static std::optional<PlayerConsecutiveLoginsDTO> Create(
      const std::optional<PlayerConsecutiveLogins>& playerConsecutiveLogins);
};

// A run as the lobby shows it.
struct GameRunOverviewDTO {
  std::int32_t AmountOfStagesCompleted = 0;
  std::int32_t MaxStage = 0;
  HeroType SelectedHeroType{};
  engine::GameModeType GameModeType{};
  platform::DateTime GameStartingDate;
  GameDtoEnrichments Enrichments;
};

// The runs that the player has started and not ended.
class GameRunsOverviewDTO {
 public:
  GameRunsOverviewDTO() = default;
  GameRunsOverviewDTO(platform::OrderedMap<HeroAndGameMode, GameRunOverviewDTO> gamesOverviewDtos,
                      std::optional<HeroAndGameMode> currentlyActiveGame)
      : _gamesOverviewDtos(std::move(gamesOverviewDtos)), _currentlyActiveGame(currentlyActiveGame) {}

  // Returns nothing if the hero has no run in that mode.
  platform::Ptr<const GameRunOverviewDTO> GetGameOverview(HeroType heroType, GameModeType gameModeType) const {
    return _gamesOverviewDtos.Find({heroType, gameModeType});
  }
  std::optional<HeroAndGameMode> GetCurrentlyActiveGameOverview() const { return _currentlyActiveGame; }

 private:
  platform::OrderedMap<HeroAndGameMode, GameRunOverviewDTO> _gamesOverviewDtos;
  std::optional<HeroAndGameMode> _currentlyActiveGame;
};

struct PlayerDTO final : platform::Object {
  std::optional<platform::Guid> PlayerId;  // absent until the server knows the player
  platform::Guid SaveId;                   // identifies the player, even without a server
  platform::DateTime CreationDateTime;
  bool IsSyncedWithFacebook = false;

  GameResourcesDTO Resources;
  HeroType SelectedHero{};
  platform::OrderedMap<HeroType, PlayerHeroDataDTO> HeroesData;
  GameProgressDTO Progress;
  XpDetailsDTO XpDetailsDto;
  GameRunsOverviewDTO GameRunsOverviewDto;
  MetaEquipmentDTO MetaEquipmentDto;
  engine::PremiumShopDTO PremiumShopDTO;
  std::optional<platform::DateTime> HasInGameRewardBoostUntil;
  engine::ServedGrants ServedGrants;

  // Absent until the player has unlocked the feature.
  std::optional<QuestsDTO> DailyQuests;
  std::optional<AchievementsDTO> Achievements;
  std::optional<engine::DailyRewardDto> DailyRewardDto;
  std::optional<SeasonPassDTO> SeasonPass;
  std::optional<PlayerRetentionMilestonesDTO> RetentionMilestonesDto;
  std::optional<PlayerConsecutiveLoginsDTO> ConsecutiveLogins;
};

}  // namespace engine
