#pragma once

#include "platform/scene/assets.h"

namespace platform {

// For tests of validation: removes the game's assets, and adds only the few that every check needs.
inline void UseNoAssets() {
  TheAssets().SetFolder("/nowhere");
  TheAssets().Add("styles/text.yaml", "{}");
  TheAssets().Add("styles/tints.yaml", "{}");
  TheAssets().Add("texts/languages.yaml", "[{name: English, code: en}]");
}

}  // namespace platform
