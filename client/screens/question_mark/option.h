// The button of one option.
#pragma once

#include "client/screens/question_mark/event_model.h"
#include "client/ui/controllers/controller.h"
#include "client/ui/states/state_animator.h"
#include "client/utils/reactive/reactive_action.h"

namespace client {

class AdsManager;
class AlreadyLocalizedVxText;
class AsksFor;

class QuestionMarkEventOptionStateAnimator final : public StateAnimator<QuestionMarkEventOptionType> {};

class QuestionMarkEventOptionView final : public View<QuestionMarkEventOptionModel> {
 public:
  platform::Observable<> ButtonClickedAction() const { return _buttonClickedAction; }
  platform::Task<> Activate() override;
  static void Describe(platform::Description<QuestionMarkEventOptionView>& type);

 private:
  void HandleDataInternal() override;

  platform::Weak<platform::Button> _selectButton;
  // These are absent for the option with an advert, whose text is in the scene.
  platform::Weak<AlreadyLocalizedVxText> _alreadyLocalizedText;
  platform::Weak<AsksFor> _price;
  platform::Weak<QuestionMarkEventOptionStateAnimator> _stateAnimator;
  ReactiveAction _buttonClickedAction;
};

class QuestionMarkEventOptionController final
    : public MonoController<QuestionMarkEventOptionModel, QuestionMarkEventOptionView> {
 public:
  struct Needs {
    AdsManager& Ads;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // For the option with an advert, raised after that has been watched.
  platform::Observable<QuestionMarkEventOptionModel> OptionSelected() const { return _optionSelected; }

 private:
  platform::Task<> ActivateInternal() override;
  platform::Task<> Select();

  platform::Late<Needs> _needs;
  platform::Subject<QuestionMarkEventOptionModel> _optionSelected;
};

}  // namespace client
