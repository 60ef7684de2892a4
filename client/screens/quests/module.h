/*
 * Declares the functions that register the quests' screens and install their services.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterQuestScreens();
void InstallQuestScreens(platform::Scope& run);
void InstallEarnedPrizes(platform::Scope& global);

}  // namespace client
