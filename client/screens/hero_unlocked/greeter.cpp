/*
 * Keeps a stored flag that a hero's presentation is due, and on the next popup moment clears it
 * and presents the highest unlocked hero.
 */
#include "client/screens/hero_unlocked/greeter.h"

#include "client/infra/content/resource_provider.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/state/heroes/heroes_data.h"
#include "client/utils/data/player_pref_field.h"

namespace client {
namespace {

constexpr StoredKey HasHeroUnlocked = OfPlayer("HasHeroUnlocked");

}  // namespace

void HeroUnlockedGreeter::SetDue() { PlayerPrefUtil::SetBoolean(HasHeroUnlocked, true); }

platform::Task<bool> HeroUnlockedGreeter::TryShow(PopupMoment) {
  if (!PlayerPrefUtil::GetBoolean(HasHeroUnlocked.Name, false)) co_return false;
  // Cleared before the await, so a call during the popup finds nothing due.
  PlayerPrefUtil::SetBoolean(HasHeroUnlocked, false);
  co_await ShowHeroUnlocked(_scenes, {_resourceProvider.GetHero(_heroesData.GetHighestUnlockedHero())});
  co_return true;
}

}  // namespace client
