#include "client/run/controls/multiple_spins_button.h"

#include <algorithm>

#include "client/events/signals.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/worth.h"
#include "engine/config/game_config.h"
#include "engine/config/run/spin_investment_config.h"
#include "platform/motion/animator.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

MultipleSpinsButtonModel MultipleSpinsButtonModel::CreateMultipleOptions(const MultipleSpinsContext& context) {
  return {context.MultipleSpinsOptions().Value(), context.CurrentSpinAmountNumber().Value(),
          context.IsFeatureUnlocked().Value()};
}

void MultipleSpinsButtonView::Describe(Description<MultipleSpinsButtonView>& type) {
  type.Members<&MultipleSpinsButtonView::_multipleSpinsButton, &MultipleSpinsButtonView::_buttonArea,
               &MultipleSpinsButtonView::_spinAmountText>();
}

Task<> MultipleSpinsButtonView::Activate() {
  _multipleSpinsAction.ExecuteWhenButtonClicked(*_multipleSpinsButton).AddTo(UntilDeactivated());
  return View::Activate();
}

void MultipleSpinsButtonView::HandleDataInternal() {
  _buttonArea->SetActive(GetModel().IsFeatureUnlocked);
  _multipleSpinsButton->SetInteractable(GetModel().IsButtonInteractable());
  _spinAmountText->SetParams(GetModel().CurrentSpinAmount);
}

void MultipleSpinsButtonController::Start() {
  const MultipleSpinsContext& context = *_multipleSpinContext;
  MergeWithoutReturnValue(context.MultipleSpinsOptions(), context.CurrentSpinAmountNumber(),
                          context.IsFeatureUnlocked())
      .Subscribe([this, &context] {
        SetData(MultipleSpinsButtonModel::CreateMultipleOptions(context), /*andActivate=*/!IsActive()).Forget();
      })
      .AddTo(UntilDestroyed());
}

Task<> MultipleSpinsButtonController::ActivateInternal() {
  GetView()
      .MultipleSpinsAction()
      .Subscribe([this] { _multipleSpinContext->AdvanceSpinAmount(); })
      .AddTo(UntilDeactivated());
  return MonoController::ActivateInternal();
}

void MultipleSpinsMachineAnimation::OnEnable() {
  const MultipleSpinsContext& context = *_multipleSpinContext;
  MergeWithoutReturnValue(context.CurrentSpinAmountNumber(), context.IsFeatureUnlocked())
      .Subscribe([this, &context] {
        if (context.IsFeatureUnlocked().Value()) GetNode().Get<Animator>()->SetTrigger("MultipleSpins");
      })
      .AddTo(UntilDisabled());
}

void MultiSpinMachineScreenController::Awake() {
  _multipleSpinContext->CurrentSpinAmountNumber()
      .Subscribe([this](std::int32_t) { GetNode().Get<Animator>()->SetTrigger("Play"); })
      .AddTo(UntilDestroyed());
}

void StakeReminder::Describe(Description<StakeReminder>& type) {
  type.Members<&StakeReminder::_caption, &StakeReminder::_question>();
}

void StakeReminder::Awake() {
  _multipleSpinContext->CurrentSpinAmountNumber()
      .Subscribe([this](std::int32_t amount) {
        _question->SetParams(amount);
        Ask(false);
        _appraiser->Forget(*this);
        _isOneEnough = false;  // the player has just decided
      })
      .AddTo(UntilDestroyed());
  _loop->IsWaitingForSpinClick()
      .Subscribe([this](bool isWaiting) {
        Ask(false);
        _firstPress.Dispose();
        _isOneEnough = false;
        if (!isWaiting || _multipleSpinContext->CurrentSpinAmountNumber().Value() == 1) return;
        FindOutWhetherOneIsEnough().Forget();
        _firstPress = _signals->SetFilter([this](const std::type_info& signal) {
          return signal == typeid(SpinButtonClickedSignal) && !IsDestroyed() && DropPress();
        });
      })
      .AddTo(UntilDestroyed());
}

