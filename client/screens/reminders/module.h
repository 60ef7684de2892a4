/*
 * Declares functions that take a scope, known here only by name.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterReminders();
void InstallReminders(platform::Scope& global);
void InstallReminderMoments(platform::Scope& run);

}  // namespace client
