// The kinds of leaves. Only files name them, so each family stays within its source.
#pragma once

namespace client {

void RegisterMotionLeaves();    // move, scale, turn and colour an item
void RegisterCueLeaves();       // wait, sound, switch something on, or set something off
void RegisterTemplateLeaves();  // put a small scene of its own beside an item
void RegisterChanceLeaves();    // stage what the engine has rolled

}  // namespace client
