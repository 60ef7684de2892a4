// Registers the kinds of leaves. Only animation files refer to them, so the classes stay in their source files.
#pragma once

namespace client {

void RegisterMotionLeaves();    // they move, scale, turn and colour an item
void RegisterCueLeaves();       // they wait, play sounds, switch things on, or start effects
void RegisterTemplateLeaves();  // they put a small scene beside an item
void RegisterChanceLeaves();    // they show random outcomes

}  // namespace client
