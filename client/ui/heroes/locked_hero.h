#pragma once

namespace client {

class HeroVisualModel;
class VxTextTemplate;

// Says at which level a locked hero joins the player, and of the Knight that he is on his way.
void ShowWhenHeroJoins(VxTextTemplate& text, const HeroVisualModel& hero);

}  // namespace client
