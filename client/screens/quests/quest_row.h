// One quest with its text and its progress, or the time until another replaces it.
#pragma once

#include "client/ui/states/state_animator.h"
#include "client/ui/text/text.h"
#include "client/utils/time/timer.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"

namespace engine {
class GameContextProvider;
struct QuestDTO;
}  // namespace engine

namespace client {

class ClientTimeProvider;
class DailyQuestAsset;
class DescriptionParser;
class HasInternetCached;
class VarnholdResourceProvider;

class QuestItemView final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
    DescriptionParser& Descriptions;
    engine::GameContextProvider& Contexts;
    const HasInternetCached& Internet;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // `refreshQuest` is called when the next quest is due. That may be before this returns.
  void Show(const engine::QuestDTO& quest, std::function<void()> refreshQuest);

  static void Describe(platform::Description<QuestItemView>& type);

 private:
  void OnDestroy() override { _countdown.Dispose(); }
  std::string IconsOf(const DailyQuestAsset& asset) const;

  platform::Weak<platform::Image> _picture;
  platform::Weak<AlreadyLocalizedVxText> _questName;
  platform::Weak<AlreadyLocalizedVxText> _objectiveText;
  platform::Weak<platform::Slider> _progressSlider;
  platform::Weak<VxTextTemplate> _progressText;
  platform::Weak<AlreadyLocalizedVxText> _timeToNextQuest;
  platform::Weak<QuestRerollAnimatorState> _stateAnimator;

  platform::Late<Needs> _needs;
  Timer _countdown;
};

}  // namespace client
