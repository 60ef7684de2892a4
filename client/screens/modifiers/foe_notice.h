// Who waits in a stage, with pictures of whoever comes along: `use: modifiers/foe`. A tap tells more of the first.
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
class IBoardInformation;
class SymbolAsset;
class VarnholdResourceProvider;
class VxTextTemplate;

class FoeNotice final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const Foes& foes, DescriptionParser& parser,
              platform::Ptr<IBoardInformation> information);
  // Each hides itself where nobody waits.
  // As a run begins, with the gist of what they do.
  void Announce(std::int32_t stageIndex);
  // On the way, with all that they do, and how many of the run's symbols help. In time it names the boss, too.
  void Show(std::int32_t stageIndex, bool isNext);

  static void Describe(platform::Description<FoeNotice>& type);

 private:
  void Fill(std::int32_t stageIndex);
  std::string PictureOf(const SymbolAsset& foe) const;
  void TellMore();

  platform::Weak<platform::Image> _picture;
  platform::Weak<VxTextTemplate> _name;  // takes a name, and the stage's number
  platform::Weak<AlreadyLocalizedVxText> _rule;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<DescriptionParser> _parser;
  platform::Ptr<IBoardInformation> _information;
  platform::Ptr<const SymbolAsset> _foe;
  std::string _companions;  // a line of its own, if there are any
};

}  // namespace client
