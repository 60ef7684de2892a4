/*
 * Turns the server's bracket into rows for screens and answers small questions about ranks,
 * rewards and time. The row factory joins each leaderboard entry with its picture, hero, chest and
 * rewards, all looked up by a rank index that is counted up from the section's start. The
 * remaining functions keep no state.
 */
#include "client/state/tournament/tournament_data.h"

#include <algorithm>
#include <cctype>

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/account/profile_pictures.h"
#include "engine/dto/game_dto.h"
#include "engine/dto/responses/tournament_responses.h"
#include "platform/scene/assets.h"
#include "platform/text/characters.h"
#include "platform/text/localization.h"

namespace client {

namespace {

// In characters. Longer names are cut, because they come from the server, and to lay out a very long one would take
// seconds.
constexpr int LongestName = 40;

}  // namespace

// The pointer leads into the row vector, so it is valid only while this object lives and its rows
// aren't changed. Null if no row is marked as the player's.
platform::Ptr<const TournamentPlayerRowModel> TournamentHeroData::MyRow() const {
  const auto row = std::ranges::find_if(TournamentPlayerRowModels, &TournamentPlayerRowModel::IsYou);
  return row == TournamentPlayerRowModels.end() ? nullptr : &*row;
}

std::optional<std::int32_t> TournamentHeroData::MyRankIndex() const {
  const auto row = MyRow();
  return row ? std::optional(row->RankIndex) : std::nullopt;
}

// A rank without an entry in the asset has no chest.
std::optional<RewardPackType> TournamentRewardPackTypeProvider::GetRewardPackType(std::int32_t index) const {
  const RewardPackType* const pack = _packs.Find(index);
  return pack ? std::optional(*pack) : std::nullopt;
}

void TournamentRewardPackTypeProvider::Describe(platform::Description<TournamentRewardPackTypeProvider>& type) {
  type.Member<&TournamentRewardPackTypeProvider::_packs>("_packs");
}

TournamentRowFactory::TournamentRowFactory(const Needs& needs)
    : _needs(needs), _packs(platform::LoadAsset<TournamentRewardPackTypeProvider>("tournament_packs")) {}

std::vector<TournamentPlayerRowModel> TournamentRowFactory::Create(const engine::BracketLeaderboardSection& section,
                                                                   std::int32_t yourRankIndex,
                                                                   const RewardsPerRank& rewards) const {
  std::vector<TournamentPlayerRowModel> rows;
  // Entries carry no rank, so their order must be the ranking. If the section starts at index 10,
  // its entries get 10, 11, 12 and so on, and with a `yourRankIndex` of 11 the second is the
  // player's.
  std::int32_t rank = section.MinimalRankIndexInSection;
  for (const engine::BracketLeaderboardRow& entry : section.Entries) {
    // The name is cut by code points, so a multi-byte character isn't split. Ranks outside the
    // reward list get empty rewards instead of reading beyond the vector.
    rows.push_back({.RankIndex = rank,
                    .AvatarImage = _needs.Pictures.TryGetImage(entry.PictureUri),
                    .HeroImage = _needs.Resources.GetHero(entry.HeroType).Sprite(),
                    .AvatarName = platform::FirstCodePoints(entry.Name, LongestName),
                    .Score = entry.Score,
                    .RewardPackType = _packs->GetRewardPackType(rank),
                    .Rewards = rank >= 0 && rank < std::ssize(rewards) ? rewards[rank] : engine::ConcreteRewards(),
                    .IsYou = rank == yourRankIndex});
    ++rank;
  }
  return rows;
}

// Writes out each band once per rank, so that the position in the result is the rank index. Bands
// 0 to 0 and 1 to 3 give four elements, the last three alike. The indices only set how many copies
// are added, so a gap would shift all later ranks.
RewardsPerRank GetFlattenRewards(std::span<const engine::UserFacingTournamentRewardsEntry> rewardsEntries) {
  RewardsPerRank rewards;
  for (const auto& band : rewardsEntries) {
    for (std::int64_t rank = band.FromRankIndex; rank <= band.ToRankIndex; ++rank) rewards.push_back(band.Reward);
  }
  return rewards;
}

// Enrichments are of mixed types, so each is tried by cast, and the first that fits is returned.
platform::Ptr<const engine::TournamentDataEnrichmentDto> FindTournamentEnrichment(
    const engine::GameDtoEnrichments& enrichments) {
  for (const auto& enrichment : enrichments) {
    if (const auto tournament = platform::As<engine::TournamentDataEnrichmentDto>(enrichment)) return tournament;
  }
  return nullptr;
}

// A run outside tournaments is never expired. The end itself doesn't count as expired yet.
bool IsTournamentExpired(const ClientTimeProvider& timeProvider, const engine::GameDTO& gameDto) {
  const auto tournament = FindTournamentEnrichment(gameDto.Enrichments);
  return tournament && tournament->EndTimeUtc < timeProvider.GetCurrentUtcDateTime();
}

std::optional<platform::TimeSpan> GetTournamentTimeLeft(const ClientTimeProvider& timeProvider,
                                                        platform::DateTime endTime) {
  const platform::TimeSpan left = endTime - timeProvider.GetCurrentDateTimeForTournament();
  // At the exact end the result is a length of zero, which is still present. Callers that test
  // only for presence treat that moment as running.
  return left >= platform::TimeSpan() ? std::optional(left) : std::nullopt;
}

std::string ToRankString(std::int32_t rankNumber) {
  // The tens digit decides first: 112 gives 12 / 10 = 1, so it becomes "112th", while 122 gives 2
  // and becomes "122nd".
  const bool isTeen = rankNumber % 100 / 10 == 1;
  const int last = isTeen ? 0 : rankNumber % 10;
  return std::to_string(rankNumber) + (last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th");
}

RewardPackType GetRewardPackTypeByRank(std::int32_t rankIndex) {
  constexpr auto best = static_cast<std::int32_t>(RewardPackType::BigGold);
  // Relies on the pack values running without gaps from 0 up to BigGold. Index 0 gives BigGold,
  // each further rank one less, and the clamp stops at 0. Negative indices also give BigGold.
  return static_cast<RewardPackType>(best - std::clamp(rankIndex, 0, best));
}

std::optional<RewardPackType> GetSeasonPassRewardPackType(std::int32_t mileStoneIndex, bool isPremium,
                                                          std::int32_t amountOfRewards) {
  if (amountOfRewards == 1) return std::nullopt;
  // Premium and a milestone index above 15 each add one step. Free at index 15 gives value 0,
  // premium at 16 gives 2.
  return static_cast<RewardPackType>((isPremium ? 1 : 0) + (mileStoneIndex > 15 ? 1 : 0));
}

std::string ToDisplayText(RewardPackType type) {
  std::string name(platform::NameOf(type));
  // A value outside the enumeration has no name, and the next line needs a first character.
  if (name.empty()) throw platform::ArgumentException("There is no such pack", "type");
  // Translation keys begin with a small letter, so BigGold is looked up as "bigGold".
  name[0] = static_cast<char>(std::tolower(name[0]));
  return platform::TheLocalization().Translate("Enum/reward_pack_type/" + name);
}

}  // namespace client
