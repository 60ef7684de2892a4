// On a page between two stages, what the player decides for: the next toll, the board if it grows, and the foe. Hidden
// within a stage, and after a world's last. templates/run/toll_ahead.yaml
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class Foes;
class GameDataController;
class IBoardInformation;
class SpecialStageContext;
class VxTextTemplate;

class TollAhead final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, const SpecialStageContext& specialStages, const Foes& foes,
              platform::Ptr<IBoardInformation> information);

  static void Describe(platform::Description<TollAhead>& type);

 private:
  void Start() override;
  void Sync() const;
  void TellOfTheFoe();

  platform::Weak<VxTextTemplate> _toll;  // takes the stage's number, in a tournament that of all, the coins, the spins
  platform::Weak<VxTextTemplate> _largerBoard;
  platform::Weak<platform::Node> _foe;
  platform::Weak<platform::Image> _foePicture;
  platform::Weak<platform::Label> _foeName;

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStages;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<IBoardInformation> _information;
};

}  // namespace client
