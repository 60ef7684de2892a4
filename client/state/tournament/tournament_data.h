// The player's group in the tournament, in the form in which screens show it, and functions about ranks and rewards.
// Rank index 0 is the first place.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "client/contracts/reward_pack_type.h"
#include "engine/contracts/rewards.h"
#include "engine/dto/enrichment_dto.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {
struct BracketLeaderboardSection;
struct GameDTO;
struct UserFacingTournamentRewardsEntry;
}  // namespace engine

namespace client {

class ClientTimeProvider;
class GameModifierAsset;
class ProfilePictures;
class VarnholdResourceProvider;

using RewardsPerRank = std::vector<engine::ConcreteRewards>;

enum class TournamentBracketSignedType : std::int32_t {
  Locked,
  PreSigned,  // the player hasn't joined yet
  PostSigned,
};

struct TournamentPlayerRowModel {
  std::int32_t RankIndex = 0;
  std::string AvatarImage;  // empty if this version doesn't have the picture
  std::string HeroImage;
  std::string AvatarName;
  std::int64_t Score = 0;
  std::optional<client::RewardPackType> RewardPackType;
  engine::ConcreteRewards Rewards;
  bool IsYou = false;
};

struct TournamentHeroData final : platform::Object {
  client::TournamentBracketSignedType TournamentBracketSignedType{};
  std::vector<platform::Ptr<const GameModifierAsset>> Modifiers;
  std::vector<TournamentPlayerRowModel> TournamentPlayerRowModels;  // the rows near the player's
  RewardsPerRank RewardPerRank;

  platform::Ptr<const TournamentPlayerRowModel> MyRow() const;
  std::optional<std::int32_t> MyRankIndex() const;
};

// Chooses the chest that the leaderboard shows beside a rank.
class TournamentRewardPackTypeProvider final : public platform::Object {
 public:
  std::optional<RewardPackType> GetRewardPackType(std::int32_t index) const;

  static void Describe(platform::Description<TournamentRewardPackTypeProvider>& type);

 private:
  platform::OrderedMap<std::int32_t, RewardPackType> _packs;
};

class TournamentRowFactory {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ProfilePictures& Pictures;
  };
  explicit TournamentRowFactory(const Needs& needs);

  std::vector<TournamentPlayerRowModel> Create(const engine::BracketLeaderboardSection& section,
                                               std::int32_t yourRankIndex, const RewardsPerRank& rewards) const;

 private:
  const Needs _needs;
  platform::Ref<const TournamentRewardPackTypeProvider> _packs;
};

// The entries must cover all ranks from the first on, in their order.
RewardsPerRank GetFlattenRewards(std::span<const engine::UserFacingTournamentRewardsEntry> rewardsEntries);

// Absent if the run doesn't belong to a tournament.
platform::Ptr<const engine::TournamentDataEnrichmentDto> FindTournamentEnrichment(
    const engine::GameDtoEnrichments& enrichments);
bool IsTournamentExpired(const ClientTimeProvider& timeProvider, const engine::GameDTO& gameDto);
// Absent if the tournament is over.
std::optional<platform::TimeSpan> GetTournamentTimeLeft(const ClientTimeProvider& timeProvider,
                                                        platform::DateTime endTime);

// "1st", "12th"
std::string ToRankString(std::int32_t rankNumber);
// The winner gets the golden chest. All ranks after the sixth have the smallest one.
RewardPackType GetRewardPackTypeByRank(std::int32_t rankIndex);
// Absent for a single reward, because that is shown without a chest.
std::optional<RewardPackType> GetSeasonPassRewardPackType(std::int32_t mileStoneIndex, bool isPremium,
                                                          std::int32_t amountOfRewards);
std::string ToDisplayText(RewardPackType type);

}  // namespace client
