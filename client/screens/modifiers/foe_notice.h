// Who waits in a stage, and what they do: `use: modifiers/foe`.
#pragma once

#include <cstdint>
#include <string>

#include "platform/core/function_ref.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class Foes;
class SymbolAsset;
class VarnholdResourceProvider;
class VxTextTemplate;

class FoeNotice final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const Foes& foes, DescriptionParser& parser);
  // Each hides itself where nobody waits.
  // As a run begins: all who come, but of those who have a stage or a world of their own only a picture beside a boss.
  void Announce(std::int32_t stageIndex);
  // On the way: the first of them, with how many of the run's symbols help, and pictures of the others; and
  // in time the boss.
  void Show(std::int32_t stageIndex, bool isNext);

  static void Describe(platform::Description<FoeNotice>& type);

 private:
  std::string PictureOf(const SymbolAsset& foe) const;
  using Teller = platform::FunctionRef<std::string(const SymbolAsset&)>;
  void Fill(std::int32_t stageIndex, Teller tellOfLeader, platform::FunctionRef<bool(const SymbolAsset&)> isKnown,
            std::string_view lastWords = {});

  platform::Weak<platform::Image> _picture;
  platform::Weak<VxTextTemplate> _name;  // takes a name, and the stage's number
  platform::Weak<AlreadyLocalizedVxText> _rule;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<DescriptionParser> _parser;
};

}  // namespace client
