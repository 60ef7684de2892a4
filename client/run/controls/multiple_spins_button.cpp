/*
 * Connects the stake in MultipleSpinsContext with what the player sees. The controller turns
 * changes of the context into a model for its view, and clicks in the view into AdvanceSpinAmount,
 * whose result comes back by the same subscription. The animations and affectors observe the
 * context on their own and don't need the button. The last affector is apart from this: it depends
 * on the tournament and not on the stake.
 */
#include "client/run/controls/multiple_spins_button.h"

#include <algorithm>

#include "client/integration/mirrors/game_data.h"
#include "client/ui/text/text.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

// Copies the three values as they are now, so a model doesn't change after it has been handed to
// the view.
MultipleSpinsButtonModel MultipleSpinsButtonModel::CreateMultipleOptions(const MultipleSpinsContext& context) {
  return {context.MultipleSpinsOptions().Value(), context.CurrentSpinAmountNumber().Value(),
          context.IsFeatureUnlocked().Value()};
}

void MultipleSpinsButtonView::Describe(Description<MultipleSpinsButtonView>& type) {
  type.Members<&MultipleSpinsButtonView::_multipleSpinsButton, &MultipleSpinsButtonView::_buttonArea,
               &MultipleSpinsButtonView::_spinAmountText>();
}

Task<> MultipleSpinsButtonView::Activate() {
  // Bound to the activation and not to the lifetime, so that activating the view again doesn't
  // leave two handlers that would advance the stake twice per click.
  _multipleSpinsAction.ExecuteWhenButtonClicked(*_multipleSpinsButton).AddTo(UntilDeactivated());
  return View::Activate();
}

void MultipleSpinsButtonView::HandleDataInternal() {
  // A locked feature hides the button's area, while an unlocked one with a single option shows a
  // button that can't be pressed.
  _buttonArea->SetActive(GetModel().IsFeatureUnlocked);
  _multipleSpinsButton->SetInteractable(GetModel().IsButtonInteractable());
  _spinAmountText->SetParams(GetModel().CurrentSpinAmount);
}

void MultipleSpinsButtonController::Start() {
  const MultipleSpinsContext& context = _needs->MultipleSpins;
  MergeWithoutReturnValue(context.MultipleSpinsOptions(), context.CurrentSpinAmountNumber(),
                          context.IsFeatureUnlocked())
      .Subscribe([this, &context] {
        // The first model also activates the controller. Later ones find it active and merely
        // replace the data.
        SetData(MultipleSpinsButtonModel::CreateMultipleOptions(context), /*andActivate=*/!IsActive()).Forget();
      })
      .AddTo(UntilDestroyed());
}

// Nothing is redrawn here after a click: the context changes, and the subscription made in Start
// brings the new model.
Task<> MultipleSpinsButtonController::ActivateInternal() {
  GetView()
      .MultipleSpinsAction()
      .Subscribe([this] { _needs->MultipleSpins.AdvanceSpinAmount(); })
      .AddTo(UntilDeactivated());
  return MonoController::ActivateInternal();
}

void MultipleSpinsMachineAnimation::OnEnable() {
  const MultipleSpinsContext& context = _needs->MultipleSpins;
  MergeWithoutReturnValue(context.CurrentSpinAmountNumber(), context.IsFeatureUnlocked())
      .Subscribe([this, &context] {
        // The stake may change while the feature is locked, for instance through Update, and that
        // shouldn't be animated.
        if (context.IsFeatureUnlocked().Value()) GetNode().Get<Animator>()->SetTrigger("MultipleSpins");
      })
      .AddTo(UntilDisabled());
}

void MultiSpinMachineScreenController::Awake() {
  _needs->MultipleSpins.CurrentSpinAmountNumber()
      .Subscribe([this](std::int32_t) { GetNode().Get<Animator>()->SetTrigger("Play"); })
      .AddTo(UntilDestroyed());
}

void MultiSpinAtomicImageAffector::Describe(Description<MultiSpinAtomicImageAffector>& type) {
  type.Members<&MultiSpinAtomicImageAffector::_spinAmountToSprites>();
}

void MultiSpinAtomicImageAffector::InitInternal() {
  _needs->MultipleSpins.CurrentSpinAmountNumber()
      .Subscribe([this](std::int32_t amount) {
        // A stake of one leaves the picture to the view's other states, although a value is set
        // for it too.
        SetIsAffectingView(amount != 1);
        // Stakes count from one and the list from zero. With four sprites, a stake of 2 takes
        // index 1, and a stake of 7 is cut to 4 and takes index 3. The list needs at least one
        // sprite: with none, the index would wrap around and at() would throw.
        SetValue(_spinAmountToSprites.at(std::min(static_cast<std::size_t>(amount), _spinAmountToSprites.size()) - 1));
      })
      .AddTo(Disposable);
}

void MultiSpinAtomicDisabledColorAffector::Describe(Description<MultiSpinAtomicDisabledColorAffector>& type) {
  type.Members<&MultiSpinAtomicDisabledColorAffector::_disabledColor,
               &MultiSpinAtomicDisabledColorAffector::_defaultColor>();
}

void MultiSpinAtomicDisabledColorAffector::InitInternal() {
  SetIsAffectingView(true);
  // Uses the same limit as IsButtonInteractable, so the colour and the button agree: fewer than
  // two options leave nothing to choose.
  _needs->MultipleSpins.MultipleSpinsOptions()
      .Subscribe([this](const auto& options) { SetValue(options.size() < 2 ? _disabledColor : _defaultColor); })
      .AddTo(Disposable);
}

void GameButtonImageAtomicViewAffector::Describe(Description<GameButtonImageAtomicViewAffector>& type) {
  type.Members<&GameButtonImageAtomicViewAffector::_tournamentSprite>();
}

void GameButtonImageAtomicViewAffector::InitInternal() {
  SetValue(_tournamentSprite);
  // Read once at the start and not observed.
  SetIsAffectingView(_needs->GameData.IsInTournament());
}

}  // namespace client
