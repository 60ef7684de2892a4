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
  void Inject(const VarnholdResourceProvider& resourceProvider, const ClientTimeProvider& timeProvider,
              DescriptionParser& descriptionParser, engine::GameContextProvider& gameContextProvider,
              const HasInternetCached& internet);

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

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const ClientTimeProvider> _timeProvider;
  platform::Ptr<DescriptionParser> _descriptionParser;
  platform::Ptr<engine::GameContextProvider> _gameContextProvider;
  platform::Ptr<const HasInternetCached> _internet;
  Timer _countdown;
};

}  // namespace client
