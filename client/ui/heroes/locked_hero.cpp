/*
 * Picks one of two localized terms for the text and fills in the level as its parameter.
 */
#include "client/ui/heroes/locked_hero.h"

#include "client/state/heroes/heroes_data.h"
#include "client/ui/text/text.h"

namespace client {

void ShowWhenHeroJoins(VxTextTemplate& text, const HeroVisualModel& hero) {
  const bool isKnight = hero.Hero == engine::HeroType::Knight;
  text.GetNode().Get<platform::Localize>()->SetTerm(isKnight ? "Heroes/Knight Coming" : "Heroes/Unlocks At Level");
  // The index counts from zero, so index 4 is shown as level 5.
  text.SetParams(hero.LevelToUnlockIndex + 1);
}

}  // namespace client
