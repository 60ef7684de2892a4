#pragma once

namespace platform {
class Scope;
}

namespace client {

// After the run's own installers: what takes the place of its services in the tutorial's world.
void TutorialWorld2Overrides(platform::Scope& run);

}  // namespace client
