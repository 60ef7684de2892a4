// Who waits in a stage, and what they do: `use: modifiers/foe`.
#pragma once

#include <cstdint>
#include <string>

#include "platform/scene/component.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class Foes;
class GameDataController;
class SymbolAsset;
class VarnholdResourceProvider;
class VxTextTemplate;

class FoeNotice final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const GameDataController& gameData, const Foes& foes,
              DescriptionParser& parser);
  // What the first of them does above all, with how many of the run's symbols help, and pictures of the others; and in
  // time the boss. All else is for a tap, which whoever shows it answers. It hides itself where nobody waits.
  void Show(std::int32_t stageIndex, bool isNext);

  static void Describe(platform::Description<FoeNotice>& type);

 private:
  std::string PictureOf(const SymbolAsset& foe) const;

  platform::Weak<platform::Image> _picture;
  platform::Weak<VxTextTemplate> _name;  // takes a name, and the stage's number
  platform::Weak<AlreadyLocalizedVxText> _rule;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<DescriptionParser> _parser;
};

}  // namespace client
