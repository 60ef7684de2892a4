// Carries out the tutorial's script: puts symbols that the player owns into the cells that the script names, lays the
// rest of the board out as ever, and queues the script's picker. A script that cannot be met is logged, and the spin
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
  // A symbol for each constraint, or none at all.
  Symbols GetEnforcedEntities(const IGameContext& context, const BoardPlacementConstraints& constraints);

  GameMetadataController& _metadataController;
  IDebug& _debug;
};

// Says which generator makes the board of a real spin.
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
