#pragma once

namespace client {

// Shows the symbols and relics of the open run, above everything on the screen.
void ShowInventoryPanel();
// Opens the same panel, in the mode for removing symbols.
void ShowSymbolsToRemove();

}  // namespace client
