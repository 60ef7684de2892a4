#pragma once

namespace platform {
class Scope;
}

namespace client {

// Replaces services of the run in the tutorial's world. Must be called after the run's own installers.
void TutorialWorld2Overrides(platform::Scope& run);

}  // namespace client
