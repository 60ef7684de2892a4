/*
 * Keeps a stored flag that the question about a new hero is still due, and answers with the hero
 * to sail with, or with nothing.
 */
#include "client/screens/hero_unlocked/invitation.h"

#include "client/infra/content/resource_provider.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/state/heroes/hero_acknowledgement.h"
#include "client/utils/data/player_pref_field.h"

namespace client {
namespace {

constexpr StoredKey HasHeroUnlocked = OfPlayer("HasHeroUnlocked");

}  // namespace

void NewHeroInvitation::SetDue() { PlayerPrefUtil::SetBoolean(HasHeroUnlocked, true); }

platform::Task<std::optional<engine::HeroType>> NewHeroInvitation::Ask(engine::HeroType usual) {
  if (!PlayerPrefUtil::GetBoolean(HasHeroUnlocked.Name, false)) co_return std::nullopt;
  auto newHero = _newHeroes.UnacknowledgedNewHero().Value();
  // A new hero who is already the usual one needs no question and is returned directly. The flag
  // is cleared all the same, as it is when there is no new hero.
  if (newHero && newHero != usual) {
    const bool isAccepted = co_await ShowHeroUnlocked(
        _scenes, {.HeroAsset = _resourceProvider.GetHero(*newHero), .Usual = _resourceProvider.GetHero(usual)});
    if (!isAccepted) newHero.reset();
  }
  // A game that is closed on the question puts it again.
  PlayerPrefUtil::SetBoolean(HasHeroUnlocked, false);
  co_return newHero;
}

}  // namespace client
