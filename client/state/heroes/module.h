/*
 * Declares an install function that takes the global scope by reference.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallHeroes(platform::Scope& global);

}  // namespace client
