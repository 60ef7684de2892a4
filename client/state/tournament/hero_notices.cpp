#include "client/state/tournament/hero_notices.h"

#include <algorithm>
#include <vector>

#include "client/utils/data/json_pref_fields.h"
#include "platform/core/description.h"

namespace client {
namespace {

using engine::HeroType;

// From 1, so that 0 is no hero.
std::int32_t HeroNumber(HeroType hero) { return static_cast<std::int32_t>(hero) + 1; }

auto HighestHeroNumberPlayed() {
  return StructPlayerPrefField<std::int32_t>(OfPlayer("highestHeroNumberPlayedInTournament"));
}
auto HeroPopupsToShow() {
  return StructPlayerPrefField<std::vector<HeroType>>(OfPlayer("unlockedTournamentPopupToShow"));
}

void QueueHeroPopup(HeroType hero) {
  std::vector<HeroType> queue = HeroPopupsToShow().Value();
  queue.push_back(hero);
  HeroPopupsToShow().Set(queue);
}

}  // namespace

void TournamentHeroNotices::Check(platform::FunctionRef<bool(HeroType)> mayEnter) {
  const bool wasOpen = std::ranges::any_of(_lastUnlockedStatus, &std::pair<const HeroType, bool>::second);
  std::optional<HeroType> highest;
  for (const auto& [hero, name] : platform::NamedValues<HeroType>()) {
    const bool isAdmitted = mayEnter(hero);
    bool& wasAdmitted = _lastUnlockedStatus.try_emplace(hero, isAdmitted).first->second;
    if (!isAdmitted) continue;
    highest = hero;
    if (!std::exchange(wasAdmitted, true) && !wasOpen) QueueHeroPopup(hero);
  }
  _heroNotification.Set(highest && HeroNumber(*highest) > HighestHeroNumberPlayed().Value() ? highest : std::nullopt);
}

void TournamentHeroNotices::OnPlayed(HeroType hero) {
  if (HeroNumber(hero) > HighestHeroNumberPlayed().Value()) HighestHeroNumberPlayed().Set(HeroNumber(hero));
}

bool TournamentHeroNotices::TakeInvitation(HeroType hero) {
  const std::vector<HeroType> queue = HeroPopupsToShow().Value();
  if (std::ranges::find(queue, hero) == queue.end()) return false;
  HeroPopupsToShow().Set({});
  return true;
}

}  // namespace client
