#pragma once

namespace client {

class HeroVisualModel;
class VxTextTemplate;

// Shows the level at which a locked hero is unlocked. For the Knight it only says that he will come.
void ShowWhenHeroJoins(VxTextTemplate& text, const HeroVisualModel& hero);

}  // namespace client