// Spins that are left over bring a prize.
Task<> StakeReminder::FindOutWhetherOneIsEnough() {
  constexpr double NearlySure = 0.95;
  if (_appraiser->KnowsNextSpin()) _isOneEnough = co_await _appraiser->ChanceToPay(*this) >= NearlySure;
}

bool StakeReminder::DropPress() {
  const bool isDoubtful = _isOneEnough || _multipleSpinContext->IsToBeConfirmed();
  const bool isFirst = isDoubtful && !_question->GetNode().IsActiveSelf();
  Ask(isFirst);
  if (!isFirst) _multipleSpinContext->Confirm();
  return isFirst;
}

void StakeReminder::Ask(bool isAsking) {
  _question->GetNode().SetActive(isAsking);
  _caption->SetActive(!isAsking);
}

void StakeRemark::Inject(const MultipleSpinsContext& context, GameDataController& run,
                         const IMainGameStateController& loop, const VarnholdResourceProvider& resources) {
  _multipleSpinContext = context;
  _loop = loop;
  _run = run;
  _resources = resources;
}

void StakeRemark::Describe(Description<StakeRemark>& type) {
  type.Members<&StakeRemark::_caption, &StakeRemark::_refusal, &StakeRemark::_prize>();
}

void StakeRemark::Awake() {
  _refusal->SetParams(2 * _resources->GetGameConfig().Data().SpinInvestmentConfig->SpinsToInvestmentIncreaseRatio);
  // Until a stage waits for its first spin, there are only the options of the one before.
  _run->PresentStageIndex().Visual().Subscribe([this](std::int64_t) { Show(*_caption); }).AddTo(UntilDestroyed());
  MergeWithoutReturnValue(_loop->IsWaitingForSpinClick(), _multipleSpinContext->CurrentSpinAmountNumber())
      .Subscribe([this] {
        if (_loop->IsWaitingForSpinClick().Value()) Tell();
      })
      .AddTo(UntilDestroyed());
}

void StakeRemark::Tell() const {
  const std::int64_t spins = _run->RemainingSpins().Value();
  if (spins < 2) return Show(*_caption);
  if (_multipleSpinContext->MultipleSpinsOptions().Value().size() < 2) return Show(_refusal->GetNode());
  // Nothing is picked after a world's last stage.
  const bool isPickNext = _run->StagesCompleted() + 1 < _run->WorldStagesCount();
  const bool takesAll = _multipleSpinContext->CurrentSpinAmountNumber().Value() == spins;
  Show(isPickNext && takesAll ? *_prize : *_caption);
}

void StakeRemark::Show(const Node& remark) const {
  _caption->SetActive(&*_caption == &remark);
  _refusal->GetNode().SetActive(&_refusal->GetNode() == &remark);
  _prize->SetActive(&*_prize == &remark);
}

void MultiSpinAtomicImageAffector::Describe(Description<MultiSpinAtomicImageAffector>& type) {
  type.Members<&MultiSpinAtomicImageAffector::_spinAmountToSprites>();
}

void MultiSpinAtomicImageAffector::InitInternal() {
  _multipleSpinContext->CurrentSpinAmountNumber()
      .Subscribe([this](std::int32_t amount) {
        SetIsAffectingView(amount != 1);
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
  _multipleSpinContext->MultipleSpinsOptions()
      .Subscribe([this](const auto& options) { SetValue(options.size() < 2 ? _disabledColor : _defaultColor); })
      .AddTo(Disposable);
}

void GameButtonImageAtomicViewAffector::Describe(Description<GameButtonImageAtomicViewAffector>& type) {
  type.Members<&GameButtonImageAtomicViewAffector::_tournamentSprite>();
}

void GameButtonImageAtomicViewAffector::InitInternal() {
  SetValue(_tournamentSprite);
  SetIsAffectingView(_gameData->IsInTournament());
}

}  // namespace client
