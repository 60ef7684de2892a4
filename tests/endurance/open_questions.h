// Runs that wait for an answer, of every kind that there is.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/type.h"

namespace client {
class Save;
}

namespace endurance {

// The states in which a run can wait; a new one is among them as soon as it is registered.
std::vector<const platform::RecordType*> AllQuestions();

// Plays on at random until the run waits for that, and so has all that belongs to it. The test fails if none ever does.
void PlayUntilAsked(client::Save& save, const platform::RecordType& question, std::uint32_t seed);

// With a run that waits to hear whether it is chased.
void LetAGoblinEscape(client::Save& save);

}  // namespace endurance
