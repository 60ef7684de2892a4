/*
 * Checks state animators and view affectors from scenes written as text. The animator tests set a
 * state on a hidden node, show it, and look at what the animator made of it. The colour test fires
 * a signal on the bus in the global scope and reads the image colours straight away, without a
 * frame in between.
 */
#include "client/ui/states/dynamic_view.h"
#include "client/ui/states/state_animator.h"
#include "client/utils/data/player_pref_field.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using platform::Color;
using platform::RunFrames;

struct Darkness {
  int Level;
};

// Offers its colour while the last Darkness signal was at or above its level. The bus has to be
// injected before InitInternal runs, as the subscription is made there. The subscription is tied
// to Disposable.
class DimsAtLevel final : public BaseAtomicViewAffector<Color> {
 public:
  void Inject(platform::SignalBus& signals) { _signals = signals; }

  static void Describe(platform::Description<DimsAtLevel>& type) {
    // The scene text writes these members as level and color, without the underscore.
    type.Member<&DimsAtLevel::_level>("_level").Member<&DimsAtLevel::_color>("_color");
  }

 private:
  void InitInternal() override {
    SetValue(_color);
    _signals->GetStream<Darkness>()
        .Subscribe([this](const Darkness& darkness) { SetIsAffectingView(darkness.Level >= _level); })
        .AddTo(Disposable);
  }

  platform::Ptr<platform::SignalBus> _signals;
  int _level = 0;
  Color _color;
};

using States = ToolkitScene;

TEST_F(States, AStateThatIsSetWhileHiddenShowsLater) {
  Load(R"(  active: false
  QuestRerollAnimatorState:
  Animator: {shows: {0: [reroll], 3: [claim]}}
  children: [{name: reroll}, {name: claim}])");
  // The animator is inactive here, so the state has to be kept and applied on showing. CanClaim
  // must reach it as 3, the number under which claim is shown.
  First<QuestRerollAnimatorState>().SetState(QuestRerollStateType::CanClaim);
  Root->SetActive(true);
  RunFrames();
  EXPECT_TRUE(At("claim").IsActive() && !At("reroll").IsActive());
}

TEST_F(States, AnUnlockIsNewOnlyOnceForAllOfAKey) {
  const std::string button = ", active: false, Animator: {states: {idle: {}, new: {when: IsFirstTimePlayUnlock}}}";
  Load("  children:\n    - {name: a" + button + ", LockedFeaturesStateAnimator: {key: Shop}}\n" + "    - {name: b" +
       button + ", LockedFeaturesStateAnimator: {key: Shop}}\n" + "    - {name: c" + button +
       ", LockedFeaturesStateAnimator: {key: Heroes}}");
  const auto isNewWhenShown = [&](const char* name) {
    auto& states = *At(name).Get<LockedFeaturesStateAnimator>();
    states.SetState(LockedFeature::PlayUnlock);
    // Hiding first makes sure the node is shown anew, even if an earlier pass left it active.
    for (const bool isActive : {false, true}) At(name).SetActive(isActive);
    return states.Animator().GetBool("IsFirstTimePlayUnlock");
  };
  EXPECT_FALSE(At("b").Get<LockedFeaturesStateAnimator>()->DidShowFirstTime(LockedFeature::PlayUnlock));
  // The first showing of a uses up the unlock for the key Shop, so neither a nor b is new
  // afterwards, while c has a key of its own.
  for (const auto& [name, isNew] : {std::pair{"a", true}, {"a", false}, {"b", false}, {"c", true}}) {
    EXPECT_EQ(isNewWhenShown(name), isNew) << name;
  }
  // The flag is saved under this name, so a change to any part of it would make unlocks that
  // players have already seen new again.
  EXPECT_TRUE(PlayerPrefUtil::GetBoolean("PlayerPrefsStateAnimator::LockedFeature::Shop::PlayUnlock", false));
}

TEST_F(States, AffectorsApplyInOrderOverTheAuthoredColour) {
  platform::RegisterTypes<DimsAtLevel>();
  // The affectors get the bus from the global scope, so it has to exist before the scene is
  // loaded.
  platform::TheScenes().StartGlobal([](platform::Scope& scope) { scope.Register<platform::SignalBus>(); });
  // The text also closes ImageColorChanger and the child around it, so it has to come last in each
  // child.
  const std::string affectors =
      R"(viewAffectors: [{DimsAtLevel: {level: 1, color: "#FF00FF"}}, {DimsAtLevel: {level: 2, color: "#00FFFF"}}]}})";
  Load("  children:\n    - {name: last, Image: {color: \"#FFFF80\"}, ImageColorChanger: {" + affectors +
       "\n    - {name: all, Image: {color: \"#FFFF80\"}, ImageColorChanger: {toMultiplyBetweenOptions: true, " +
       affectors);
  // At level 2 both affectors apply: the first image takes the last colour, and the second
  // multiplies, FFFF80 by FF00FF giving FF0080, and that by 00FFFF giving 000080. The levels fall,
  // so each step also shows that an affector which lets go leaves no trace in the authored colour.
  const std::tuple<int, const char*, const char*> cases[] = {
      {2, "00FFFFFF", "000080FF"}, {1, "FF00FFFF", "FF0080FF"}, {0, "FFFF80FF", "FFFF80FF"}};
  for (const auto& [level, last, all] : cases) {
    First<ImageColorChanger>().GetScope().Get<platform::SignalBus>().Fire(Darkness{level});
    EXPECT_EQ(At("last").Get<platform::Image>()->Color().ToHex(), last);
    EXPECT_EQ(At("all").Get<platform::Image>()->Color().ToHex(), all);
  }
}

}  // namespace
}  // namespace client
