// Runs that wait for an answer, for every kind of question.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/type.h"

namespace client {
class Save;
}

namespace endurance {

// Returns the types of all states in which a run can wait for an answer. A new type is included once it is registered.
std::vector<const platform::RecordType*> AllQuestions();

// Plays at random until the run waits in this state, so that everything around the question is as in a real run. The
// test fails if no run gets there.
void PlayUntilAsked(client::Save& save, const platform::RecordType& question, std::uint32_t seed);

// Makes the run ask whether the player wants to chase the goblin.
void LetAGoblinEscape(client::Save& save);

}  // namespace endurance
