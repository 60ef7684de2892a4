// On a page between two stages, what the player decides for: the next toll, the board if it grows, and the foe. Hidden
// within a stage, and after a world's last. templates/run/toll_ahead.yaml
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Label;
}

namespace client {

class DescriptionParser;
class GameDataController;
class SpecialStageContext;
class VxTextTemplate;

class TollAhead final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, const SpecialStageContext& specialStages, DescriptionParser& parser);

  static void Describe(platform::Description<TollAhead>& type);

 private:
  void Start() override;
  void Sync() const;

  platform::Weak<VxTextTemplate> _toll;  // takes the stage's number, in a tournament that of all, the coins, the spins
  platform::Weak<VxTextTemplate> _largerBoard;
  platform::Weak<platform::Label> _foe;

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStages;
  platform::Ptr<DescriptionParser> _parser;
};

}  // namespace client
