// Who waits in a stage, and what they do: `use: modifiers/foe`. Whoever comes along with a boss and has a stage or a
// world of their own is only seen beside him.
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
  // Each hides itself where nobody waits. While a run is on its way, it also tells how many of its symbols help.
  void Show(std::int32_t stageIndex, bool isNext);
  void Announce(std::int32_t stageIndex);

  static void Describe(platform::Description<FoeNotice>& type);

 private:
  using Teller = platform::FunctionRef<std::string(const SymbolAsset&)>;
  void Fill(std::int32_t stageIndex, Teller tellOf);

  platform::Weak<platform::Image> _picture;
  platform::Weak<VxTextTemplate> _name;  // takes a name, and the stage's number
  platform::Weak<AlreadyLocalizedVxText> _rule;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<DescriptionParser> _parser;
};

}  // namespace client
