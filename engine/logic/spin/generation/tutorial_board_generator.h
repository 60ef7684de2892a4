// Follows the tutorial's script: places the player's symbols in the cells that the script names, fills the rest of the
// board as usual, and queues the script's picker. If the script's conditions cannot be met, that is logged and the spin
// gets an ordinary board.
#pragma once

#include "engine/logic/spin/generation/board_generator.h"

namespace engine {

class IDebug;
struct BoardPlacementConstraints;

class TutorialWorldBoardGenerator final : public BaseBoardGenerator {
 public:
  TutorialWorldBoardGenerator(IRandomProvider& randomProvider, GameMetadataController& metadataController,
                              IDebug& debug)
      : BaseBoardGenerator(randomProvider, metadataController),
        _metadataController(metadataController),
        _debug(debug) {}

  std::unique_ptr<Board> GenerateBoard(const IGameContext& context, std::int32_t spinAmountInvested) override;

 private:
  // Returns one symbol for each constraint, or an empty list.
  Symbols GetEnforcedEntities(const IGameContext& context, const BoardPlacementConstraints& constraints);

  GameMetadataController& _metadataController;
  IDebug& _debug;
};

// Chooses the generator for the board of a real spin.
class BoardGeneratorServiceLocator {
 public:
  BoardGeneratorServiceLocator(BaseBoardGenerator& baseBoardGenerator,
                               TutorialWorldBoardGenerator& tutorialWorldBoardGenerator)
      : _baseBoardGenerator(baseBoardGenerator), _tutorialWorldBoardGenerator(tutorialWorldBoardGenerator) {}

  BaseBoardGenerator& GetBoardGenerator(const IGameContext& gameContext) const;

 private:
  BaseBoardGenerator& _baseBoardGenerator;
  TutorialWorldBoardGenerator& _tutorialWorldBoardGenerator;
};

}  // namespace engine
