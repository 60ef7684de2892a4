// The button that cycles through the stakes, and other things whose looks depend on the stake.
#pragma once

#include <string>
#include <vector>

#include "client/run/controls/multiple_spins.h"
#include "client/ui/controllers/controller.h"
#include "client/ui/states/dynamic_view.h"
#include "client/utils/reactive/reactive_action.h"

namespace platform {
class Animator;
}

namespace client {

class GameDataController;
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

// Updates itself when the stake changes.
class MultipleSpinsButtonController final : public MonoController<MultipleSpinsButtonModel, MultipleSpinsButtonView> {
 public:
  struct Needs {
    MultipleSpinsContext& MultipleSpins;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Start() override;
  platform::Task<> ActivateInternal() override;

  platform::Late<Needs> _needs;
};

// Sets the trigger "MultipleSpins" when stakes are unlocked, and at each new stake.
class MultipleSpinsMachineAnimation final : public platform::Component {
 public:
  struct Needs {
    MultipleSpinsContext& MultipleSpins;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void OnEnable() override;

  platform::Late<Needs> _needs;
};

// Sets the trigger "Play" at each new stake.
class MultiSpinMachineScreenController final : public platform::Component {
 public:
  struct Needs {
    MultipleSpinsContext& MultipleSpins;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Awake() override;

  platform::Late<Needs> _needs;
};

// Shows a different picture for each stake above one. The last picture is also for all higher stakes.
class MultiSpinAtomicImageAffector final : public BaseAtomicViewAffector<std::string> {
 public:
  struct Needs {
    MultipleSpinsContext& MultipleSpins;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  static void Describe(platform::Description<MultiSpinAtomicImageAffector>& type);

 private:
  void InitInternal() override;

  std::vector<std::string> _spinAmountToSprites;  // the first is for a stake of one
  platform::Late<Needs> _needs;
};

class MultiSpinAtomicDisabledColorAffector final : public BaseAtomicViewAffector<platform::Color> {
 public:
  struct Needs {
    MultipleSpinsContext& MultipleSpins;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  static void Describe(platform::Description<MultiSpinAtomicDisabledColorAffector>& type);

 private:
  void InitInternal() override;

  platform::Color _disabledColor;
  platform::Color _defaultColor;
  platform::Late<Needs> _needs;
};

class GameButtonImageAtomicViewAffector final : public BaseAtomicViewAffector<std::string> {
 public:
  struct Needs {
    GameDataController& GameData;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  static void Describe(platform::Description<GameButtonImageAtomicViewAffector>& type);

 private:
  void InitInternal() override;

  std::string _tournamentSprite;
  platform::Late<Needs> _needs;
};

}  // namespace client
