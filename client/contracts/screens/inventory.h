#pragma once

namespace client {

// The symbols and relics of the open run, over whatever is on the screen.
void ShowInventoryPanel();
// The same, ready to remove some of them.
void ShowSymbolsToRemove();

}  // namespace client
