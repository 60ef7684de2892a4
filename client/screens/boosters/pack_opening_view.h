// What is seen of boosts that the engine has made already. Each phase lasts as long as its clip, and a tap leads
// straight to the end: a look at what the one symbol has become, or the list of several, which stays until a tap.
#pragma once

#include "client/ui/controllers/view.h"
#include "client/ui/states/state_animator.h"
#include "client/utils/animation/skippable_state.h"
#include "engine/model/entity/boosted_symbol.h"
#include "platform/async/answer.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class BoosterUiController;
class EntityUIOptionController;
class SpinContext;
class VarnholdResourceProvider;

enum class BoosterPackAnimationStateType : std::int32_t {
  Entrance,
  SymbolsSpin,
  PostSpinSymbolPreview,
  BoostSymbol,
  PostBoost,
  ShowSummary,
  ListAll,
};
constexpr auto ValuesOf(BoosterPackAnimationStateType) {
  using enum BoosterPackAnimationStateType;
  return platform::Enumeration<Entrance, SymbolsSpin, PostSpinSymbolPreview, BoostSymbol, PostBoost, ShowSummary,
                               ListAll>;
}
class BoosterPackStateAnimator final : public StateAnimator<BoosterPackAnimationStateType> {};
class BoosterPackAnimationStateTypeAwaitableBehaviour final
    : public SkippableAnimationState<BoosterPackAnimationStateType> {};

// Where the boosters come out of.
struct BoosterSource {
  std::string Picture;
  std::string Title;
};

class BoosterPackOpeningView final : public View<BoosterSource> {
 public:
  void Inject(const SpinContext& spinContext, const VarnholdResourceProvider& resourceProvider);

  // For boosts that are no news: they land in front of what lies behind, which hears all taps. The first ends it.
  void LetTapsThrough();
  platform::Task<> PlayEnterAnimation();
  platform::Task<> PlaySymbolSpinAnimation(engine::BoostedSymbol boosted, float pace);
  platform::Task<> Conclude(const engine::BoostedSymbolList& boostedSymbols);

  static void Describe(platform::Description<BoosterPackOpeningView>& type);

 private:
  void HandleDataInternal() override;
  platform::Task<> SetStateAndWait(BoosterPackAnimationStateType state, bool canBeSkipped);

  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Weak<BoosterPackStateAnimator> _boosterPackStateAnimator;
  platform::Weak<platform::Button> _skipButton;
  platform::Weak<platform::Image> _source;
  platform::Weak<platform::Label> _title;
  platform::Weak<platform::Image> _boosterIcon;
  platform::Weak<BoosterUiController> _boosterText;
  platform::Weak<EntityUIOptionController> _beforeBoosterSymbol;
  platform::Weak<EntityUIOptionController> _postBoosterSymbol;
  platform::Weak<platform::Node> _list;
  platform::Template<platform::Node> _boostedSymbol;
  std::vector<platform::Weak<platform::Node>> _ceremony;  // without which they land just as well
  platform::Answer<> _hasSeenAll;
  bool _isCutShort = false;
  bool _letsTapsThrough = false;
};

}  // namespace client
