// The kit in a window.
#include "client/showcase/showcase.h"

#include <iostream>

#include "platform/host/desktop.h"

int main() {
  try {
    // The kit has a home of its own, so that its files stay apart from the player's saves.
    platform::Desktop desktop(client::Showcase(), {.Home = platform::DefaultHome("quillmere-showcase")});
    while (desktop.RunFrame()) {
    }
    return 0;
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
