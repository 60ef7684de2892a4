// Who keeps the world's last stage: `use: modifiers/boss`. Once he is near, also with whom he comes, and how many of
// the run's symbols help against him.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class GameDataController;
class SpecialStageContext;
class SpinContext;
class VarnholdResourceProvider;
class VxTextTemplate;

class BossNotice final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const GameDataController& gameData,
              const SpecialStageContext& specialStages, const SpinContext& run, DescriptionParser& descriptions);
  // Hides itself where nobody does.
  void Show();

  static void Describe(platform::Description<BossNotice>& type);

 private:
  platform::Weak<platform::Image> _picture;
  platform::Weak<VxTextTemplate> _name;  // takes it, and the stage's number
  platform::Weak<AlreadyLocalizedVxText> _rule;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStages;
  platform::Ptr<const SpinContext> _run;
  platform::Ptr<DescriptionParser> _descriptions;
};

}  // namespace client
