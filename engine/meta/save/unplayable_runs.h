// At login, missing content is removed from the runs, and questions without an answer are skipped. Some runs cannot be
// repaired in this way.
#pragma once

#include <optional>
#include <string>

namespace engine {

class Game;
class GameMetadataController;

// Returns the reason why a stored run cannot continue with this content, as text for the log. Returns nothing if it
// can.
std::optional<std::string> FindWhyUnplayable(const Game& run, const GameMetadataController& content);

}  // namespace engine
