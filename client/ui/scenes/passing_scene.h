// A component for the root of scenes that open and close by themselves and need nothing from the player.
#pragma once

#include "platform/scene/component.h"

namespace client {

class PassingScene final : public platform::Component {};

}  // namespace client
