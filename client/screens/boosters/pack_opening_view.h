// Shows boosters that the engine has added already. Each phase lasts as long as its animation. A tap skips the
// beginning or a symbol's spinning.
#pragma once

#include "client/ui/controllers/view.h"
#include "client/ui/states/state_animator.h"
#include "client/utils/animation/skippable_state.h"
#include "engine/model/entity/boosted_symbol.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class BoosterUiController;
class EntityUIOptionController;
class ScenesController;
class ShowEntityInformationModelFactory;
class SpinContext;
class VarnholdResourceProvider;

enum class BoosterPackAnimationStateType : std::int32_t {
  Entrance,
  SymbolsSpin,
  PostSpinSymbolPreview,
  BoostSymbol,
  PostBoost,
  ShowSummary,
};
constexpr auto ValuesOf(BoosterPackAnimationStateType) {
  using enum BoosterPackAnimationStateType;
  return platform::Enumeration<Entrance, SymbolsSpin, PostSpinSymbolPreview, BoostSymbol, PostBoost, ShowSummary>;
}
class BoosterPackStateAnimator final : public StateAnimator<BoosterPackAnimationStateType> {};
class BoosterPackAnimationStateTypeAwaitableBehaviour final
    : public SkippableAnimationState<BoosterPackAnimationStateType> {};

// The thing from which the boosters come, such as a pack.
struct BoosterSource {
  std::string Picture;
  std::string Title;
};

class BoosterPackOpeningView final : public View<BoosterSource> {
 public:
  struct Needs {
    const SpinContext& Spin;
    const VarnholdResourceProvider& Resources;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> PlayEnterAnimation();
  // Ends when the player has closed the symbol's information.
  platform::Task<> PlaySymbolSpinAnimation(engine::BoostedSymbol boosted);

  static void Describe(platform::Description<BoosterPackOpeningView>& type);

 private:
  void HandleDataInternal() override;
  platform::Task<> SetStateAndWait(BoosterPackAnimationStateType state, bool canBeSkipped);

  platform::Late<Needs> _needs;
  platform::Weak<BoosterPackStateAnimator> _boosterPackStateAnimator;
  platform::Weak<platform::Button> _skipButton;
  platform::Weak<platform::Image> _source;
  platform::Weak<platform::Label> _title;
  platform::Weak<platform::Image> _boosterIcon;
  platform::Weak<BoosterUiController> _boosterText;
  platform::Weak<EntityUIOptionController> _beforeBoosterSymbol;
  platform::Weak<EntityUIOptionController> _postBoosterSymbol;
};

}  // namespace client
