// What a run asks may be overtaken while it waits: the player removes, boosts or upgrades the symbol that it names, or
// an update takes an item out of content. Here every kind of question is brought in line with what there is.
#pragma once

namespace engine {

class IGameContext;

// The current question offers only what there is, and asks for no more than that. One that has no answer left is passed
// over; what its stage would have given instead of it takes its place. Those behind it are looked at when they come up.
void BringQuestionsInLine(const IGameContext& context);

}  // namespace engine
