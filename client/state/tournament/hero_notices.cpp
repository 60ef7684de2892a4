/*
 * Decides which tournament hero to point out and which popups are due. Check queues a popup when a
 * hero becomes admitted, OnPlayed drops those that playing has made needless, and TakeUnannounced
 * hands them out one at a time, oldest first. The queue and the highest hero played are stored in
 * the player's preferences.
 */
#include "client/state/tournament/hero_notices.h"

#include <vector>

#include "client/utils/data/json_pref_fields.h"
#include "platform/core/description.h"

namespace client {
namespace {

using engine::HeroType;

// Counted from 1, because 0 means no hero.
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
  std::optional<HeroType> highest;
  for (const auto& [hero, name] : platform::NamedValues<HeroType>()) {
    const bool isAdmitted = mayEnter(hero);
    // The first check only records the status, so a hero who is admitted by then gets no popup.
    // Losing admission isn't recorded, so regaining it queues nothing.
    bool& wasAdmitted = _lastUnlockedStatus.try_emplace(hero, isAdmitted).first->second;
    if (!isAdmitted) continue;
    highest = hero;
    if (!std::exchange(wasAdmitted, true)) QueueHeroPopup(hero);
  }
  // If heroes 1 to 3 are admitted and 2 is the highest played, 3 is shown. Once 3 has been played,
  // the next check clears it.
  _heroNotification.Set(highest && HeroNumber(*highest) > HighestHeroNumberPlayed().Value() ? highest : std::nullopt);
}

void TournamentHeroNotices::OnPlayed(HeroType hero) {
  if (HeroNumber(hero) > HighestHeroNumberPlayed().Value()) HighestHeroNumberPlayed().Set(HeroNumber(hero));
  std::vector<HeroType> queue = HeroPopupsToShow().Value();
  // Popups for lower heroes go, too.
  if (std::erase_if(queue, [hero](HeroType waiting) { return waiting <= hero; }) > 0) HeroPopupsToShow().Set(queue);
}

std::optional<HeroType> TournamentHeroNotices::TakeUnannounced() {
  const std::vector<HeroType> queue = HeroPopupsToShow().Value();
  if (queue.empty()) return std::nullopt;
  // Removes the popup before it is returned, so it isn't handed out twice.
  HeroPopupsToShow().Set({queue.begin() + 1, queue.end()});
  return queue.front();
}

}  // namespace client
