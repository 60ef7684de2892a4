// The button that cycles through the stakes, and what else changes its looks with them.
#pragma once

#include <string>
#include <vector>

#include "client/run/controls/multiple_spins.h"
#include "client/ui/controllers/controller.h"
#include "client/ui/states/dynamic_view.h"
#include "client/utils/reactive/reactive_action.h"

namespace platform {
class Animator;
class SignalBus;
}  // namespace platform

namespace client {

class Appraiser;
class GameDataController;
class IMainGameStateController;
class VarnholdResourceProvider;
class VxTextTemplate;

struct MultipleSpinsButtonModel {
  static MultipleSpinsButtonModel CreateMultipleOptions(const MultipleSpinsContext& context);
  bool IsButtonInteractable() const { return SpinAmount.size() > 1; }

  MultipleSpinsContext::Options SpinAmount;
  std::int32_t CurrentSpinAmount = 1;
  bool IsFeatureUnlocked = false;
};

class MultipleSpinsButtonView final : public View<MultipleSpinsButtonModel> {
 public:
  platform::Observable<> MultipleSpinsAction() const { return _multipleSpinsAction; }
  platform::Task<> Activate() override;
  static void Describe(platform::Description<MultipleSpinsButtonView>& type);

 private:
  bool ControlObjectSetActive() const override { return false; }
  void HandleDataInternal() override;

  platform::Weak<platform::Button> _multipleSpinsButton;
  platform::Weak<platform::Node> _buttonArea;
  platform::Weak<VxTextTemplate> _spinAmountText;
  ReactiveAction _multipleSpinsAction;
};

// Follows the context by itself.
class MultipleSpinsButtonController final : public MonoController<MultipleSpinsButtonModel, MultipleSpinsButtonView> {
 public:
  void Inject(MultipleSpinsContext& context) { _multipleSpinContext = context; }

 private:
  void Start() override;
  platform::Task<> ActivateInternal() override;

  platform::Ptr<MultipleSpinsContext> _multipleSpinContext;
};

// The trigger "MultipleSpins", as the feature opens and at each new stake.
class MultipleSpinsMachineAnimation final : public platform::Component {
 public:
  void Inject(MultipleSpinsContext& context) { _multipleSpinContext = context; }

 private:
  void OnEnable() override;

  platform::Ptr<MultipleSpinsContext> _multipleSpinContext;
};

// The trigger "Play", at each stake.
class MultiSpinMachineScreenController final : public platform::Component {
 public:
  void Inject(MultipleSpinsContext& context) { _multipleSpinContext = context; }

 private:
  void Awake() override;

  platform::Ptr<MultipleSpinsContext> _multipleSpinContext;
};

// While the stake is to be confirmed, or a single spin would do, a first press on the spin button only says how many
// spins it takes.
class StakeReminder final : public platform::Component {
 public:
  void Inject(MultipleSpinsContext& context, IMainGameStateController& loop, platform::SignalBus& signals,
              Appraiser& appraiser) {
    _multipleSpinContext = context;
    _loop = loop;
    _signals = signals;
    _appraiser = appraiser;
  }
  static void Describe(platform::Description<StakeReminder>& type);

 private:
  void Awake() override;
  platform::Task<> FindOutWhetherOneIsEnough();
  bool DropPress();
  void Ask(bool isAsking);

  platform::Weak<platform::Node> _caption;   // in whose place the question stands
  platform::Weak<VxTextTemplate> _question;  // takes the stake
  platform::Ptr<MultipleSpinsContext> _multipleSpinContext;
  platform::Ptr<IMainGameStateController> _loop;
  platform::Ptr<platform::SignalBus> _signals;
  platform::Ptr<Appraiser> _appraiser;
  platform::Hold _firstPress;
  bool _isOneEnough = false;
};

// Below the stake: why none can be chosen, in a stage that has too few spins for one, and what is won by staking all
// that are left.
class StakeRemark final : public platform::Component {
 public:
  void Inject(const MultipleSpinsContext& context, GameDataController& run, const IMainGameStateController& loop,
              const VarnholdResourceProvider& resources);
  static void Describe(platform::Description<StakeRemark>& type);

 private:
  void Awake() override;
  void Tell() const;
  void Show(const platform::Node& remark) const;

  platform::Weak<platform::Node> _caption;  // in whose place the others stand
  platform::Weak<VxTextTemplate> _refusal;  // takes how many it would need
  platform::Weak<platform::Node> _prize;
  platform::Ptr<const MultipleSpinsContext> _multipleSpinContext;
  platform::Ptr<GameDataController> _run;
  platform::Ptr<const IMainGameStateController> _loop;
  platform::Ptr<const VarnholdResourceProvider> _resources;
};

// A picture for each stake above one; the last serves all that are higher.
class MultiSpinAtomicImageAffector final : public BaseAtomicViewAffector<std::string> {
 public:
  void Inject(MultipleSpinsContext& context) { _multipleSpinContext = context; }
  static void Describe(platform::Description<MultiSpinAtomicImageAffector>& type);

 private:
  void InitInternal() override;

  std::vector<std::string> _spinAmountToSprites;  // from a stake of one
  platform::Ptr<MultipleSpinsContext> _multipleSpinContext;
};

class MultiSpinAtomicDisabledColorAffector final : public BaseAtomicViewAffector<platform::Color> {
 public:
  void Inject(MultipleSpinsContext& context) { _multipleSpinContext = context; }
  static void Describe(platform::Description<MultiSpinAtomicDisabledColorAffector>& type);

 private:
  void InitInternal() override;

  platform::Color _disabledColor;
  platform::Color _defaultColor;
  platform::Ptr<MultipleSpinsContext> _multipleSpinContext;
};

class GameButtonImageAtomicViewAffector final : public BaseAtomicViewAffector<std::string> {
 public:
  void Inject(GameDataController& gameData) { _gameData = gameData; }
  static void Describe(platform::Description<GameButtonImageAtomicViewAffector>& type);

 private:
  void InitInternal() override;

  std::string _tournamentSprite;
  platform::Ptr<GameDataController> _gameData;
};

}  // namespace client
