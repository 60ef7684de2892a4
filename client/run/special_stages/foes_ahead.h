// While the player picks for the next spin: the curses that wait in it, and how many of each. Hidden where there is
// none; a tap tells of the first. templates/run/foes_ahead.yaml
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Label;
}

namespace client {

class DescriptionParser;
class Foes;
class GameDataController;
class IBoardInformation;

class FoesAhead final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, const Foes& foes, DescriptionParser& parser,
              platform::Ptr<IBoardInformation> information);

  static void Describe(platform::Description<FoesAhead>& type);

 private:
  void Start() override;
  void Sync() const;
  void TellOfThem();

  platform::Weak<platform::Label> _pictures;

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<DescriptionParser> _parser;
  platform::Ptr<IBoardInformation> _information;
};

}  // namespace client
