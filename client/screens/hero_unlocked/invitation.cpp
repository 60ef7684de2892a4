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
  PlayerPrefUtil::SetBoolean(HasHeroUnlocked, false);
  const auto newHero = _newHeroes.UnacknowledgedNewHero().Value();
  if (!newHero || newHero == usual) co_return std::nullopt;
  const bool isAccepted = co_await ShowHeroUnlocked(
      _scenes, {.HeroAsset = _resourceProvider.GetHero(*newHero), .Usual = _resourceProvider.GetHero(usual)});
  co_return isAccepted ? newHero : std::nullopt;
}

}  // namespace client
