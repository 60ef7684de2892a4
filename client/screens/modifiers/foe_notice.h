// Who waits in a stage and who comes along, what they do, and how many of the run's symbols help: `use: modifiers/foe`.
// Of a stage that isn't the next one, only the first of them is told in full.
#pragma once

#include <cstdint>

#include "platform/scene/component.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class Foes;
class VarnholdResourceProvider;
class VxTextTemplate;

class FoeNotice final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const Foes& foes);
  // Hides itself where nobody does.
  void Show(std::int32_t stageIndex, bool isNext);

  static void Describe(platform::Description<FoeNotice>& type);

 private:
  platform::Weak<platform::Image> _picture;
  platform::Weak<VxTextTemplate> _name;  // takes a name, and the stage's number
  platform::Weak<AlreadyLocalizedVxText> _rule;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const Foes> _foes;
};

}  // namespace client
