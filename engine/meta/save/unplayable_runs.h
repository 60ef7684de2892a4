// A login takes out of a run what content no longer has, and passes over what can't be asked any more. Some runs can't
// be mended so.
#pragma once

#include <optional>
#include <string>

namespace engine {

class Game;
class GameMetadataController;

// Why a stored run could not go on with this content, in words for the log. Nothing for one that can.
std::optional<std::string> FindWhyUnplayable(const Game& run, const GameMetadataController& content);

}  // namespace engine
