// A question of a run can become outdated while it waits: the player removes, boosts or upgrades the symbol that it
// names, or an update removes an item from content. This function updates the current question.
#pragma once

namespace engine {

class IGameContext;

// Removes from the current question everything that no longer exists. If no answer is left, the question is removed,
// and the fallback of its stage replaces it if there is one. Later questions are checked when it is their turn.
void BringQuestionsInLine(const IGameContext& context);

}  // namespace engine
